#include "engine/physics/BulletShapes.h"

#include <algorithm>

#include "engine/physics/TriangleTree.h"

namespace engine {

std::shared_ptr<btCollisionShape> MakeShape(const Solid& solid) {
    switch (solid.kind) {
        case Solid::Kind::Box:
            return std::make_shared<btBoxShape>(ToBullet(solid.half));
        case Solid::Kind::Ground:
            return std::make_shared<btStaticPlaneShape>(btVector3(0, 1, 0), 0.0f);
        case Solid::Kind::Round:
            if (solid.half.y <= 0) return std::make_shared<btSphereShape>(solid.radius);
            return std::make_shared<btCapsuleShape>(solid.radius, solid.half.y * 2);
        case Solid::Kind::Triangles:
            if (solid.triangles->Shape()) return {solid.triangles, solid.triangles->Shape()};
    }
    return std::make_shared<btEmptyShape>();
}

namespace {

struct Compound final : btCompoundShape {
    std::vector<std::shared_ptr<btCollisionShape>> parts;
};

}  // namespace

std::shared_ptr<btCollisionShape> MakeShape(const std::vector<Solid>& solids, Vector3& middle, Quaternion& turn) {
    middle = {};
    turn = {};
    if (solids.empty()) return std::make_shared<btEmptyShape>();
    if (solids.size() == 1) {
        middle = solids[0].center;
        turn = solids[0].rotation;
        return MakeShape(solids[0]);
    }
    float volume = 0;
    for (const Solid& solid : solids) {
        Vector3 size = solid.bounds.Size();
        float own = std::max(size.x * size.y * size.z, 1e-9f);
        middle += solid.center * own;
        volume += own;
    }
    middle /= volume;
    auto all = std::make_shared<Compound>();
    for (const Solid& solid : solids) {
        all->parts.push_back(MakeShape(solid));
        all->addChildShape(ToBullet(solid.center - middle, solid.rotation), all->parts.back().get());
    }
    return all;
}

}  // namespace engine
