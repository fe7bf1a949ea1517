#pragma once
#include <vector>

#include "economy/goods/PrizeData.h"

// The prizes of a lucky shot, one for each ring of the target, the inner one first.
struct LuckyShotPrize {
    enum class PrizeTagType { DailyFree, Premium };

    int id = 0;
    PrizeTagType prizeTag = PrizeTagType::DailyFree;
    std::vector<PrizeData> prizes;

    const PrizeData* GetPrizeData(int index) const { return Has(index) ? &prizes[index] : nullptr; }
    void SetPrizeCollected(int index, bool value) {
        if (Has(index)) prizes[index].collected = value;
    }
    bool Has(int index) const { return index >= 0 && index < static_cast<int>(prizes.size()); }
};
