#pragma once
// Lets the player try on items that he has just won. All changes are applied to the outfit that he wore before, so that
// taking an item off brings back the one that it had replaced.
#include <map>
#include <vector>

struct CustomizationItemData;

class BagEquipChanges {
public:
    void Begin();  // remembers what is worn now
    void Toggle(const CustomizationItemData& item);
    bool IsEmpty() const;

private:
    struct Change {
        int itemId;
        bool equip;
    };

    void ApplyEquipmentsChanges(int slot);

    std::map<int, std::vector<Change>> slotChanges_;  // by outfit slot, oldest first
};
