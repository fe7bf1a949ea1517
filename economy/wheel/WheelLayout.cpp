#include "economy/wheel/WheelLayout.h"

#include <algorithm>

#include "engine/base/Random.h"

static int DrawBelow(int bound) {
    return engine::Random::Shared().Range(0, bound);
}

static WheelLayout::Prize TakeAny(WheelLayout::Prizes& prizes) {
    const auto place = prizes.begin() + DrawBelow(static_cast<int>(prizes.size()));
    WheelLayout::Prize prize = *place;
    prizes.erase(place);
    return prize;
}

WheelLayout::Prizes WheelLayout::OfFace(bool free) {
    const ConfigurationManager& table = *ConfigurationManager::Instance();
    if (free)
        return RandomizePrizeList(table.GetSpinPrizesFree(), table.GetSpinPrizeProbabilitiesFree(),
                                  table.SpinPrizeFreeMaxCat(), table.WheelItemOnFirstSectionFreeRandomMin(),
                                  table.WheelItemOnFirstSectionFreeRandomMax());
    return RandomizePrizeList(table.GetSpinPrizes(), table.GetSpinPrizeProbabilities(), table.SpinPrizeMaxCat(),
                              table.WheelItemOnFirstSectionRandomMin(), table.WheelItemOnFirstSectionRandomMax());
}

WheelLayout::Prizes WheelLayout::RandomizePrizeList(const Prizes& prizes, const Distribution& distribution, int maxCat,
                                                    int nearMin, int nearMax) {
    WheelLayout layout;
    for (Prize prize : prizes) {
        prize.importantPrize = prize.cat == maxCat;
        layout.groups_[prize.cat].push_back(prize);
    }
    int nearPointer = nearMin + DrawBelow(nearMax - nearMin + 1);
    Prizes fillers;
    for (int category = maxCat; category >= 0; --category) {
        const auto row = distribution.Get(category);
        if (!row) continue;
        row->quantity = DrawBelow(100) < row->option1Chance ? row->option1 : row->option2;
        for (int i = 0; i < row->quantity; ++i)
            if (layout.AssignPrizeItem(category, nearPointer > 0 && category != 0, true)) --nearPointer;
        const Prizes& group = layout.groups_[category];
        if (row->quantity == -1) fillers.insert(fillers.end(), group.begin(), group.end());
    }
    layout.PlaceFillers(std::move(fillers));
    layout.TopUp(distribution, maxCat, true);
    layout.TopUp(distribution, maxCat, false);
    return layout.result_;
}

void WheelLayout::PlaceFillers(Prizes fillers) {
    while (FreeCount() > 0 && !fillers.empty()) {
        const Prize prize = TakeAny(fillers);
        int position = DrawBelow(FreeCount());
        if (CheckNeighbour(prize, position)) continue;
        Place(prize, position);
        Prizes& group = groups_[prize.cat];
        group.erase(std::ranges::find(group, prize));
    }
}

// Fills the slots that are left, always from the lowest category that still has a prize. Ends after one of the highest.
void WheelLayout::TopUp(const Distribution& distribution, int maxCat, bool checkNeighbours) {
    while (FreeCount() > 0) {
        int category = 0;
        for (; category <= maxCat; ++category) {
            const auto row = distribution.Get(category);
            if (row && row->quantity != 0 && AssignPrizeItem(category, false, checkNeighbours)) break;
        }
        if (category >= maxCat) return;
    }
}

bool WheelLayout::AssignPrizeItem(int category, bool nearPointer, bool checkNeighbours) {
    Prizes& group = groups_[category];
    if (group.empty() || FreeCount() == 0) return false;
    const Prize prize = TakeAny(group);
    const int placed = kSlots - FreeCount();
    int position = DrawBelow(nearPointer ? std::max(5 - placed, 1) : FreeCount());
    if (checkNeighbours && CheckNeighbour(prize, position)) return false;
    Place(prize, position);
    return true;
}

void WheelLayout::Place(const Prize& prize, int position) {
    result_[freeSlots_[position]] = prize;
    freeSlots_.erase(freeSlots_.begin() + position);
}

bool WheelLayout::CheckNeighbour(const Prize& prize, int& position) const {
    for (int tries = 0; tries < FreeCount(); ++tries, position = (position + 1) % FreeCount())
        if (!Conflicts(prize, result_, freeSlots_[position])) return false;
    return true;
}

bool WheelLayout::Conflicts(const Prize& prize, const Prizes& slots, int slot) {
    for (const char* kind : {"bag", "cash"})
        for (int step : {1, kSlots - 1})
            if (prize.type.starts_with(kind) && slots[(slot + step) % kSlots].type.starts_with(kind)) return true;
    return false;
}
