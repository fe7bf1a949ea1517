#include "engine/physics/Collider.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(Collider) {
    type.Field("trigger", &Self::IsTrigger, &Self::SetTrigger);
    FIELDS(material);
}

static std::vector<Collider*> live;

const std::vector<Collider*>& Collider::All() {
    return live;
}

void Collider::OnEnable() {
    auto later = [](const Collider* a, const Collider* b) { return a->Number() < b->Number(); };
    live.insert(std::upper_bound(live.begin(), live.end(), this, later), this);
}

void Collider::OnDisable() {
    std::erase(live, this);
}

void Collider::OnFieldsChanged() {
    Changed();
}

void Collider::SetTrigger(bool isTrigger) {
    isTrigger_ = isTrigger;
}

Vector3 Collider::Place::At(const Vector3& local) const {
    return object.ToWorld(local);
}

const Solid& Collider::GetSolid() const {
    const SceneObject& owner = Owner();
    if (stamp_ == owner.PlaceStamp()) return solid_;
    owner.WorldMatrix();  // read, so that the next move changes the stamp
    stamp_ = owner.PlaceStamp();
    Vector3 scale = owner.Scale();
    solid_ = MakeSolid({owner, owner.Rotation(), {std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}});
    return solid_;
}

bool Collider::Raycast(const Ray& ray, float distance, RayHit& hit) const {
    if (!GetSolid().Meets(ray, 0, distance, hit)) return false;
    hit.collider = const_cast<Collider*>(this);
    return true;
}

}  // namespace engine
