#pragma once
// The categories and tabs of the customize page, and which of them were open last on this device.
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "customization/types.h"

class CharacterCustomizationUIManager : public Manager<CharacterCustomizationUIManager> {
public:
    static std::vector<EquipmentUIGroups> GetUIEquipGroups(EquipmentUICategories eCat);

    EquipmentUICategories LastSelectedUICategory();
    void SetLastSelectedUICategory(EquipmentUICategories eCat);
    EquipmentUIGroups GetLastSelectedUIGroup(EquipmentUICategories eCat) const;  // by default the category's first
    void SetLastSelectedUIGroup(EquipmentUICategories eCat, EquipmentUIGroups eGroup);

private:
    std::optional<EquipmentUICategories> lastSelectedUICategory_;
};
