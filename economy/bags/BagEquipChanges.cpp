#include "economy/bags/BagEquipChanges.h"

#include <algorithm>

#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "ui/UIRoot.h"

void BagEquipChanges::Begin() {
    for (int slot : {2, 3, 4, 5}) {
        slotChanges_[slot].clear();
        PlayerCustomizationDataManager::Get()->SaveTmpState(slot);
    }
}

bool BagEquipChanges::IsEmpty() const {
    return std::ranges::all_of(slotChanges_, [](const auto& slot) { return slot.second.empty(); });
}

void BagEquipChanges::Toggle(const CustomizationItemData& item) {
    const PlayerCustomizationDataManager& outfits = *PlayerCustomizationDataManager::Get();
    const int slot = outfits.GetBestFitActiveSlotForCharacter(item.availableForCharacters);
    if (slot < 0) return UIRoot::Instance()->ShowToast("unequippable_on_character_toast");

    const bool equip = !outfits.IsEquipped(slot, item.id, false);
    std::vector<Change>& changes = slotChanges_[slot];
    const auto earlier = std::ranges::find(changes, item.id, &Change::itemId);
    const bool undoes = earlier != changes.end() && earlier->equip != equip;
    if (earlier != changes.end()) changes.erase(earlier);
    if (!undoes) changes.push_back({item.id, equip});
    ApplyEquipmentsChanges(slot);
}

void BagEquipChanges::ApplyEquipmentsChanges(int slot) {
    PlayerCustomizationDataManager& outfits = *PlayerCustomizationDataManager::Get();
    PlayerCustomizationDataHolder& holder = *PlayerCustomizationDataHolder::Get();
    outfits.RestoreSavedTempState(slot);
    for (const Change& change : slotChanges_[slot]) {
        if (!change.equip)
            outfits.Unequip(slot, change.itemId);
        else if (outfits.Equip(slot, change.itemId))
            continue;
        else if (!holder.IsSlotActiveForPlayer(slot))
            UIRoot::Instance()->ShowToast("unequippable_on_character_toast");
        else if (outfits.CantEquipBecauseOfOfficialKit(slot, change.itemId))
            UIRoot::Instance()->ShowToast("unequippable_with_ok_toast");
    }

    if (const CharacterCustomizationHandler* figure = outfits.GetCustomizationHandlerForSlot(slot))
        std::erase_if(slotChanges_[slot], [&](const Change& change) {
            return change.equip != (std::ranges::count(figure->GetEquippedItems(), change.itemId) > 0);
        });
    holder.SendPlayerDataToServer();
}
