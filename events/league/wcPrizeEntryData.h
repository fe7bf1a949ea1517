#pragma once
#include <string>

// What a country's rank gives to its first hundred players, and to its others.
struct wcPrizeEntryData {
    std::string rank;
    std::string top100, others;
    bool isTop100Cash = true, isOthersCash = true;
};
