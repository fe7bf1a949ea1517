#pragma once
// Trying on what has just been won. Each change starts again from what was worn before, so that taking an item off
// brings back what it had pushed out.
#include <map>
#include <vector>

struct CustomizationItemData;

class BagEquipChanges {
public:
    void Begin();  // from what is worn now
    void Toggle(const CustomizationItemData& item);
    bool IsEmpty() const;

private:
    struct Change {
        int itemId;
        bool equip;
    };

    void ApplyEquipmentsChanges(int slot);

    std::map<int, std::vector<Change>> slotChanges_;  // in their order
};
