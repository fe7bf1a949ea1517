#pragma once
// Chooses prizes for the wheel's ten slots at random: the best ones near the pointer, if possible no two bags and no
// two bundles of cash side by side, and small prizes in the slots that are left.
#include <map>
#include <vector>

#include "config/ConfigurationManager.h"
#include "economy/wheel/SpinPrize.h"

class WheelLayout {
public:
    using Prize = SpinAndWinData::SpinPrize;
    using Prizes = std::vector<Prize>;
    using Distribution = ConfigTable<int, SpinAndWinData::SpinPrizeProbability>;  // by category
    static constexpr int kSlots = 10;

    // Slots without a prize have an empty type. The drawn quantities are written into `distribution`.
    static Prizes RandomizePrizeList(const Prizes& prizes, const Distribution& distribution, int maxCat, int nearMin,
                                     int nearMax);
    static Prizes OfFace(bool free);                                           // as configured
    static bool Conflicts(const Prize& prize, const Prizes& slots, int slot);  // with a neighbour of that slot

private:
    bool AssignPrizeItem(int category, bool nearPointer, bool checkNeighbours);
    bool CheckNeighbour(const Prize& prize, int& position) const;  // true: every free slot has a conflict
    void Place(const Prize& prize, int position);
    void PlaceFillers(Prizes fillers);
    void TopUp(const Distribution& distribution, int maxCat, bool checkNeighbours);
    int FreeCount() const { return static_cast<int>(freeSlots_.size()); }

    std::map<int, Prizes> groups_;                              // prizes that aren't placed yet, by category
    std::vector<int> freeSlots_{8, 9, 0, 1, 2, 3, 4, 5, 6, 7};  // the first five lie around the pointer
    Prizes result_ = Prizes(kSlots);
};
