// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "customization/pages/UICustomizePage.h"

MISSING auto CharacterCustomizationHandler::JoinCatalogue() -> void {}
MISSING auto CharacterCustomizationHandler::OnEnd() -> void {}
MISSING auto CharacterCustomizationHandler::OnFrame() -> void {}
MISSING auto CharacterCustomizationManager::ClearUnloadedItems(const std::string& unloadedBundleName) -> void {}
MISSING auto CharacterCustomizationManager::FindBotConfiguration(CharacterFilterFlag characters, int botLevel) const -> const CustomizationBotConfiguration* { return {}; }
MISSING auto CharacterCustomizationManager::GenerateRandomActiveSlots(CharacterFilterFlag characters, int botLevel) const -> std::string { return {}; }
MISSING auto CharacterCustomizationManager::GenerateRandomEquipmentSetCSV(CharacterFilterFlag characters, int botLevel, bool canLoadPackagesFromDisk) const -> std::string { return {}; }
MISSING auto CharacterCustomizationManager::GenerateWritingSet(CharacterFilterFlag characters, int botLevel) const -> std::string { return {}; }
MISSING auto CharacterCustomizationManager::GetCustomizationItem(int id) const -> const CustomizationItemData* { return {}; }
MISSING auto CharacterCustomizationManager::GetCustomizationItem(std::string_view tag) const -> const CustomizationItemData* { return {}; }
MISSING auto CharacterCustomizationManager::GetFilteredItems(CharacterFilterFlag character, bool sortByUIOrder, bool includeNotLoaded) const -> CustomizationItems { return {}; }
MISSING auto CharacterCustomizationManager::InitLoadedItems() -> void {}
MISSING auto CharacterCustomizationManager::IsExternalCustomizationItemReady(int id) const -> bool { return {}; }
MISSING auto CharacterCustomizationManager::OnEnd() -> void {}
MISSING auto CharacterCustomizationManager::RequestLoadPackage(int customizationItemId) const -> void {}
MISSING auto CharacterCustomizationManager::TryGetBallCustomizationModelFallBack(const BallJsonData& ballData, BallCustomizationModelSO*& result) const -> bool { return {}; }
MISSING auto CharacterCustomizationManager::getBallCustomizationModel(std::string_view tag) const -> BallCustomizationModelSO* { return {}; }
MISSING auto OfficialKitsManager::GetOfficialKitsIds() const -> std::vector<int> { return {}; }
MISSING auto OfficialKitsManager::IsShopEnabled() -> bool { return {}; }
MISSING auto OpponentCustomizationDataManager::IsSlotActive(int slotId) const -> bool { return {}; }
MISSING auto OpponentCustomizationDataManager::OnCreate() -> void {}
MISSING auto OpponentCustomizationDataManager::PreloadCustomizationDefaults() -> void {}
MISSING auto PlayerCustomizationDataHolder::ReadOpponentDataFromServer(std::string_view opponentActiveSlots, const vazizo::player_customization* opponentData, const vazizo::player_customization* writingData) -> void {}
MISSING auto PlayerCustomizationDataHolder::ReadPlayerDataFromPrefs(bool useDefaultsIfNoData) -> void {}
MISSING auto PlayerCustomizationDataHolder::SendPlayerDataToServer() -> void {}
MISSING auto PlayerCustomizationDataHolder::SetDataCSV(int slotId, std::string_view csv) -> void {}
MISSING auto PlayerCustomizationDataManager::Equip(int slotId, int equipId) -> bool { return {}; }
MISSING auto PlayerCustomizationDataManager::GetActiveGender() const -> CharacterFilterFlag { return {}; }
MISSING auto PlayerCustomizationDataManager::IsSlotActive(int slotId) const -> bool { return {}; }
MISSING auto PlayerCustomizationDataManager::OnCreate() -> void {}
MISSING auto PlayerCustomizationDataManager::UnloadNonEquippedItemsAssetBundles(bool keepFallbacksInRam) const -> void {}
MISSING auto SlotToCharactersAssociator::GetAllCustomizationHandlers() -> const std::vector<engine::Ref<CharacterCustomizationHandler>>& { static const std::vector<engine::Ref<CharacterCustomizationHandler>> none{}; return none; }
MISSING auto SlotToCharactersAssociator::GetAllSlotsForCustomizationHandler(const CharacterCustomizationHandler* handler) const -> std::vector<int> { return {}; }
MISSING auto SlotToCharactersAssociator::GetCharacterForSlotId(int slotId) const -> CharacterFilterFlag { return {}; }
MISSING auto SlotToCharactersAssociator::OnCreate() -> void {}
MISSING auto UICustomizePage::SetupSelection(CharacterFilterFlag selectedCharacter) -> void {}
