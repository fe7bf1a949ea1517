#pragma once
// A profile's picture in large: it grows out of its frame on a curve, and shrinks back into it.
#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class Button;
class CanvasGroup;
class RectTransform;
class UIImage;
}  // namespace engine

class UIAvatarZoom : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::RectTransform> userImageRoot;  // the frame
    engine::Ref<engine::Button> closePanelButton;      // of the profile; disabled meanwhile
    engine::Ref<engine::RectTransform> zoomedImageContent, iconMask;
    engine::Ref<engine::UIImage> zoomedImage;
    engine::Ref<engine::CanvasGroup> closeButtonCanvasGroup, bgClickableCanvasGroup;
    float zoomedImageAnimDuration = 0.25f, closeButtonzoomedImageAnimDuration = 0.1f;  // seconds

    // Neither starts while it moves.
    void ZoomIn();
    void ZoomOut();
    void Reset();  // hides it at once

private:
    engine::Routine Grow();
    engine::Routine Shrink();
    static engine::Routine Tween(float seconds, std::function<void(float progress)> pose);
    void Pose(float across, float up);  // 0: in the frame, 1: in its place
    void SetUsable(bool usable);

    engine::RoutineHandle motion_;
};
