#pragma once
// The bar beside the map: a point for each stadium, how far the player has come, and where the camera is. It shows
// while the map moves, and its bullet can be held to move the map. Positions are shares of its height; "Pos" in a name
// means a height in the world.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class RectTransform;
class UIImage;
}  // namespace engine

class Career3DProgressBar : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;

    engine::Ref<engine::CanvasGroup> canvasGroup;
    float appearSpeed = 4, disappearSpeed = 2;  // change of its opacity and of the bullet's size per second
    float disappearDelay = 1;                   // seconds
    engine::Ref<engine::RectTransform> BarWrapper;
    engine::Ref<engine::UIImage> BarFill, LowerBulletImage, UpperBulletImage;
    Object PositionBullet, PositionBulletContent, FlagImageContainer, PointsContainer, PointPrefab;
    engine::Color EmptyColor, FillColor;

    void SetupPoints(const std::vector<float>& normalizedPositions);
    void SetFillPercentage(float fillPercentage);
    void SetNormalizedPosition(float normalizedPosition);
    void SetPosition(float position) { SetNormalizedPosition(GetNormalizedPos(position)); }
    float GetPos(float normalizedPos) const;
    float GetNormalizedPos(float pos) const;

    void Show();
    void Hide() { visible_ = false; }  // after its delay
    void GetMoveFocus();               // the bullet is pressed

    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void PutAt(engine::SceneObject& mark, float normalizedPos) const;
    float TouchPosition() const;
    void FollowFinger();
    void Fade(float seconds);

    float fillPercentage_ = 0, normalizedPosition_ = 0;
    bool visible_ = false, hasMoveFocus_ = false;
    float hideTimer_ = 0, touchYOffset_ = 0;
};
