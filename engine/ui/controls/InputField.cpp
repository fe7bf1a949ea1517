#include "engine/ui/controls/InputField.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UIImage.h"

namespace engine {

DESCRIBE(InputField, Selectable) {
    type.Field("shows", &Self::text);
    FIELDS(placeholder, kind, limit, caretColor);
    type.Field("text", &Self::GetText, &Self::SetText);
    FIELDS(onValueChanged, onEndEdit);
}

static PerRun<Ref<InputField>> focused;

InputField* InputField::Focused() {
    return *focused;
}

// --- Text

void InputField::SetText(const std::string& text) {
    Take(ToUtf16(text));
}

void InputField::Take(std::u16string value) {
    if (limit > 0 && value.size() > static_cast<size_t>(limit)) value.resize(static_cast<size_t>(limit));
    if (!value.empty() && value.back() >= 0xD800 && value.back() < 0xDC00) value.pop_back();  // half a surrogate pair
    caret_ = std::min(caret_, value.size());
    if (value == value_) return;
    value_ = std::move(value);
    Show();
    onValueChanged.Invoke(GetText());
}

size_t InputField::Beside(size_t place, int step) const {
    auto inside = [&](size_t i) { return i > 0 && i < value_.size() && value_[i] >= 0xDC00 && value_[i] < 0xE000; };
    do {
        if (step < 0 ? place == 0 : place >= value_.size()) return place;
        place += static_cast<size_t>(step);
    } while (inside(place));
    return place;
}

// Persian and Arabic keyboards have digits of their own.
static char16_t PlainDigit(char16_t unit) {
    for (const char16_t zero : {u'۰', u'٠'})
        if (unit >= zero && unit <= zero + 9) return static_cast<char16_t>(u'0' + unit - zero);
    return unit;
}

void InputField::Type(const std::string& typed) {
    std::u16string fresh, value = isSelected_ ? std::u16string() : value_;
    const size_t place = isSelected_ ? 0 : caret_;
    for (char16_t unit : ToUtf16(typed)) {
        if (kind == InputKind::Integer) unit = PlainDigit(unit);
        bool digit = unit >= '0' && unit <= '9', sign = unit == '-' && place + fresh.size() == 0;
        if (unit >= ' ' && (kind == InputKind::Any || digit || sign)) fresh += unit;
    }
    if (fresh.empty()) return;
    isSelected_ = false;
    if (limit > 0)
        fresh.resize(
            std::min(fresh.size(), static_cast<size_t>(limit) - std::min(value.size(), static_cast<size_t>(limit))));
    value.insert(place, fresh);
    caret_ = place + fresh.size();
    Take(std::move(value));
}

void InputField::Erase(size_t from, size_t to) {
    std::u16string value = value_;
    value.erase(from, to - from);
    caret_ = from;
    Take(std::move(value));
}

bool InputField::EraseSelected() {
    if (!std::exchange(isSelected_, false)) return false;
    Erase(0, value_.size());
    return true;
}

// --- Editing

void InputField::Activate() {
    if (IsFocused() || !IsLive()) return;
    if (InputField* other = Focused()) other->Deactivate();
    *focused = this;
    before_ = value_;
    caret_ = value_.size();
    canceled_ = false;
    caretSince_ = Time::UnscaledNow();
    Show();
}

void InputField::Deactivate() {
    if (!IsFocused()) return;
    *focused = nullptr;
    isSelected_ = false;
    Show();
    onEndEdit.Invoke(GetText());
}

void InputField::ActivateSelected() {
    isSelected_ = !IsFocused() && !value_.empty();
    Activate();
}

void InputField::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) ActivateSelected();
}

void InputField::OnDisable() {
    Selectable::OnDisable();
    Deactivate();
}

bool InputField::TouchedElsewhere() const {
    if (!EventSystem::TakesTouches(Owner())) return false;  // a TouchGate refuses all touches now
    return std::any_of(Input::Touches().begin(), Input::Touches().end(), [this](const Touch& touch) {
        return touch.phase == TouchPhase::Began && !EventSystem::Reaches(Owner(), touch.position);
    });
}

void InputField::OnLateFrame() {
    if (!IsFocused()) return;
    ReadKeys();
    if (IsFocused() && (TouchedElsewhere() || !IsInteractable())) Deactivate();
    ShowCaret();
}

void InputField::ReadKeys() {
    size_t caret = caret_;
    if (!Input::TypedText().empty()) Type(Input::TypedText());
    if (Input::WentDown(Key::Backspace) && !EraseSelected()) Erase(Beside(caret_, -1), caret_);
    if (Input::WentDown(Key::Delete) && !EraseSelected()) Erase(caret_, Beside(caret_, 1));
    for (Key key : {Key::Left, Key::Right, Key::Home, Key::End}) isSelected_ &= !Input::WentDown(key);
    if (Input::WentDown(Key::Left)) caret_ = SeenBeside(-1);
    if (Input::WentDown(Key::Right)) caret_ = SeenBeside(1);
    if (Input::WentDown(Key::Home)) caret_ = 0;
    if (Input::WentDown(Key::End)) caret_ = value_.size();
    if (caret != caret_) caretSince_ = Time::UnscaledNow();
    canceled_ = Input::WentDown(Key::Back);
    if (canceled_) Take(before_);
    if (canceled_ || Input::WentDown(Key::Enter)) Deactivate();
}

// --- Positions of the letters

// Writing direction. 1: to the right (Latin letters, all digits). -1: to the left. 0: as the letters around it.
static int WayOf(char16_t unit) {
    if (IsDecimalDigit(unit)) return 1;
    return !IsLetter(unit) ? 0 : unit >= 0x590 && unit < 0x900 ? -1 : 1;
}

bool InputField::RunsRight(size_t letter) const {
    size_t before = letter, after = letter;
    while (before > 0 && WayOf(value_[before]) == 0) --before;
    while (after + 1 < value_.size() && WayOf(value_[after]) == 0) ++after;
    const int way = WayOf(value_[before]);
    return way != 0 && way == WayOf(value_[after]) ? way > 0 : !text->Get<&TextStyle::rightToLeft>();
}

// At the end of the letter before it; at the start of the first letter if `place` is 0.
float InputField::PlaceOnScreen(size_t place) const {
    const size_t letter = place > 0 ? place - 1 : 0;
    const Rect area = text->GetLayout().Character(static_cast<int>(letter));
    return !value_.empty() && RunsRight(letter) == (place > 0) ? area.Right() : area.x;
}

size_t InputField::SeenBeside(int side) const {
    if (!text) return caret_;
    size_t nearest = caret_;
    float least = std::numeric_limits<float>::max();
    for (size_t place = 0;; place = Beside(place, 1)) {
        const float way = (PlaceOnScreen(place) - PlaceOnScreen(caret_)) * static_cast<float>(side);
        if (way > 0.1f && way < least) {
            least = way;
            nearest = place;
        }
        if (place == value_.size()) return nearest;
    }
}

// --- Appearance

void InputField::Show() {
    if (text) {
        text->Set<&TextStyle::tags>(false);
        text->Set<&TextStyle::wrap>(false);
        text->SetText(GetText());
    }
    if (placeholder) placeholder->SetActive(value_.empty() && !IsFocused());
    ShowCaret();
}

void InputField::ShowCaret() {
    if (!text) return;
    bool visible = IsFocused() && (isSelected_ || Repeat(Time::UnscaledNow() - caretSince_, 1) < 0.6f);
    if (visible && !caretMark_) {
        caretMark_ = World::Create("Caret", &text->Owner())->AddComponent<UIImage>();
        caretMark_->touchable = false;
    }
    if (caretMark_) caretMark_->Owner().SetActive(visible);
    if (!IsLive()) return;
    const Rect letter = text->GetLayout().Character(static_cast<int>(caret_)), area = text->OwnRect().LocalRect();
    const float x = PlaceOnScreen(caret_);
    // A text that is too long moves so that its caret stays in sight.
    if (!home_) home_ = text->OwnRect().AnchoredPosition().x;
    text->OwnRect().SetAnchoredX(*home_ - (IsFocused() ? x - Clamp(x, area.x, area.Right()) : 0));
    if (!visible) return;
    // The caret is at least one drawn pixel wide, or it would vanish between two pixels at some places.
    const float pixel = 1 / (Canvas::Of(Owner())->ScaleFactor() * Screen::RenderScale());
    const float half = std::max(1.0f, pixel / 2);
    float left = x - half, right = x + half;
    for (size_t i = 0; isSelected_ && i < value_.size(); ++i) {
        const Rect selected = text->GetLayout().Character(static_cast<int>(i));
        left = std::min(left, selected.x);
        right = std::max(right, selected.Right());
    }
    caretMark_->SetColor({caretColor.r, caretColor.g, caretColor.b, caretColor.a * (isSelected_ ? 0.3f : 1)});
    caretMark_->OwnRect().SetSizeDelta({right - left, letter.height});
    caretMark_->Owner().SetLocalPosition({(left + right) / 2, letter.y + letter.height / 2, 0});
}

}  // namespace engine
