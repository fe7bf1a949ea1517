#pragma once
// The triangles of a model, hit from both sides. Slow to move, and never part of a Rigidbody's shape.
#include "engine/physics/Collider.h"

namespace engine {

class Mesh;

class MeshCollider : public Collider {
public:
    const std::shared_ptr<Mesh>& GetMesh() const { return mesh_; }
    void SetMesh(const std::shared_ptr<Mesh>& mesh) { mesh_ = mesh, Changed(); }  // call again after changing the mesh

protected:
    Solid MakeSolid(const Place& place) const override;

private:
    std::shared_ptr<Mesh> mesh_;
};

}  // namespace engine
