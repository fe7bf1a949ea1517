#pragma once

// A ring of the lucky shot's target.
struct CircleData {
    float radius = 0;  // its diameter, in metres
    int index = 0;     // 0: the centre
    bool collected = false;

    bool operator==(const CircleData& other) const { return index == other.index; }
};
