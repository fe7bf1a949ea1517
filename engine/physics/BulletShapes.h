#pragma once
// Converts between our types and Bullet's. Only the simulation's source files include this.
#include <btBulletDynamicsCommon.h>

#include <memory>
#include <vector>

#include "engine/physics/Solid.h"

namespace engine {

inline btVector3 ToBullet(const Vector3& v) {
    return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(const Quaternion& q) {
    return {q.x, q.y, q.z, q.w};
}
inline btTransform ToBullet(const Vector3& position, const Quaternion& rotation) {
    return btTransform(ToBullet(rotation), ToBullet(position));
}
inline Vector3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}
inline Quaternion FromBullet(const btQuaternion& q) {
    return {q.x(), q.y(), q.z(), q.w()};
}

// The solid around its own center, without its rotation.
std::shared_ptr<btCollisionShape> MakeShape(const Solid& solid);
// All solids as one shape around their center of mass, `middle`. `turn` is the rotation that the shape doesn't include.
std::shared_ptr<btCollisionShape> MakeShape(const std::vector<Solid>& solids, Vector3& middle, Quaternion& turn);

}  // namespace engine
