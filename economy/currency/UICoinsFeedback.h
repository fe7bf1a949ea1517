#pragma once
// Coins and cash that burst out of a prize and fly to the currency bar.
#include <optional>

#include "core/pool/QueuePool.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UICoin;
enum class CoinTypes;
namespace engine {
class UIImage;
}

class UICoinsFeedback : public engine::Component {
public:
    // Set by the scene
    float CoinSpeedMin = 2, CoinSpeedMax = 4;           // top speed: share of the remaining way per second
    float CoinSpeedMultiplier = 4;                      // acceleration up to that speed
    float CoinPosSpreadMin = 5, CoinPosSpreadMax = 10;  // world units
    engine::Color m_CollectedColor = engine::Color::White();
    engine::Ref<engine::SceneObject> FeedbackEffect, FeedbackEffectCash;
    engine::Ref<UICoin> coinTemplate, cashTemplate;

    static UICoinsFeedback* Instance();  // or nullptr

    // At most ten, one after the other, from a point in world coordinates.
    void SpawnCoins(int iAmount, engine::Vector3 kSpawnPos, float fDelayBetween);
    void SpawnCash(int iAmount, engine::Vector3 kSpawnPos, float fDelayBetween);
    void CollectedColor(engine::UIImage* pImage);  // fades the picture to m_CollectedColor, after a moment
    void CoinArrived(UICoin* coin);

    void OnCreate() override;

private:
    engine::Routine Spawn(CoinTypes type, int amount, engine::Vector3 position, float delay);
    engine::Routine FadeBack(engine::Ref<engine::UIImage> image);

    std::optional<QueuePool<UICoin>> coinsPool_, cashPool_;
    engine::RoutineHandle tween_;
};
