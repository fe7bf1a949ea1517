#include "customization/figure/CharacterCustomizationUIManager.h"

#include "customization/Lists.h"
#include "engine/storage/Settings.h"

DESCRIBE(CharacterCustomizationUIManager) {}

static constexpr const char* kLastCategoryKey = "LastSelectedUICategory";

static std::string LastGroupKey(EquipmentUICategories category) {
    return engine::NameOf(category) + "LastSelectedUIGroup";
}

std::vector<EquipmentUIGroups> CharacterCustomizationUIManager::GetUIEquipGroups(EquipmentUICategories eCat) {
    using enum EquipmentUIGroups;
    switch (eCat) {
        case EquipmentUICategories::style:
            return {skins, hairs, beards};
        case EquipmentUICategories::outfit:
            return {shirts, trousers, shoes, socks};
        case EquipmentUICategories::addon:
            return {gloves, misc, tattoos, badges};
    }
    return {};
}

EquipmentUICategories CharacterCustomizationUIManager::LastSelectedUICategory() {
    if (!lastSelectedUICategory_) {
        const auto stored = static_cast<EquipmentUICategories>(engine::Settings::Shared().GetInt(kLastCategoryKey));
        lastSelectedUICategory_ = GetUIEquipGroups(stored).empty() ? EquipmentUICategories::style : stored;
    }
    return *lastSelectedUICategory_;
}

void CharacterCustomizationUIManager::SetLastSelectedUICategory(EquipmentUICategories eCat) {
    lastSelectedUICategory_ = eCat;
    engine::Settings::Shared().SetInt(kLastCategoryKey, static_cast<int>(eCat));
}

EquipmentUIGroups CharacterCustomizationUIManager::GetLastSelectedUIGroup(EquipmentUICategories eCat) const {
    const std::vector<EquipmentUIGroups> groups = GetUIEquipGroups(eCat);
    const auto stored = static_cast<EquipmentUIGroups>(engine::Settings::Shared().GetInt(LastGroupKey(eCat), -1));
    return groups.empty() || IsAmong(groups, stored) ? stored : groups.front();
}

void CharacterCustomizationUIManager::SetLastSelectedUIGroup(EquipmentUICategories eCat, EquipmentUIGroups eGroup) {
    engine::Settings::Shared().SetInt(LastGroupKey(eCat), static_cast<int>(eGroup));
}
