#pragma once
#include <string>

// One kind of weather, and how likely it is.
struct StadiumWP {
    std::string weatherType;
    int weatherProbability = 0;  // per cent
};
