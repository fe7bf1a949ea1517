#include "engine/ui/ScreenView.h"

#include <algorithm>
#include <regex>

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextMesh.h"

namespace engine {

static Vector2 PixelOf(Canvas& canvas, const Vector3& place) {
    if (Camera* camera = canvas.WorldCamera()) return static_cast<Vector2>(camera->WorldToScreen(place));
    return static_cast<Vector2>(place) * (Screen::Size().y / Canvas::kWorldHeight);
}

// The box around its corners.
static Rect PixelsOf(Canvas& canvas, const RectTransform& rect) {
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vector3& corner : rect.WorldCorners()) {
        const Vector2 pixel = PixelOf(canvas, corner);
        low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
        high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Width or height are below 0 when they don't meet.
static Rect CommonArea(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

static Vector2 PointIn(const Rect& area, Vector2 share) {
    return {area.x + area.width * share.x, area.y + area.height * share.y};
}

std::optional<Rect> ScreenView::ShownArea(const SceneObject& object) {
    const RectTransform* rect = RectTransform::Of(object);
    Canvas* canvas = rect && object.IsActive() ? Canvas::Of(object) : nullptr;
    if (!canvas) return {};
    Rect area = CommonArea(PixelsOf(*canvas, *rect), {0, 0, Screen::Size().x, Screen::Size().y});
    for (const SceneObject* above = &object; above && RectTransform::Of(*above); above = above->Parent())
        if (const auto* mask = above->Get<Mask>(); mask && mask->IsLive())
            area = CommonArea(area, PixelsOf(*canvas, *RectTransform::Of(*above)));
    if (area.width < 0 || area.height < 0) return {};
    return area;
}

// Tries a few points of its area: returns the first at which `reaches` accepts the frontmost object.
template <class Test>
static std::optional<Vector2> FirstPoint(const SceneObject& object, const Test& reaches) {
    const std::optional<Rect> area = ScreenView::ShownArea(object);
    if (!area || !EventSystem::TakesTouches(object)) return {};
    for (Vector2 share : {Vector2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}, {0.5f, 0.04f}}) {
        const Vector2 point = PointIn(*area, share);
        const std::vector<UIHit> hits = EventSystem::HitsAt(point);
        if (!hits.empty() && reaches(*hits[0].object, point)) return point;
    }
    return {};
}

std::optional<Vector2> ScreenView::TouchPoint(const SceneObject& object, std::string& reason) {
    if (const auto* control = object.GetAbove<Selectable>(); control && !control->IsInteractable()) {
        reason = object.Path() + " can't be used now";
        return {};
    }
    reason = object.Path() + (ShownArea(object) ? " takes no touches" : " is out of sight");
    return FirstPoint(object, [&](const SceneObject& front, Vector2 point) {
        const SceneObject* clicked = EventSystem::ClickedAt(point);
        reason = Str(object.Path(), " is covered by ", front.Path());
        return front.IsChildOf(object) || (clicked && object.IsChildOf(*clicked));
    });
}

bool ScreenView::LiesOverControl(const SceneObject& object) {
    constexpr float kShares[] = {0, 0.25f, 0.5f, 0.75f, 1};
    const std::optional<Rect> area = ShownArea(object);
    if (!area) return false;
    for (float x : kShares)
        for (float y : kShares) {
            const std::vector<UIHit> hits = EventSystem::HitsAt(PointIn(*area, {x, y}));
            const auto behind =
                std::ranges::find_if(hits, [&](const UIHit& hit) { return !hit.object->IsChildOf(object); });
            const auto* control = behind == hits.end() ? nullptr : behind->object->GetAbove<Selectable>();
            if (control && control->IsInteractable()) return true;
        }
    return false;
}

template <class Handler>
static bool TakesTouch(const SceneObject& object, PointerEventKind kind) {
    return std::ranges::any_of(object.Components(), [&](Component* component) {
        if (!component || !component->IsLive()) return false;
        const auto* trigger = dynamic_cast<EventTrigger*>(component);
        return trigger ? trigger->Takes(kind) : dynamic_cast<Handler*>(component) != nullptr;
    });
}

static bool TakesTap(const SceneObject& object) {
    return TakesTouch<ClickHandler>(object, PointerEventKind::Click) ||
           TakesTouch<PressHandler>(object, PointerEventKind::Down);
}

static bool TakesDrag(const SceneObject& object) {
    return TakesTouch<DragHandler>(object, PointerEventKind::Drag);
}

using TakesKind = bool (*)(const SceneObject&);

static const SceneObject* ReceiverAbove(const SceneObject* object, TakesKind takes) {
    while (object && !takes(*object)) object = object->Parent();
    return object;
}

bool ScreenView::IsInView(const SceneObject& object) {
    const std::optional<Rect> area = ShownArea(object);
    if (!area) return false;
    const Vector2 middle = PointIn(PixelsOf(*Canvas::Of(object), *RectTransform::Of(object)), {0.5f, 0.5f});
    if (Distance(middle, PointIn(*area, {0.5f, 0.5f})) > 1 && !area->Contains(middle)) return false;
    const SceneObject* list = ReceiverAbove(&object, &TakesDrag);
    const std::vector<UIHit> hits = EventSystem::HitsAt(middle);
    return !list || hits.empty() || hits[0].object->IsChildOf(*list);
}

static std::vector<ScreenView::Control> Receivers(TakesKind takes) {
    std::vector<ScreenView::Control> all;
    for (RectTransform* rect : World::FindAll<RectTransform>()) {
        SceneObject& object = rect->Owner();
        const auto* control = object.Get<Selectable>();
        if (!takes(object) || (control && !control->IsInteractable())) continue;
        const auto point = FirstPoint(
            object, [&](const SceneObject& front, Vector2) { return ReceiverAbove(&front, takes) == &object; });
        if (point) all.push_back({&object, *point});
    }
    return all;
}

std::vector<ScreenView::Control> ScreenView::Controls() {
    return Receivers(&TakesTap);
}

std::vector<ScreenView::Control> ScreenView::Lists() {
    return Receivers(&TakesDrag);
}

static bool IsFadedOut(const SceneObject& object) {
    for (const SceneObject* above = &object; above; above = above->Parent())
        if (const auto* group = above->Get<CanvasGroup>(); group && group->IsLive() && group->Alpha() == 0) return true;
    return false;
}

std::string ScreenView::PlainText(const std::string& text) {
    static const std::regex tag("</?(b|i|size|color)(=[^>]*)?>");
    std::u32string plain;
    for (char32_t c : ToUtf32(std::regex_replace(text, tag, ""))) {
        const bool marksDirection = c == U'\u200E' || c == U'\u200F' || (c >= U'\u2066' && c <= U'\u2069');
        if (c >= U'\u06F0' && c <= U'\u06F9') c = U'0' + (c - U'\u06F0');  // Persian digits
        if (c == U'\u066C') c = U',';                                      // and their thousands separator
        if (!marksDirection) plain += c;
    }
    return ToUtf8(plain);
}

std::vector<ScreenView::Label> ScreenView::Labels() {
    std::vector<Label> labels;
    auto add = [&](const auto& text) {
        if (text.IsLive() && !text.GetText().empty()) labels.push_back({&text.Owner(), PlainText(text.GetText())});
    };
    for (const Text* text : World::FindAll<Text>())
        if (text->Alpha() > 0 && ShownArea(text->Owner()) && !IsFadedOut(text->Owner())) add(*text);
    for (const TextMesh* text : World::FindAll<TextMesh>()) add(*text);
    return labels;
}

}  // namespace engine
