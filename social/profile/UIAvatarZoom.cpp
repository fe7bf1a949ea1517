#include "social/profile/UIAvatarZoom.h"

#include "core/math/VoskEasing.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"

DESCRIBE(UIAvatarZoom) {
    FIELDS(userImageRoot, closePanelButton, zoomedImageContent, iconMask, zoomedImage, closeButtonCanvasGroup,
           bgClickableCanvasGroup, zoomedImageAnimDuration, closeButtonzoomedImageAnimDuration);
}

static float SlowStart(float progress) {
    return Vosk::Math::VoskEasing::EaseInQuad(engine::Clamp01(progress), 0, 1, 1);
}

static float SlowEnd(float progress) {
    return Vosk::Math::VoskEasing::EaseOutQuad(engine::Clamp01(progress), 0, 1, 1);
}

void UIAvatarZoom::ZoomIn() {
    if (motion_.IsRunning()) return;
    Owner().SetActive(true);
    motion_ = StartRoutine(Grow());
}

void UIAvatarZoom::ZoomOut() {
    if (closePanelButton) closePanelButton->interactable = true;
    if (Owner().IsActive() && !motion_.IsRunning()) motion_ = StartRoutine(Shrink());
}

void UIAvatarZoom::Reset() {
    motion_.Stop();
    if (closePanelButton) closePanelButton->interactable = true;
    Owner().SetActive(false);
}

engine::Routine UIAvatarZoom::Tween(float seconds, std::function<void(float)> pose) {
    for (float t = 0; t < seconds; t += engine::Time::Delta()) {
        pose(t / seconds);
        co_await engine::NextFrame();
    }
    pose(1);
}

void UIAvatarZoom::Pose(float across, float up) {
    constexpr float kOpenMask = 1.7f;
    engine::SceneObject& content = zoomedImageContent->Owner();
    const auto corners = userImageRoot->WorldCorners();
    const engine::Vector3 low = Owner().ToLocal(corners[0]), high = Owner().ToLocal(corners[2]),
                          frame = (low + high) / 2;
    const engine::Vector2 size = zoomedImageContent->Size();
    content.SetLocalPosition({frame.x * (1 - across), frame.y * (1 - up), 0});
    content.SetLocalScale(
        {engine::Lerp((high.x - low.x) / size.x, 1, across), engine::Lerp((high.y - low.y) / size.y, 1, across), 1});
    iconMask->SetSizeDelta(size * engine::Lerp(1, kOpenMask, across));
}

void UIAvatarZoom::SetUsable(bool usable) {
    closeButtonCanvasGroup->interactable = bgClickableCanvasGroup->interactable = usable;
}

engine::Routine UIAvatarZoom::Grow() {
    if (closePanelButton) closePanelButton->interactable = false;
    SetUsable(false);
    closeButtonCanvasGroup->SetAlpha(0);
    co_await Tween(zoomedImageAnimDuration, [this](float progress) {
        Pose(SlowStart(progress), SlowEnd(progress));
        zoomedImageContent->Get<engine::CanvasGroup>()->SetAlpha(SlowStart(progress / 0.05f));
        bgClickableCanvasGroup->SetAlpha(SlowEnd(progress * 2 - 1));
    });
    co_await Tween(closeButtonzoomedImageAnimDuration,
                   [this](float progress) { closeButtonCanvasGroup->SetAlpha(SlowEnd(progress)); });
    SetUsable(true);
    co_await engine::NextFrame();
}

engine::Routine UIAvatarZoom::Shrink() {
    SetUsable(false);
    co_await Tween(closeButtonzoomedImageAnimDuration,
                   [this](float progress) { closeButtonCanvasGroup->SetAlpha(1 - SlowEnd(progress)); });
    bgClickableCanvasGroup->SetAlpha(0);
    co_await Tween(zoomedImageAnimDuration, [this](float progress) {
        Pose(1 - SlowEnd(progress), 1 - SlowStart(progress));
        zoomedImageContent->Get<engine::CanvasGroup>()->SetAlpha(1 - SlowEnd(progress * 4 - 3));
    });
    Reset();
}
