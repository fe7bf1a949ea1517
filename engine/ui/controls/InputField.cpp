#include "engine/ui/controls/InputField.h"

#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/text/Unicode.h"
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

// --- Its text

void InputField::SetText(const std::string& text) {
    Take(ToUtf16(text));
}

void InputField::Take(std::u16string value) {
    if (limit > 0 && value.size() > static_cast<size_t>(limit)) value.resize(static_cast<size_t>(limit));
    if (!value.empty() && value.back() >= 0xD800 && value.back() < 0xDC00) value.pop_back();  // half a letter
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

void InputField::Type(const std::string& typed) {
    std::u16string fresh, value = isSelected_ ? std::u16string() : value_;
    const size_t place = isSelected_ ? 0 : caret_;
    for (char16_t unit : ToUtf16(typed)) {
        if (kind != InputKind::Any && IsDecimalDigit(unit) && unit > u'9') unit = u'0' + (unit & 0xF) % 10;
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

// --- Writing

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
    return std::any_of(Input::Touches().begin(), Input::Touches().end(), [this](const Touch& touch) {
        if (touch.phase != TouchPhase::Began) return false;
        auto hits = EventSystem::HitsAt(touch.position);
        return hits.empty() || !hits[0].object->IsChildOf(Owner());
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
    const char16_t beside = caret_ ? value_[caret_ - 1] : value_.empty() ? u' ' : value_[0];
    const bool runsRight = beside != u' ' && (beside < 0x590 || IsDecimalDigit(beside));
    int right = text && text->Get<&TextStyle::rightToLeft>() && !runsRight ? -1 : 1;
    if (!Input::TypedText().empty()) Type(Input::TypedText());
    if (Input::WentDown(Key::Backspace) && !EraseSelected()) Erase(Beside(caret_, -1), caret_);
    if (Input::WentDown(Key::Delete) && !EraseSelected()) Erase(caret_, Beside(caret_, 1));
    for (Key key : {Key::Left, Key::Right, Key::Home, Key::End}) isSelected_ &= !Input::WentDown(key);
    if (Input::WentDown(Key::Left)) caret_ = Beside(caret_, -right);
    if (Input::WentDown(Key::Right)) caret_ = Beside(caret_, right);
    if (Input::WentDown(Key::Home)) caret_ = 0;
    if (Input::WentDown(Key::End)) caret_ = value_.size();
    if (caret != caret_) caretSince_ = Time::UnscaledNow();
    canceled_ = Input::WentDown(Key::Back);
    if (canceled_) Take(before_);
    if (canceled_ || Input::WentDown(Key::Enter)) Deactivate();
}

// --- Its look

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
    Rect letter = text->GetLayout().Character(static_cast<int>(caret_)), area = text->OwnRect().LocalRect();
    float x = text->Get<&TextStyle::rightToLeft>() ? letter.Right() : letter.x;
    // Latin letters and digits run to the right in any language, and the caret stands behind the last one.
    if (const char16_t last = caret_ ? value_[caret_ - 1] : u' ';
        last != u' ' && (last < 0x590 || IsDecimalDigit(last)))
        x = text->GetLayout().Character(static_cast<int>(caret_) - 1).Right();
    // A text that is too long moves so that its caret stays in sight.
    if (!home_) home_ = text->OwnRect().AnchoredPosition().x;
    text->OwnRect().SetAnchoredX(*home_ - (IsFocused() ? x - Clamp(x, area.x, area.Right()) : 0));
    if (!visible) return;
    float left = x - 1, right = x + 1;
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
