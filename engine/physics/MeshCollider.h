#pragma once
// The triangles of a model, from both sides. Moving it costs much, and no free body can have one.
#include "engine/physics/Collider.h"

namespace engine {

class Mesh;

class MeshCollider : public Collider {
public:
    const std::shared_ptr<Mesh>& GetMesh() const { return mesh_; }
    void SetMesh(const std::shared_ptr<Mesh>& mesh) { mesh_ = mesh, Changed(); }  // also after it was changed

protected:
    Solid MakeSolid(const Place& place) const override;

private:
    std::shared_ptr<Mesh> mesh_;
};

}  // namespace engine
