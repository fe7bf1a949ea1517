#include "engine/ui/EventSystem.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/device/DeviceProfile.h"
#include "engine/input/Input.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"

namespace engine {

namespace {

constexpr float kDragInches = 0.06f;   // a finger that moves less than this still taps
constexpr float kStraySeconds = 0.3f;  // after a tap; until then, presses on what it has opened are ignored
constexpr float kLateSeconds = 0.4f;   // the same at the place of the tap: a mouse's second click may come late
constexpr float kDoubleTapInches = 0.15f;

struct Finger {
    PointerEvent event;
    std::vector<Ref<SceneObject>> entered;
    bool isStray = false;  // see IsStrayTap
};
PerRun<std::map<int, Finger>> fingers;

struct Tap {
    Ref<SceneObject> object;
    Vector2 position;
    double time = -1, mouseTime = Touch::kUnknown;
    std::vector<Ref<SceneObject>> choice;  // all that could be tapped then
};
PerRun<Tap> lastTap;
int eventCount = 0, currentEvent = 0;

using Kind = PointerEventKind;

template <class Handler>
bool Handles(const SceneObject& object, Kind kind) {
    const auto& components = object.Components();
    return std::any_of(components.begin(), components.end(), [&](Component* component) {
        if (!component || !component->IsLive()) return false;
        auto* trigger = dynamic_cast<EventTrigger*>(component);
        return trigger ? trigger->Takes(kind) : dynamic_cast<Handler*>(component) != nullptr;
    });
}

template <class Handler>
SceneObject* HandlerAbove(SceneObject* object, Kind kind) {
    while (object && !Handles<Handler>(*object, kind)) object = object->Parent();
    return object;
}

// Calls the hook of every component of the object that has it.
template <class Handler>
void Tell(const Ref<SceneObject>& object, Kind kind, void (Handler::*hook)(PointerEvent&), PointerEvent& event) {
    if (!object || !object->IsActive()) return;
    int before = std::exchange(currentEvent, ++eventCount);
    for (size_t i = 0; object && i < object->Components().size(); ++i) {
        Component* component = object->Components()[i];
        if (!component || !component->IsLive()) continue;
        Guarded(*component, "a touch", [&] {
            if (auto* trigger = dynamic_cast<EventTrigger*>(component))
                trigger->Pass(kind, event);
            else if (auto* handler = dynamic_cast<Handler*>(component))
                (handler->*hook)(event);
        });
    }
    currentEvent = before;
}

bool IsSwitch(const SceneObject& object) {
    return std::ranges::any_of(object.Components(), [](Component* component) {
        const auto* handler = dynamic_cast<ClickHandler*>(component);
        return handler && handler->IsSwitch();
    });
}

void AddClickable(SceneObject& object, std::vector<Ref<SceneObject>>& found) {
    if (!object.IsActive()) return;
    if (Handles<ClickHandler>(object, Kind::Click)) found.emplace_back(&object);
    for (SceneObject* child : object.Children()) AddClickable(*child, found);
}

void Remember(const PointerEvent& tap, double mouseTime) {
    *lastTap = {tap.clicked, tap.position, Time::SinceStartup(), mouseTime, {}};
    for (Canvas* canvas : Canvas::OnScreen()) AddClickable(canvas->Owner(), lastTap->choice);
}

SceneObject* FrontAt(Vector2 point) {
    auto hits = EventSystem::HitsAt(point);
    return !hits.empty() && EventSystem::TakesTouches(*hits.front().object) ? hits.front().object : nullptr;
}

// Sends Enter to the object under the finger and those above it, and Exit to those that the finger has left.
void Hover(Finger& finger, SceneObject* object) {
    std::vector<Ref<SceneObject>> now;
    for (; object; object = object->Parent())
        if (Handles<HoverHandler>(*object, Kind::Enter)) now.emplace_back(object);
    auto before = std::exchange(finger.entered, now);
    auto in = [](const auto& list, const Ref<SceneObject>& o) {
        return std::find(list.begin(), list.end(), o) != list.end();
    };
    for (const auto& old : before)
        if (!in(now, old)) Tell(old, Kind::Exit, &HoverHandler::OnPointerExit, finger.event);
    for (auto fresh = now.rbegin(); fresh != now.rend(); ++fresh)
        if (!in(before, *fresh)) Tell(*fresh, Kind::Enter, &HoverHandler::OnPointerEnter, finger.event);
}

void Press(Finger& finger, const Touch& touch) {
    PointerEvent& event = finger.event;
    event = {.finger = touch.finger, .position = touch.position, .pressPosition = touch.position};
    event.object = FrontAt(touch.position);
    Hover(finger, event.object);
    event.clicked = HandlerAbove<ClickHandler>(event.object, Kind::Click);
    event.dragged = HandlerAbove<DragHandler>(event.object, Kind::Drag);
    event.pressed = HandlerAbove<PressHandler>(event.object, Kind::Down);
    // A long frame sees a second click late; the mouse's own times tell how soon it came. They don't advance for clicks
    // that another program makes.
    if (lastTap->mouseTime >= 0 && touch.time > lastTap->mouseTime)
        lastTap->time = std::max(lastTap->time, Time::SinceStartup() - (touch.time - lastTap->mouseTime));
    finger.isStray = EventSystem::IsStrayTap(touch.position);
    if (finger.isStray) event.clicked = event.pressed = nullptr;
    Tell(event.dragged, Kind::Drag, &DragHandler::OnDragPrepared, event);
    Tell(event.pressed, Kind::Down, &PressHandler::OnPointerDown, event);
}

void LetGo(Finger& finger) {
    Ref<SceneObject> pressed = std::exchange(finger.event.pressed, nullptr);
    Tell(pressed, Kind::Up, &PressHandler::OnPointerUp, finger.event);
}

// Called for releases, too: in a long frame they also tell how the finger moved, or rested, before.
void Drag(Finger& finger, const Touch& touch) {
    PointerEvent& event = finger.event;
    if (touch.phase == TouchPhase::Stationary || !event.dragged) return;
    float far = event.waitsForDistance ? DeviceProfile::Current().Dpi() * kDragInches : 0;
    for (const Touch::Step& move : touch.Moves()) {
        event.position = move.position;
        event.seconds = move.seconds;
        if (!event.isDragging && Distance(event.position, event.pressPosition) > far) {
            event.isDragging = true;
            event.clicked = nullptr;
            if (event.pressed.Get() != event.dragged.Get()) LetGo(finger);
            Tell(event.dragged, Kind::BeginDrag, &DragHandler::OnBeginDrag, event);
        }
        if (event.isDragging) Tell(event.dragged, Kind::Drag, &DragHandler::OnDrag, event);
    }
}

void Move(Finger& finger, const Touch& touch) {
    PointerEvent& event = finger.event;
    event.position = touch.position;
    event.delta = touch.delta;
    event.object = FrontAt(touch.position);
    Hover(finger, event.object);
    Drag(finger, touch);
}

void Release(Finger& finger, const Touch& touch) {
    PointerEvent& event = finger.event;
    Drag(finger, touch);
    bool canceled = touch.phase == TouchPhase::Canceled;
    event.position = touch.position;
    event.delta = touch.delta;
    event.object = canceled ? nullptr : FrontAt(touch.position);
    LetGo(finger);
    if (event.clicked.Get() != HandlerAbove<ClickHandler>(event.object, Kind::Click)) event.clicked = nullptr;
    // Also when no control was clicked: what lies behind the user interface may react to the tap.
    if (!canceled && !event.isDragging && !finger.isStray) Remember(event, touch.time);
    if (event.clicked) Tell(event.clicked, Kind::Click, &ClickHandler::OnPointerClick, event);
    if (event.isDragging) {
        Tell<DropHandler>(HandlerAbove<DropHandler>(event.object, Kind::Drop), Kind::Drop, &DropHandler::OnDrop, event);
        Tell(event.dragged, Kind::EndDrag, &DragHandler::OnEndDrag, event);
    }
    Hover(finger, nullptr);
}

void FollowMouse() {
    Finger& mouse = (*fingers)[PointerEvent::kMouse];
    mouse.event.finger = PointerEvent::kMouse;
    mouse.event.position = Input::PointerPosition();
    mouse.event.wheel = Input::Wheel();
    if (!Input::PointerHovers() && mouse.entered.empty() && mouse.event.wheel == 0) return;
    mouse.event.object = FrontAt(mouse.event.position);
    Hover(mouse, Input::PointerHovers() ? mouse.event.object : nullptr);
    if (mouse.event.wheel != 0)
        Tell<WheelHandler>(HandlerAbove<WheelHandler>(mouse.event.object, Kind::Wheel), Kind::Wheel,
                           &WheelHandler::OnWheel, mouse.event);
}

void BringEvents() {
    for (const Touch& touch : std::vector(Input::Touches())) {
        if (touch.phase == TouchPhase::Began) {
            Finger& finger = (*fingers)[touch.finger];
            // A pressed mouse becomes finger 0, and stays over the objects that it was over.
            if (touch.finger == 0) finger.entered = std::exchange((*fingers)[PointerEvent::kMouse].entered, {});
            Press(finger, touch);
        } else if (auto finger = fingers->find(touch.finger); finger == fingers->end()) {
            continue;
        } else if (touch.phase >= TouchPhase::Ended) {
            Release(finger->second, touch);
            fingers->erase(touch.finger);
        } else {
            Move(finger->second, touch);
        }
    }
    FollowMouse();
}
const AtPhase bringEvents(Phase::Clocks, 100, &BringEvents);

}  // namespace

std::vector<UIHit> EventSystem::HitsAt(Vector2 screenPoint) {
    std::vector<UIHit> hits;
    for (Canvas* canvas : Canvas::OnScreen()) canvas->CollectHits(screenPoint, hits);
    std::reverse(hits.begin(), hits.end());
    return hits;
}

SceneObject* EventSystem::ClickedAt(Vector2 screenPoint) {
    return HandlerAbove<ClickHandler>(FrontAt(screenPoint), Kind::Click);
}

bool EventSystem::TakesTouches(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->Parent())
        for (Component* component : at->Components())
            if (auto* gate = dynamic_cast<TouchGate*>(component); gate && !gate->TakesTouches()) return false;
    return true;
}

bool EventSystem::Reaches(const SceneObject& area, Vector2 screenPoint) {
    const SceneObject* front = FrontAt(screenPoint);
    return front && front->IsChildOf(area);
}

static bool HasTappedWithin(float seconds) {
    return lastTap->time >= 0 && Time::SinceStartup() - lastTap->time < seconds;
}

static bool IsAtLastTap(Vector2 screenPoint) {
    return Distance(screenPoint, lastTap->position) <= DeviceProfile::Current().Dpi() * kDoubleTapInches;
}

bool EventSystem::IsDoubleTap(Vector2 screenPoint) {
    return HasTappedWithin(kStraySeconds) && IsAtLastTap(screenPoint);
}

bool EventSystem::IsStrayTap(Vector2 screenPoint) {
    const bool isThere = IsAtLastTap(screenPoint);
    if (!HasTappedWithin(isThere ? kLateSeconds : kStraySeconds)) return false;
    const SceneObject* clicked = ClickedAt(screenPoint);
    if (lastTap->object && isThere)
        return clicked != lastTap->object.Get() || (IsSwitch(*lastTap->object) && IsDoubleTap(screenPoint));
    return clicked && std::none_of(lastTap->choice.begin(), lastTap->choice.end(),
                                   [&](const Ref<SceneObject>& object) { return object.Get() == clicked; });
}

int EventSystem::CurrentEvent() {
    return currentEvent;
}

}  // namespace engine
