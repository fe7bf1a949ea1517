#pragma once
// Touches of the user interface. A component that wants some of them derives from the handlers below. A touch goes to
// the frontmost graphic that takes it, and from there up to the nearest object with a handler of the kind; every
// component of that object which has the handler gets the call.
#include "engine/base/Math.h"
#include "engine/scene/Ref.h"

namespace engine {

class SceneObject;

struct PointerEvent {
    int finger = 0;    // kMouse for a mouse that hovers or turns its wheel
    Vector2 position;  // pixels, as in Input
    Vector2 delta;     // since the previous frame
    Vector2 pressPosition;
    Ref<SceneObject> object;       // under the finger now, or nullptr
    Ref<SceneObject> pressed;      // gets OnPointerDown and OnPointerUp
    Ref<SceneObject> clicked;      // would get the click
    Ref<SceneObject> dragged;      // gets the drag
    bool isDragging = false;       // the finger has moved too far for a click
    bool waitsForDistance = true;  // a drag handler may clear it in OnDragPrepared to follow the finger at once
    float wheel = 0;
    float seconds = 0;  // of the move, if a frame holds several; see Touch::Moves

    static constexpr int kMouse = -1;
};

class HoverHandler {  // for a finger that is down, or a mouse
public:
    virtual void OnPointerEnter(PointerEvent& event) = 0;  // the object or something below it
    virtual void OnPointerExit(PointerEvent& event) = 0;

protected:
    ~HoverHandler() = default;
};

class PressHandler {
public:
    virtual void OnPointerDown(PointerEvent& event) = 0;
    virtual void OnPointerUp(PointerEvent& event) = 0;  // at any place, or when the drag of another object begins

protected:
    ~PressHandler() = default;
};

class ClickHandler {
public:
    virtual void OnPointerClick(PointerEvent& event) = 0;  // pressed and released on it, without a drag
    virtual bool IsSwitch() const { return false; }        // the next click undoes this one

protected:
    ~ClickHandler() = default;
};

class DragHandler {
public:
    virtual void OnDragPrepared(PointerEvent& /*event*/) {}  // before OnPointerDown; may clear `pressed` and `clicked`
    virtual void OnBeginDrag(PointerEvent& /*event*/) {}
    virtual void OnDrag(PointerEvent& /*event*/) {}  // for each of the finger's moves
    virtual void OnEndDrag(PointerEvent& /*event*/) {}

protected:
    ~DragHandler() = default;
};

class DropHandler {
public:
    virtual void OnDrop(PointerEvent& event) = 0;  // before the dragged object gets OnEndDrag

protected:
    ~DropHandler() = default;
};

class WheelHandler {
public:
    virtual void OnWheel(PointerEvent& event) = 0;

protected:
    ~WheelHandler() = default;
};

// Decides whether its object and everything below it take touches. Touches that it refuses are lost: they don't go to
// what lies behind.
class TouchGate {
public:
    virtual bool TakesTouches() const = 0;

protected:
    ~TouchGate() = default;
};

}  // namespace engine
