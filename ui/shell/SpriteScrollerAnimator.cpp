#include "ui/shell/SpriteScrollerAnimator.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

using namespace engine;

DESCRIBE(SpriteScrollerAnimator) {
    FIELDS(scrollAnimation, autoPlay, ElementA, ElementB, RandomImages);
    METHODS(StartAnimation, StopAnimation);
}

static constexpr const char* kClip = "SpriteScroller";

static SpriteScrollerAnimator::Images ImagesOf(const SceneObject& row) {
    std::vector<UIImage*> found = row.GetAllBelow<UIImage>(true);
    return {found.begin(), found.end()};
}

void SpriteScrollerAnimator::OnCreate() {
    imagesOfA_ = ImagesOf(*ElementA);
    imagesOfB_ = ImagesOf(*ElementB);
    Show(false);
}
void SpriteScrollerAnimator::OnEnable() {
    if (autoPlay) StartAnimation();
}
void SpriteScrollerAnimator::OnDisable() {
    if (autoPlay) StopAnimation();
}

void SpriteScrollerAnimator::Show(bool isShown) {
    ElementA->SetActive(isShown);
    ElementB->SetActive(isShown);
}

void SpriteScrollerAnimator::StartAnimation() {
    Show(true);
    scrollAnimation->Stop();
    scrollAnimation->Play(kClip);
    playing_ = firstHalf_ = true;
}

void SpriteScrollerAnimator::StopAnimation() {
    scrollAnimation->Stop();
    Show(false);
    playing_ = firstHalf_ = false;
}

// A row gets new pictures while it is out of view.
void SpriteScrollerAnimator::OnFrame() {
    if (!playing_) return;
    const ClipState* clip = scrollAnimation->Find(kClip);
    if (firstHalf_ && clip->NormalizedTime() >= 0.5f) {
        firstHalf_ = false;
        SetupRandomImages(imagesOfA_, RandomImages);
    } else if (!firstHalf_ && !clip->IsPlaying()) {
        firstHalf_ = true;
        SetupRandomImages(imagesOfB_, RandomImages);
        scrollAnimation->Play(kClip);
    }
}

void SpriteScrollerAnimator::SetupRandomImages(const Images& images, const Pictures& sprites) {
    if (sprites.empty()) return;
    for (const auto& image : images)
        image->SetSprite(sprites[Random::Shared().Range(0, static_cast<int>(sprites.size()))]);
}
