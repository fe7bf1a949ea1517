#pragma once
// Round tubes with mitred bends and open ends, as one model: the frame of a goal. Instead of texture coordinates,
// vertices have x and y of the tube's direction (z is positive), from which the shader Tube finds the outline.
//
//     <TubeMesh><tubes><tube points="-1 0 0; -1 2 0; 1 2 0" radius="0.06"/></tubes></TubeMesh>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class TubeMesh : public engine::Component {
public:
    struct Tube {
        std::vector<engine::Vector3> points;
        float radius = 0.05f;
        engine::Color color;
    };
    std::vector<Tube> tubes;

    void OnCreate() override;
};
