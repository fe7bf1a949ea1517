#pragma once
// A row of the reward picker: places for up to three cells.
#include <array>
#include <vector>

#include "economy/rewards/UIGenericItem.h"
#include "engine/ui/RectTransform.h"

class PickerScrollItems : public engine::Component {
public:
    using Items = std::array<engine::Ref<UIGenericItem>, 3>;

    std::vector<engine::Ref<engine::RectTransform>> placeHolders;  // set by the template
    int count = 0, index = 0;                                      // set and used by the section

    void AddItem(UIGenericItem& item, int place);
    void DisableItem(int place);
    UIGenericItem* GetGenericItemAt(int place) const { return containedItems_[static_cast<size_t>(place)]; }
    const Items& GetGenericItems() const { return containedItems_; }  // some may be none
    void ShowRow() { SetRowActive(true); }
    void HideRow() { SetRowActive(false); }
    void OnWillDestroy();

private:
    void SetRowActive(bool active);
    Items containedItems_;
};
