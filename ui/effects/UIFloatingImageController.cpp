#include "ui/effects/UIFloatingImageController.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/ui/UIImage.h"

using Controller = UIFloatingImageController;
using engine::Random;

DESCRIBE_AS("UIFloatingImageController", Controller) {
    FIELDS(prefabGo, poolSize, startPos, endPos, sinCoeff, startAlpha, middleAlpha, endAlpha, startScale, middleScale,
           endScale, floatingDurationMin, floatingDurationMax, spawnFrequencyMin, spawnFrequencyMax, startRotationMin,
           startRotationMax, endRotationMin, endRotationMax, noiseVectorMin, noiseVectorMax, noiseDurationCoeff,
           InterpType);
    METHODS(StartSpawn, StopSpawn);
}

void Controller::OnStart() {
    for (int i = 0; i < poolSize; ++i) {
        engine::SceneObject* copy = engine::World::Clone(*prefabGo, &Owner());
        copy->SetActive(false);
        engine::RectTransform::Of(*copy)->SetAnchoredPosition({});
        copy->SetAsFirstSibling();
        pool_.emplace_back(copy->Get<UIFloatingImage>());
        pool_.back()->uiFloatingImageController = this;
    }
    if (sprite_) ResetPoolSprite(sprite_);
}

void Controller::StartSpawn() {
    for (const auto& image : floatingList_)  // left over from the previous start
        if (image) image->Owner().SetActive(false);
    floatingList_.clear();
    haveToStop_ = false;
    isActive_ = true;
    lastSpawnTimer_ = TimeManager::time();
    spawnFrequency_ = Random::Shared().Range(spawnFrequencyMin, spawnFrequencyMax);
}

void Controller::Reset() {
    isActive_ = haveToStop_ = false;
    currentIdx_ = -1;
}

void Controller::ResetAll() {
    Reset();
    for (const auto& image : pool_)
        if (image) image->Owner().SetActive(false);
}

void Controller::ResetPoolSprite(const std::shared_ptr<const engine::Sprite>& sprite) {
    sprite_ = sprite;
    for (const auto& image : pool_) image->Get<engine::UIImage>()->SetSprite(sprite);
}

UIFloatingImage* Controller::GetNextPoolItem() {
    if (pool_.empty()) return nullptr;
    currentIdx_ = (currentIdx_ + 1) % static_cast<int>(pool_.size());
    return pool_[currentIdx_];
}

void Controller::OnFrame() {
    if (!isActive_) return;
    for (size_t i = floatingList_.size(); i-- > 0;) {
        if (!floatingList_[i]->UpdateFloating()) continue;
        floatingList_[i]->Owner().SetActive(false);
        floatingList_.erase(floatingList_.begin() + static_cast<std::ptrdiff_t>(i));
    }
    if (haveToStop_) {
        isActive_ = !floatingList_.empty();
        return;
    }
    const double now = TimeManager::time();
    if (now - lastSpawnTimer_ <= spawnFrequency_) return;
    lastSpawnTimer_ += spawnFrequency_;
    spawnFrequency_ = Random::Shared().Range(spawnFrequencyMin, spawnFrequencyMax);
    UIFloatingImage* image = GetNextPoolItem();
    if (!image) return;
    image->Owner().SetActive(true);
    image->StartFloating(now, Random::Shared().Range(floatingDurationMin, floatingDurationMax));
    if (std::find(floatingList_.begin(), floatingList_.end(), image) == floatingList_.end())
        floatingList_.emplace_back(image);
}
