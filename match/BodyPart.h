#pragma once
// One part of a figure: a smooth hull around a few cross sections, from the lowest to the highest. A FigureSkin draws
// it.
//
//     <BodyPart piece="Socks" rings="-0.4 0.05 0.05 0; -0.2 0.07 0.07 -0.01; 0 0.08 0.08 0"/>
//
// On the right side, <BodyPart/> alone looks like its twin on the left: RightShin like LeftShin.
#include <memory>
#include <string>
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
    std::string piece;  // of the outfit: the name of the object that draws it
    int joints = 0;     // how many it bends with, from its own upwards; with none it is stiff

    std::shared_ptr<engine::Mesh> MakeHull(float detail) const;  // 1 to be looked at from near, less from afar
};
