#pragma once
// Shows what the player may get: two rows of random pictures that scroll by in a loop. The clip "SpriteScroller" begins
// and ends with the first row in view, and shows the second one in between.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Sprite;
class UIImage;
}  // namespace engine

class SpriteScrollerAnimator : public engine::Component {
public:
    using Images = std::vector<engine::Ref<engine::UIImage>>;
    using Pictures = std::vector<std::shared_ptr<const engine::Sprite>>;

    engine::Ref<engine::ClipPlayer> scrollAnimation;
    bool autoPlay = false;  // whenever it is shown
    engine::Ref<engine::SceneObject> ElementA, ElementB;
    Pictures RandomImages;

    void StartAnimation();
    void StopAnimation();
    static void SetupRandomImages(const Images& images, const Pictures& sprites);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void Show(bool isShown);

    bool playing_ = false, firstHalf_ = false;
    Images imagesOfA_, imagesOfB_;
};
