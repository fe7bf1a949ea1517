#pragma once
#include <string>
#include <vector>

// The texts and former costs of a daily deal, whose goods and prices the server sends.
struct DailyDealConfigDataData {
    std::string ID;
    std::string TitleId, TextId;  // text keys
    std::vector<int> OldCost;
};
