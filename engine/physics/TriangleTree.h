#pragma once
// The triangles of a mesh in world coordinates, with a quick search by place.
#include <functional>
#include <memory>

#include "engine/base/Math.h"

class btBvhTriangleMeshShape;

namespace engine {

class Mesh;

class TriangleTree {
public:
    TriangleTree(const Mesh& mesh, const Matrix4& place);
    ~TriangleTree();

    using Call = std::function<void(const Vector3& a, const Vector3& b, const Vector3& c)>;
    void Near(const Bounds& area, const Call& call) const;
    void Along(const Ray& ray, float distance, const Call& call) const;
    const Bounds& GetBounds() const { return bounds_; }
    btBvhTriangleMeshShape* Shape() const { return shape_.get(); }  // nullptr without triangles

private:
    struct Points;
    Bounds bounds_;
    std::unique_ptr<Points> points_;
    std::unique_ptr<btBvhTriangleMeshShape> shape_;
};

}  // namespace engine
