#pragma once
// The balloon over a stage or a link whose prize is still to be won.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Billboard;
class RectTransformPositionByDimension;
namespace engine {
class Animator;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class LinkPrizeItem : public engine::Component {
public:
    struct PrizeIdToSprite {
        std::string prizeId;
        std::shared_ptr<const engine::Sprite> sprite;
    };

    // Set by the scene
    engine::Ref<engine::UIImage> IconImage;
    engine::Ref<engine::Text> QuantityText;
    engine::Ref<engine::SceneObject> imageLeft, imageRight;  // its tails
    engine::Ref<engine::Animator> myAnimator;
    engine::Ref<RectTransformPositionByDimension> balloonPosition;
    engine::Ref<Billboard> billboarder;
    std::vector<PrizeIdToSprite> prizesToSprites;

    float desiredScale = 1;  // from the next Setup on

    void Initialize();
    void Setup(const std::string& prizeId, const std::string& quantity, bool isLeft,
               engine::SceneObject* transformToFollow, float startAnimationNormalizedTime);
    void AnimateTaking(float duration);  // it shrinks away

private:
    engine::Routine Shrink(float duration);

    std::map<std::string, std::shared_ptr<const engine::Sprite>> allSprites_;
};
