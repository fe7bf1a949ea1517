#include "engine/physics/TriangleTree.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>

#include "engine/draw/Mesh.h"
#include "engine/physics/BulletShapes.h"

namespace engine {

struct TriangleTree::Points : btTriangleMesh {};

TriangleTree::TriangleTree(const Mesh& mesh, const Matrix4& place) : points_(std::make_unique<Points>()) {
    auto corner = [&](uint32_t index) { return place.Point(mesh.positions[index]); };
    bool isFirst = true;
    for (const auto& triangles : mesh.subMeshes)
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            Vector3 corners[] = {corner(triangles[i]), corner(triangles[i + 1]), corner(triangles[i + 2])};
            points_->addTriangle(ToBullet(corners[0]), ToBullet(corners[1]), ToBullet(corners[2]));
            if (isFirst) bounds_ = {corners[0], {}};
            isFirst = false;
            for (const Vector3& point : corners) bounds_.Include(point);
        }
    if (!isFirst) shape_ = std::make_unique<btBvhTriangleMeshShape>(points_.get(), true);
}

TriangleTree::~TriangleTree() = default;

namespace {

class EachTriangle final : public btTriangleCallback {
public:
    explicit EachTriangle(const TriangleTree::Call& call) : call_(call) {}
    void processTriangle(btVector3* corners, int, int) override {
        auto ours = [](const btVector3& v) { return Vector3{v.x(), v.y(), v.z()}; };
        call_(ours(corners[0]), ours(corners[1]), ours(corners[2]));
    }

private:
    const TriangleTree::Call& call_;
};

}  // namespace

void TriangleTree::Near(const Bounds& area, const Call& call) const {
    EachTriangle each(call);
    if (shape_) shape_->processAllTriangles(&each, ToBullet(area.Min()), ToBullet(area.Max()));
}

void TriangleTree::Along(const Ray& ray, float distance, const Call& call) const {
    EachTriangle each(call);
    if (shape_) shape_->performRaycast(&each, ToBullet(ray.origin), ToBullet(ray.At(distance)));
}

}  // namespace engine
