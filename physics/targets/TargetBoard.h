#pragma once
// The mesh of a target: a round board, a half or a quarter of it, or its shards. It faces +z. The texture covers the
// whole circle, so that all parts fit together.
//
//     <TargetBoard radius="0.55" material="Bullseye"/>
//     <TargetBoard radius="0.55" ring="0.5 1" pieces="8" material="Bullseye"/>       eight children that can fall
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Material;
class Mesh;
}  // namespace engine

class TargetBoard : public engine::Component {
public:
    std::shared_ptr<engine::Material> material;
    float radius = 0.5f;
    engine::Vector2 ring{0, 1};      // inner and outer edge, as shares of the radius
    engine::Vector2 angles{0, 360};  // degrees, from +x towards +y
    float thickness = 0.05f;
    int pieces = 0;  // 0: it is whole

    void OnCreate() override;

private:
    std::shared_ptr<engine::Mesh> Cut(float from, float to, const engine::Vector2& middle) const;
    void AddPiece(float from, float step);
};
