#pragma once
// Shows info balloons, and reuses them once they are hidden.
#include <string>
#include <vector>

#include "core/Manager.h"

class InfoBalloonImage;
class InfoBalloonSprite;
namespace engine {
class RectTransform;
class Renderer;
}  // namespace engine

class InfoBalloonShower : public Manager<InfoBalloonShower> {
public:
    std::string imagePrefab = "ui/InfoBalloon", spritePrefab = "world/InfoBalloon";  // templates, inactive ones

    // See InfoBalloonImage::Setup.
    InfoBalloonImage* ShowUiInfoBalloon(const std::string& text, engine::RectTransform* anchoredObj,
                                        engine::SceneObject* parent, engine::Vector2 anchorPivot,
                                        engine::Vector2 offset, bool upsideDown);
    // The caller must activate these balloons.
    InfoBalloonSprite* ShowSpriteInfoBalloon(const std::string& text, const engine::Vector3& worldPos, bool upsideDown);
    InfoBalloonSprite* ShowSpriteInfoBalloon(const std::string& text, const engine::Renderer& anchoredObj,
                                             const engine::Vector3& anchorPivot, const engine::Vector3& offset,
                                             bool upsideDown);

private:
    InfoBalloonImage* GetImageBallonFromPool();
    InfoBalloonSprite* GetSpriteBallonFromPool();
    void OnImageBalloonDisable(InfoBalloonImage* balloon);
    void OnSpriteBalloonDisable(InfoBalloonSprite* balloon);

    std::vector<engine::Ref<InfoBalloonImage>> imageBalloonPool_;  // free ones, the longest free first
    std::vector<engine::Ref<InfoBalloonSprite>> spriteBalloonPool_;
};
