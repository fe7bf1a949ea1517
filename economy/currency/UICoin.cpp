#include "economy/currency/UICoin.h"

#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE(UICoin) {}

void UICoin::Setup(CoinTypes eType) {
    const UICoinsFeedback& feedback = *UICoinsFeedback::Instance();
    type_ = eType;
    speed_ = Random::Shared().Range(feedback.CoinSpeedMin, feedback.CoinSpeedMax);
    speedCurrent_ = Random::Shared().Range(-0.8f, 0.0f);
    acceleration_ = feedback.CoinSpeedMultiplier;
    destination_ = IsCash() ? *UICurrencyBar::CASH_POS : *UICurrencyBar::COINS_POS;
    Owner().SetLocalScale(Vector3::One() * (IsCash() ? 2 : 1.5f));
    Owner().SetLocalRotation({});
}

void UICoin::OnFrame() {
    static constexpr float kArrived = 0.1f;  // world units

    float seconds = Time::UnscaledDelta();
    SceneObject& flyer = Owner();
    flyer.SetLocalScale(Lerp(flyer.LocalScale(), Vector3::One(), 2 * seconds));
    speedCurrent_ = MoveTowards(speedCurrent_, speed_, seconds * acceleration_);

    Vector3 position = flyer.Position();
    position.z = destination_.z = flyer.Parent()->Position().z;
    position = Lerp(position, destination_, seconds * speedCurrent_);
    flyer.SetPosition(position);
    if (!IsCash()) flyer.Rotate(Vector3::One() * (300 * seconds));
    if (Distance(position, destination_) < kArrived) UICoinsFeedback::Instance()->CoinArrived(this);
}
