#pragma once
#include <string>

// One kind of weather, and how likely it is.
struct StadiumWP {
    std::string weatherType;
    int weatherProbability = 0;  // per cent

    std::string ToString() const { return weatherType + "=" + std::to_string(weatherProbability); }
};
