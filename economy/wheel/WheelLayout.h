#pragma once
// Draws the prizes of the wheel's ten slots: the best ones near the pointer, no two bags and no two bundles of cash
// side by side where that can be helped, and small prizes in what is left.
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

    // Slots for which there is no prize have no type. Writes the quantities that it draws into the distribution.
    static Prizes RandomizePrizeList(const Prizes& prizes, const Distribution& distribution, int maxCat, int nearMin,
                                     int nearMax);
    static Prizes OfFace(bool free);                                           // as configured
    static bool Conflicts(const Prize& prize, const Prizes& slots, int slot);  // with a neighbour of that slot

private:
    bool AssignPrizeItem(int category, bool nearPointer, bool checkNeighbours);
    bool CheckNeighbour(const Prize& prize, int& position) const;  // true: there is no place without a conflict
    void Place(const Prize& prize, int position);
    void PlaceFillers(Prizes fillers);
    void TopUp(const Distribution& distribution, int maxCat, bool checkNeighbours);
    int FreeCount() const { return static_cast<int>(freeSlots_.size()); }

    std::map<int, Prizes> groups_;                              // what is still to be had, by category
    std::vector<int> freeSlots_{8, 9, 0, 1, 2, 3, 4, 5, 6, 7};  // the first five lie around the pointer
    Prizes result_ = Prizes(kSlots);
};
