#pragma once
// A slot machine's lever. It follows a drag downwards, and when it is let go, it goes all the way or springs back.

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

namespace engine {
class ClipPlayer;
}

class UISlotLever : public engine::Component, public engine::DragHandler {
public:
    engine::Ref<engine::ClipPlayer> leverAnim;  // set by the scene: from up to down
    bool isDragEnabled = true;

    float GetDragAmount() const;  // 0 to 1

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
    void OnEndDrag(engine::PointerEvent& event) override;
    void OnFrame() override;

private:
    enum class Motion { Idle, Dragging, Resetting, Completing };
    float Pull() const { return (startDragPos_.y - dragPos_.y) / 200; }

    Motion motion_ = Motion::Idle;
    engine::Vector2 startDragPos_, dragPos_;
    float position_ = 0;  // 0 to 1, in its clip
};
