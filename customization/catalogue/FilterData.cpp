#include "customization/catalogue/FilterData.h"

#include "customization/Lists.h"

bool FilterData::SelectItem(int id, int& deselectedId) {
    if (!IsAmong(ids, id) || maxCount < 1) return false;
    if (currentCount() >= maxCount) {
        deselectedId = selectedIds.front();
        selectedIds.erase(selectedIds.begin());
    }
    selectedIds.push_back(id);
    return true;
}

bool FilterData::SelectItem(int id) {
    int dropped = -1;
    return currentCount() < maxCount && SelectItem(id, dropped);
}

bool FilterData::IsSelected(int id) const {
    return IsAmong(selectedIds, id);
}

bool FilterData::DeselectItem(int id) {
    if (auto chosen = std::ranges::find(selectedIds, id); chosen != selectedIds.end()) selectedIds.erase(chosen);
    return IsAmong(ids, id);
}

bool FilterData::TryGetMultiplyValue(int id, int& value) const {
    if (!IsAmong(ids, id)) return false;
    value = xValue;
    return true;
}
