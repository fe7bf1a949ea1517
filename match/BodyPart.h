#pragma once
// One limb of a figure: a smooth hull around a few cross sections, from the lowest to the highest. The figure's
// FigureSkin draws it.
//
//     <BodyPart color="#F2F2F2" rings="-0.4 0.05 0.05 0; -0.2 0.07 0.07 -0.01; 0 0.08 0.08 0"/>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Mesh;
}

class BodyPart : public engine::Component {
public:
    std::vector<engine::Vector4> rings;  // height, half of the width and of the depth, and how far in front
    engine::Color color;

    std::shared_ptr<engine::Mesh> MakeHull(float detail) const;  // 1 to be looked at from near, less from afar
};
