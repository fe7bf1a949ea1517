#pragma once
// Round tubes with mitred bends, as one model: the frame of a goal. Their ends are open. In place of a picture's
// coordinates, points have x and y of their tube's way, with z positive: the shader Tube finds the outline by that.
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
