#pragma once
// The shape of a goal's net: roof, back and sides, each with a border all round. Their front sides face outwards. Its
// object stands in the middle of the goal line.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class GoalNetMesh : public engine::Component {
public:
    engine::Vector2 size = {7.44f, 2.5f};  // width and height
    float topDepth = 1, bottomDepth = 2;   // how far it reaches behind the line
    float spacing = 0.25f;                 // between vertices, roughly

    void OnCreate() override;
};
