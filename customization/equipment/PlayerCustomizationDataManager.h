#pragma once
// Dresses the player's figures. Change what they wear only through this class: it also updates the data holder. Equip,
// Unequip, Write and ChangeActiveGender send nothing; call SynchServer after them.
#include <string>
#include <vector>

#include "core/Manager.h"
#include "customization/equipment/SideCustomization.h"

class SelectableCharactersToSlots;
class UICustomizationItemData;

class PlayerCustomizationDataManager : public Manager<PlayerCustomizationDataManager, SideCustomization> {
public:
    enum class EquipAction { Equip, Unequip, Toggle };
    using Characters = std::vector<CharacterFilterFlag>;

    engine::Ref<::SelectableCharactersToSlots> SelectableCharactersToSlots;

    void OnCreate() override;
    // Updates the ball and the figures. Unless forced, only once data and packages are ready.
    void ApplyData(bool forceWithNoNetwork);
    void SynchServer();

    // ==== Changes

    bool Equip(int slotId, int equipId);
    void Unequip(int slotId, int equipId);
    // For a tap on a card: puts the item on or takes it off, and sends that. Shows a toast if it can't be worn. Returns
    // true if it was put on.
    bool TryEquip(const UICustomizationItemData& uiCustomizationItem, int desiredSlotId);
    // The same, for the first of `characters` that may wear the item and has an active slot.
    bool BestFitEquipUnequip(int equipId, EquipAction equipAction, const Characters& characters);
    bool BestFitEquipUnequip(const CustomizationItemData* customizationData, EquipAction equipAction,
                             const Characters& characters);
    bool BestFitEquipUnequip(const UICustomizationItemData& uiCustomizationItem, EquipAction equipAction,
                             const Characters& characters);
    void SaveTmpState(int slotId);  // before things are tried on
    void RestoreSavedTempState(int slotId);

    CharacterFilterFlag GetActiveGender() const;  // Male, Female or None
    void ChangeActiveGender(CharacterFilterFlag oldGender, CharacterFilterFlag newGender);

    // Instance 0 is the name, 1 the number.
    void Write(int slotId, int instance, const std::string& value);
    bool OverrideWritingsIfDefault(int slotId, int instance, const std::string& value);  // only if it is still "Player"
    std::string GetWriting(int slotId, int instance) const;

    // ==== Queries

    bool IsEquipped(int slotId, int equipId, bool countLoadingItemsToo) const;
    bool IsEquipped(CharacterFilterFlag character, int equipId, bool countLoadingItemsToo) const;
    bool IsEquippable(int slotId, int equipId) const;
    bool IsEquippable(CharacterFilterFlag character, int equipId) const;
    bool CantEquipBecauseOfOfficialKit(int slotId, int equipId) const;
    bool CantEquipBecauseOfOfficialKit(CharacterFilterFlag character, int equipId) const;

    // ==== Content packages

    void LoadEquipFallbacksBundles() const;
    void UnloadNonEquippedItemsAssetBundles(bool keepFallbacksInRam) const;  // also undresses the opponent

private:
    bool IsSlotActive(int slotId) const override;
    int LastActiveSlot(CharacterFilterFlag character) const;
    void CustomizationHandler_OnInitializationFinished(CharacterCustomizationHandler* figure);
    void OnDataFromServer() { ApplyData(false); }
    void OnDataFromPrefs() { ApplyData(true); }
    std::vector<int> DressFigure(CharacterCustomizationHandler& figure);  // the ids that it was given
    std::vector<int> DressFigures();
    void KeepOutfit(int slotId, const CharacterCustomizationHandler& figure);
    bool ChangeAndSend(int slotId, const CustomizationItemData& item, EquipAction action);
    std::vector<int> ActiveItems(bool worn, bool fallbacks) const;
    void SetAssetBundlesPriorities(const std::vector<int>& wornIds, int ballId) const;
};
