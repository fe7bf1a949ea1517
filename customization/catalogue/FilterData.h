#pragma once
// Rewards from which the player may choose up to `maxCount`.
#include <vector>

class FilterData {
public:
    FilterData(int maxCount, int xValue) : maxCount(maxCount), xValue(xValue) {}

    std::vector<int> ids;          // offered
    std::vector<int> selectedIds;  // the oldest first
    int maxCount;
    int xValue;  // the quantity of each
    int currentCount() const { return static_cast<int>(selectedIds.size()); }

    void AddId(int id) { ids.push_back(id); }
    void AddIds(const std::vector<int>& more) { ids.insert(ids.end(), more.begin(), more.end()); }

    // All return false for an id that isn't offered.
    bool SelectItem(int id, int& deselectedId);  // when full, drops the oldest choice
    bool SelectItem(int id);                     // false when full
    bool IsSelected(int id) const;
    bool DeselectItem(int id);
    bool TryGetMultiplyValue(int id, int& value) const;
};
