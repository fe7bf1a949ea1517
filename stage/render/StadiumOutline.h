#pragma once
// The rounded rectangle that things around the pitch stand on: four straight sides, each followed by its corner. The
// first side lies at -z.
#include <array>

#include "engine/base/Math.h"

struct StadiumOutline {
    // A point of the outline, and the direction outwards from there.
    struct Post {
        engine::Vector3 place, outwards;
        engine::Vector3 At(engine::Vector2 point) const {  // `point`: metres outwards and upwards
            return place + outwards * point.x + engine::Vector3::Up() * point.y;
        }
    };
    struct Stretch {
        engine::Vector3 start, outwards, onwards;  // at its beginning
        float straight = 0, radius = 0;            // a side's length, or a corner's radius
        bool isCorner = false;

        Post At(float share) const;
        float Length(float out) const;           // `out`: metres outside of the line
        int Tiles(float tile, float out) const;  // how many tiles of about that length fit there; at least one
    };

    // `size` is half of the width and of the length.
    static std::array<Stretch, 8> Stretches(engine::Vector2 size, float corner);
};
