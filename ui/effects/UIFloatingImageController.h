#pragma once
// Lets coins fly from one point to another, one after the other, on paths that curve to the sides. Stands still while
// the game is paused.
#include <memory>
#include <vector>

#include "ui/effects/UIFloatingImage.h"

namespace engine {
class Sprite;
}

class UIFloatingImageController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> prefabGo;  // with a picture and a UIFloatingImage
    int poolSize = 0;                  // when all of them fly, the next start reuses the one that started first
    engine::Vector3 startPos, endPos;  // in the world
    float sinCoeff = 0;                // how far their paths may curve
    float startAlpha = 1, middleAlpha = 1, endAlpha = 1;
    float startScale = 1, middleScale = 1, endScale = 1;
    float floatingDurationMin = 1, floatingDurationMax = 1;    // seconds
    float spawnFrequencyMin = 0.5f, spawnFrequencyMax = 0.5f;  // seconds from one start to the next
    engine::Vector3 startRotationMin, startRotationMax, endRotationMin, endRotationMax;
    engine::Vector3 noiseVectorMin, noiseVectorMax;
    float noiseDurationCoeff = 0;  // where on the way the noise is strongest; 0: none
    UIFloatingImage::EasingType InterpType = UIFloatingImage::EasingType::LINEAR;

    void StartSpawn();
    void StopSpawn() { haveToStop_ = true; }  // coins that already fly still arrive
    void ResetAll();
    void Reset();  // the same, but visible pictures stay
    void ResetPoolSprite(const std::shared_ptr<const engine::Sprite>& sprite);
    bool isActive() const { return isActive_; }
    UIFloatingImage* GetNextPoolItem();

    void OnEnable() override { ResetAll(); }
    void OnDisable() override { ResetAll(); }
    void OnStart() override;
    void OnFrame() override;

private:
    std::vector<engine::Ref<UIFloatingImage>> pool_, floatingList_;
    std::shared_ptr<const engine::Sprite> sprite_;  // set before the pool was created
    int currentIdx_ = -1;
    bool isActive_ = false, haveToStop_ = false;
    double lastSpawnTimer_ = -1;
    float spawnFrequency_ = 0;
};
