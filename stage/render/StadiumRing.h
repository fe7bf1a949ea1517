#pragma once
// A strip all the way round the pitch, with its object in the middle: boards, stands and the world behind them are made
// of such strips. It is seen from inside.
//
//     <StadiumRing size="42 64" corner="8" profile="0 0.5; 0 1.5" tile="6"/>       a board of 1 m
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class StadiumRing : public engine::Component {
public:
    engine::Vector2 size;                  // half of the width and of the length of the space inside
    float corner = 5;                      // radius
    std::vector<engine::Vector2> profile;  // its section, from below: metres outwards and upwards
    std::vector<engine::Color> color;      // at each point of the profile; the last one holds for the rest
    int steps = 1;                         // how often the profile is repeated, each time from where it ended
    float tile = 10;                       // metres for each picture, roughly: whole pictures fill the ring
    float width = 0;                       // above 0: only pieces of that width, each with the whole picture,
    std::vector<float> at{0};              // at these places within each tile, 0 to 1

    void OnCreate() override;
};
