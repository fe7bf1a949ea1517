#pragma once
// Flags on their poles, as a mesh with enough vertices for the shader "Flag" to wave it. The renderer's first material
// is the cloth's, its second the pole's.
//
//     <Cloth size="1.5 1" pole="3" places="-4 0 0; 4 0 0"/>      two of them, which fly towards -x
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Cloth : public engine::Component {
public:
    engine::Vector2 size = {1.5f, 1};  // metres
    float pole = 0;                    // its length; the cloth is at its top. 0: the cloth hangs from its place
    float poleWidth = 0.05f;
    std::vector<engine::Vector3> places = {{}};  // the foot of each pole

    void OnCreate() override;
};
