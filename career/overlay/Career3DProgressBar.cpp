#include "career/overlay/Career3DProgressBar.h"

#include "app/GameUtils.h"
#include "career/map/Career3DManager.h"
#include "career/map/UICareer3DPage.h"
#include "core/TimeManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"

using namespace engine;
using ProgressBar = Career3DProgressBar;

DESCRIBE(Career3DProgressBar) {
    FIELDS(canvasGroup, appearSpeed, disappearSpeed, disappearDelay, BarWrapper, BarFill, LowerBulletImage,
           UpperBulletImage);
    FIELDS(PositionBullet, PositionBulletContent, FlagImageContainer, PointsContainer, PointPrefab, EmptyColor,
           FillColor);
    METHODS(GetMoveFocus, Show, Hide);
}

void ProgressBar::OnStart() {
    hideTimer_ = disappearDelay;
    canvasGroup->SetAlpha(0);
    canvasGroup->blocksRays = false;
    PositionBullet->AddComponent<EventTrigger>()->entries.push_back(
        {PointerEventKind::Down, [this](PointerEvent&) { GetMoveFocus(); }});
    SetFillPercentage(fillPercentage_);
    SetNormalizedPosition(normalizedPosition_);
}

// ---- Marks on the bar

float ProgressBar::GetPos(float normalizedPos) const {
    return LerpUnclamped(LowerBulletImage->Owner().Position().y, UpperBulletImage->Owner().Position().y, normalizedPos);
}

float ProgressBar::GetNormalizedPos(float pos) const {
    return (pos - GetPos(0)) / (GetPos(1) - GetPos(0));
}

void ProgressBar::PutAt(SceneObject& mark, float normalizedPos) const {
    mark.SetPosition({mark.Position().x, GetPos(normalizedPos), mark.Position().z});
}

void ProgressBar::SetupPoints(const std::vector<float>& normalizedPositions) {
    GameUtils::DestroyChildren(*PointsContainer, true);
    for (float position : normalizedPositions) {
        SceneObject* point = World::Clone(*PointPrefab, PointsContainer);
        point->SetActive(true);
        point->SetLocalPosition({});
        PutAt(*point, position);
    }
    SetFillPercentage(fillPercentage_);
}

void ProgressBar::SetFillPercentage(float fillPercentage) {
    fillPercentage_ = Clamp01(fillPercentage);
    BarFill->SetFillAmount(fillPercentage_);
    PutAt(*FlagImageContainer, fillPercentage_);
    for (const SceneObject* point : PointsContainer->Children())
        point->GetBelow<UIImage>(true)->SetColor(
            point->Position().y < GetPos(fillPercentage_) - 0.01f ? FillColor : Color::White());
    UpperBulletImage->SetColor(fillPercentage >= 1 ? FillColor : EmptyColor);
}

void ProgressBar::SetNormalizedPosition(float normalizedPosition) {
    normalizedPosition_ = Clamp01(normalizedPosition);
    PutAt(*PositionBullet, normalizedPosition_);
}

// ---- Showing, hiding and dragging

void ProgressBar::Show() {
    visible_ = canvasGroup->blocksRays = true;
    hideTimer_ = disappearDelay;
}

void ProgressBar::GetMoveFocus() {
    if (!UICareer3DPage::CanTap() || std::exchange(hasMoveFocus_, true)) return;
    Career3DManager::Get()->SetUserDragEnabled(false);
    touchYOffset_ = normalizedPosition_ - TouchPosition();
}

float ProgressBar::TouchPosition() const {
    return BarWrapper->FromScreen(Input::PointerPosition()).value_or(Vector2{}).y / BarWrapper->Height() +
           BarWrapper->Pivot().y;
}

void ProgressBar::OnFrame() {
    const float seconds = TimeManager::deltaTime();
    if (hasMoveFocus_) FollowFinger();
    const float size =
        PositionBulletContent->LocalScale().x + (hasMoveFocus_ ? appearSpeed : -disappearSpeed) * seconds;
    PositionBulletContent->SetLocalScale(Vector3::One() * Clamp(size, 1.0f, 2.0f));
    if (!hasMoveFocus_) Fade(seconds);
}

void ProgressBar::FollowFinger() {
    Career3DManager* map = Career3DManager::Get();
    if (Input::PointerIsHeld()) {
        map->SetNormalizedPosition(Clamp01(TouchPosition() + touchYOffset_));
        return canvasGroup->SetAlpha(1);
    }
    hasMoveFocus_ = false;
    hideTimer_ = disappearDelay;
    map->SetUserDragEnabled(true);
    map->SetPositionOnStadium();
}

// If the player leaves while the map moves, Hide isn't called.
void ProgressBar::OnDisable() {
    visible_ = hasMoveFocus_ = canvasGroup->blocksRays = false;
    canvasGroup->SetAlpha(0);
}

void ProgressBar::Fade(float seconds) {
    if (visible_) {
        canvasGroup->SetAlpha(canvasGroup->Alpha() + appearSpeed * seconds);
    } else if (hideTimer_ > 0) {
        hideTimer_ -= seconds;
    } else {
        canvasGroup->SetAlpha(canvasGroup->Alpha() - disappearSpeed * seconds);
        if (canvasGroup->Alpha() == 0) canvasGroup->blocksRays = false;
    }
}
