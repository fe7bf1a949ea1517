#pragma once
#include <vector>

#include "economy/goods/PrizeData.h"

// The prizes of a lucky shot, one for each ring of the target, the inner one first.
struct LuckyShotPrize {
    enum class PrizeTagType { DailyFree, Premium };

    int id = 0;
    PrizeTagType prizeTag = PrizeTagType::DailyFree;
    std::vector<PrizeData> prizes;
};
