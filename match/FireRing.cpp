#include "match/FireRing.h"

#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/MiniGameData.h"

using engine::Vector3;

DESCRIBE(FireRing) {
    FIELDS(shadow);
}

void FireRing::Place(const Vector3& striker, const Vector3& target) {
    engine::Random& chance = engine::Random::Shared();
    const engine::Quaternion toTarget = engine::Quaternion::LookRotation(target - striker);
    const float ahead = chance.Range(3.0f, 4.0f), aside = chance.Range(-0.7f, 0.7f), up = chance.Range(0.4f, 0.8f);
    Vector3 place = striker + toTarget * Vector3(aside, up, ahead);
    place.y = engine::Clamp(place.y, 0.9f, 5.0f);
    Owner().SetPosition(place);
    Owner().SetAngles({0, toTarget.EulerAngles().y + 180, 0});
    if (shadow) shadow->SetPosition({place.x, 0.05f, place.z});
    isSwinging_ = false;
}

void FireRing::DrawSwing(const FireRingConfig& config) {
    displacement_ = engine::Random::Shared().Range(config.displacementMin, config.displacementMax);
    speed_ = engine::Random::Shared().Range(config.speedMin, config.speedMax);
}

void FireRing::Swing() {
    engine::SceneObject& ring = Owner();
    const Vector3 way = ring.Right() * (displacement_ * direction_);
    if (!std::exchange(isSwinging_, true)) {
        ring.Translate(way * -0.5f);
        nextPos_ = ring.Position() + way;
    }
    ring.SetPosition(MoveTowards(ring.Position(), nextPos_, speed_ * engine::Time::Delta()));
    if (!AlmostSame(ring.Position(), nextPos_)) return;
    direction_ = -direction_;
    nextPos_ -= way;
}
