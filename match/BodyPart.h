#pragma once
// One limb of a figure: a smooth hull around a few cross sections, from the lowest to the highest.
//
//     <BodyPart color="#F2F2F2" rings="-0.4 0.05 0.05 0; -0.2 0.07 0.07 -0.01; 0 0.08 0.08 0"/>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class BodyPart : public engine::Component {
public:
    std::vector<engine::Vector4> rings;  // height, half of the width and of the depth, and how far in front
    engine::Color color;

    void OnCreate() override;
};
