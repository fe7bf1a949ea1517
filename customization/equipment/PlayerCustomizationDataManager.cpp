#include "customization/equipment/PlayerCustomizationDataManager.h"

#include "app/PlayerData.h"
#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/SelectableCharactersToSlots.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "customization/Lists.h"
#include "customization/pages/UICustomizationItemData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsCustomizationDataManager.h"
#include "economy/balls/BallsManager.h"
#include "ui/UIRoot.h"

DESCRIBE(PlayerCustomizationDataManager, SideCustomization) {
    FIELDS(SelectableCharactersToSlots);
    METHODS(Equip, Unequip, Write, ChangeActiveGender, SynchServer);
    type.Needs<PlayerCustomizationDataHolder>();
}

static constexpr const char* kNotForCharacterToast = "unequippable_on_character_toast";
static constexpr const char* kNotWithKitToast = "unequippable_with_ok_toast";

static void ShowRefusal(const char* toast) {
    if (UIRoot* root = UIRoot::Instance()) root->ShowToast(toast);
}

static const CustomizationItemData* CatalogueItem(int id) {
    const auto* catalogue = CharacterCustomizationManager::Get();
    return catalogue ? catalogue->GetCustomizationItem(id) : nullptr;
}

static bool IsPackageCacheReady() {
    const auto* downloads = CustomizationDownloadsManager::Get();
    return downloads && downloads->BundleCacheReady();
}

// --- Dressing from the holder

void PlayerCustomizationDataManager::OnCreate() {
    using Self = PlayerCustomizationDataManager;
    for (CharacterCustomizationHandler* figure : Figures())
        figure->OnInitializationFinished.Add(this, &Self::CustomizationHandler_OnInitializationFinished);
    ApplyData(false);
    Holder().OnNewPlayerDataReceivedFromServer.Add(this, &Self::OnDataFromServer);
    Holder().OnNewPlayerDataRedFromPP.Add(this, &Self::OnDataFromPrefs);
}

bool PlayerCustomizationDataManager::IsSlotActive(int slotId) const {
    return Holder().IsSlotActiveForPlayer(slotId);
}

void PlayerCustomizationDataManager::ApplyData(bool forceWithNoNetwork) {
    if (!forceWithNoNetwork) {
        if (!Holder().PlayerDataReady()) return;
        const auto* downloads = CustomizationDownloadsManager::Get();
        if (!IsPackageCacheReady() && !(downloads && downloads->HasTimeouted())) return;
    }
    int ballId = BallsManager::kFallbackCommonBallID;
    if (const std::vector<int>* ball = Holder().GetDataList(ActiveSlotOf(nullptr)); ball && !ball->empty()) {
        ballId = ball->front();
        if (auto* looks = BallsCustomizationDataManager::Get()) looks->EquipPlayerBall(ballId);
        if (BallsManager* balls = BallsManager::Get()) balls->onEquipBall(ballId);
    }
    SetAssetBundlesPriorities(DressFigures(), ballId);
}

void PlayerCustomizationDataManager::CustomizationHandler_OnInitializationFinished(
    CharacterCustomizationHandler* figure) {
    figure->EnableTempFallbacks = true;
    if (Holder().PlayerDataReady() && IsPackageCacheReady()) DressFigure(*figure);
}

std::vector<int> PlayerCustomizationDataManager::DressFigures() {
    std::vector<int> given;
    for (CharacterCustomizationHandler* figure : Figures())
        if (figure->IsInitialized())
            for (int id : DressFigure(*figure)) given.push_back(id);
    return given;
}

std::vector<int> PlayerCustomizationDataManager::DressFigure(CharacterCustomizationHandler& figure) {
    const int slot = ActiveSlotOf(&figure);
    if (slot < 0) return {};
    figure.SetCharacter(MyCharacters->GetCharacterForSlotId(slot));
    const std::vector<int>* items = Holder().GetDataListOrDefault(slot);
    if (const CustomizationFallbacks* fallbacks = Holder().GetDataFallbacks(slot))
        figure.SetTempFallbackDictionary(*fallbacks);
    Dress(figure, items, Holder().GetWritingList(slot));
    return items ? *items : std::vector<int>();
}

void PlayerCustomizationDataManager::SynchServer() {
    Holder().SendPlayerDataToServer();
}

// --- Changes

void PlayerCustomizationDataManager::KeepOutfit(int slotId, const CharacterCustomizationHandler& figure) {
    Holder().SetDataList(slotId, figure.GetEquippedItems(), figure.GetTempFallbackDictionary());
}

bool PlayerCustomizationDataManager::Equip(int slotId, int equipId) {
    if (!IsSlotActive(slotId)) return false;
    if (CharacterCustomizationHandler* figure = GetCustomizationHandlerForSlot(slotId)) {
        if (!figure->Equip(equipId)) return false;
        KeepOutfit(slotId, *figure);
        return true;
    }
    auto* balls = BallsCustomizationDataManager::Get();
    if (!balls || !balls->EquipPlayerBall(equipId)) return false;
    Holder().SetDataList(slotId, {equipId});
    return true;
}

void PlayerCustomizationDataManager::Unequip(int slotId, int equipId) {
    CharacterCustomizationHandler* figure = ActiveFigure(slotId);
    if (figure && figure->Unequip(equipId)) KeepOutfit(slotId, *figure);
}

// An item whose type has a fallback can only be replaced. A club's kit can be taken off: what was worn before comes
// back.
static bool CanBeTakenOff(const CustomizationItemData& item) {
    return !item.type || !item.type->unequipFallback || item.HasOfficialKit();
}

bool PlayerCustomizationDataManager::ChangeAndSend(int slotId, const CustomizationItemData& item, EquipAction action) {
    if (auto* prefs = UserPlayerPrefsHandler::Get(); prefs && prefs->ItemIsInList(item.id))
        prefs->RemoveNewItem(item.id);
    if (action == EquipAction::Toggle)
        action = IsEquipped(slotId, item.id, false) ? EquipAction::Unequip : EquipAction::Equip;

    bool wasPutOn = false;
    if (action == EquipAction::Equip) {
        wasPutOn = Equip(slotId, item.id);
        if (!wasPutOn && CantEquipBecauseOfOfficialKit(slotId, item.id)) ShowRefusal(kNotWithKitToast);
    } else if (action == EquipAction::Unequip && CanBeTakenOff(item)) {
        Unequip(slotId, item.id);
    }
    SynchServer();
    return wasPutOn;
}

bool PlayerCustomizationDataManager::TryEquip(const UICustomizationItemData& uiCustomizationItem, int desiredSlotId) {
    const CustomizationItemData* item = uiCustomizationItem.customizationItemData;
    if (!item) return false;
    const int slot =
        desiredSlotId >= 1 ? desiredSlotId : GetBestFitActiveSlotForCharacter(item->availableForCharacters);
    if (slot >= 0) return ChangeAndSend(slot, *item, EquipAction::Toggle);
    ShowRefusal(kNotForCharacterToast);
    return false;
}

bool PlayerCustomizationDataManager::BestFitEquipUnequip(const CustomizationItemData* customizationData,
                                                         EquipAction equipAction, const Characters& characters) {
    if (!customizationData) return false;
    for (CharacterFilterFlag character : characters) {
        const int slot = GetBestFitActiveSlotForCharacter(character);
        if (slot >= 0 && customizationData->IsAvailableFor(character))
            return ChangeAndSend(slot, *customizationData, equipAction);
    }
    ShowRefusal(kNotForCharacterToast);
    return false;
}

bool PlayerCustomizationDataManager::BestFitEquipUnequip(int equipId, EquipAction equipAction,
                                                         const Characters& characters) {
    return BestFitEquipUnequip(CatalogueItem(equipId), equipAction, characters);
}

bool PlayerCustomizationDataManager::BestFitEquipUnequip(const UICustomizationItemData& uiCustomizationItem,
                                                         EquipAction equipAction, const Characters& characters) {
    return BestFitEquipUnequip(uiCustomizationItem.customizationItemData, equipAction, characters);
}

void PlayerCustomizationDataManager::SaveTmpState(int slotId) {
    if (CharacterCustomizationHandler* figure = ActiveFigure(slotId)) figure->SaveTempState();
}

void PlayerCustomizationDataManager::RestoreSavedTempState(int slotId) {
    CharacterCustomizationHandler* figure = ActiveFigure(slotId);
    if (!figure) return;
    figure->RestoreSavedTempState();
    KeepOutfit(slotId, *figure);
}

// --- Men and women

static CharacterFilterFlag GenderOf(CharacterFilterFlag character) {
    return Overlap(character, CharacterFilterFlag::Male) ? CharacterFilterFlag::Male : CharacterFilterFlag::Female;
}

CharacterFilterFlag PlayerCustomizationDataManager::GetActiveGender() const {
    for (int slot : Holder().GetActiveSlotsForPlayer()) {
        const CharacterFilterFlag character = MyCharacters->GetCharacterForSlotId(slot);
        if (Overlap(character, CharacterFilterFlag::All)) return GenderOf(character);
    }
    return CharacterFilterFlag::None;
}

void PlayerCustomizationDataManager::ChangeActiveGender(CharacterFilterFlag oldGender, CharacterFilterFlag newGender) {
    Holder().ChangeActiveSlots(SelectableCharactersToSlots->GetSlotsForCharacterFilter(GenderOf(oldGender)),
                               SelectableCharactersToSlots->GetSlotsForCharacterFilter(GenderOf(newGender)));
    DressFigures();
}

// --- Writing

void PlayerCustomizationDataManager::Write(int slotId, int instance, const std::string& value) {
    CharacterCustomizationHandler* figure = ActiveFigure(slotId);
    if (!figure || instance < 0) return;
    Holder().EnsureWritingSlot(slotId);
    std::vector<std::string> entries = *Holder().GetWritingList(slotId);
    if (instance >= std::ssize(entries)) entries.resize(instance + 1);
    entries[instance] = CharacterCustomizationManager::FilterStringForWriting(instance, value);
    Holder().SetWritingList(slotId, std::move(entries));
    figure->SetWriteInstances(*Holder().GetWritingList(slotId));
}

bool PlayerCustomizationDataManager::OverrideWritingsIfDefault(int slotId, int instance, const std::string& value) {
    CharacterCustomizationHandler* figure = ActiveFigure(slotId);
    const std::vector<std::string>* entries = Holder().GetWritingList(slotId);
    if (!figure || !entries) return false;
    if (CharacterCustomizationManager::IsDefaultName(GetWriting(slotId, instance))) {
        Write(slotId, instance, value);
        return true;
    }
    figure->SetWriteInstances(*entries);
    Holder().SetWritingList(slotId, *entries);
    return false;
}

std::string PlayerCustomizationDataManager::GetWriting(int slotId, int instance) const {
    const std::vector<std::string>* entries = Holder().GetWritingList(slotId);
    return entries && instance >= 0 && instance < std::ssize(*entries) ? (*entries)[instance] : std::string();
}

// --- Queries

int PlayerCustomizationDataManager::LastActiveSlot(CharacterFilterFlag character) const {
    int last = -1;
    for (int slot : MyCharacters->GetSlotsForCharacter(character))
        if (IsSlotActive(slot)) last = slot;
    return last;
}

bool PlayerCustomizationDataManager::IsEquipped(int slotId, int equipId, bool countLoadingItemsToo) const {
    if (!IsSlotActive(slotId)) return false;
    if (const CharacterCustomizationHandler* figure = GetCustomizationHandlerForSlot(slotId))
        return figure->IsEquipped(equipId, countLoadingItemsToo);
    const auto* balls = BallsCustomizationDataManager::Get();
    return balls && balls->GetPlayerEquippedBall() == equipId;
}

bool PlayerCustomizationDataManager::IsEquipped(CharacterFilterFlag character, int equipId,
                                                bool countLoadingItemsToo) const {
    return IsEquipped(LastActiveSlot(character), equipId, countLoadingItemsToo);
}

bool PlayerCustomizationDataManager::IsEquippable(int slotId, int equipId) const {
    const CharacterCustomizationHandler* figure = GetCustomizationHandlerForSlot(slotId);
    return IsSlotActive(slotId) && (!figure || figure->IsEquippable(equipId, true));
}

bool PlayerCustomizationDataManager::IsEquippable(CharacterFilterFlag character, int equipId) const {
    return IsEquippable(LastActiveSlot(character), equipId);
}

bool PlayerCustomizationDataManager::CantEquipBecauseOfOfficialKit(int slotId, int equipId) const {
    const CharacterCustomizationHandler* figure = ActiveFigure(slotId);
    return figure && figure->CantEquipBecauseOfOfficialKit(equipId);
}

bool PlayerCustomizationDataManager::CantEquipBecauseOfOfficialKit(CharacterFilterFlag character, int equipId) const {
    return CantEquipBecauseOfOfficialKit(GetBestFitActiveSlotForCharacter(character), equipId);
}

// --- Content packages

// Item ids of the active slots: those worn, those to put back on, or both.
std::vector<int> PlayerCustomizationDataManager::ActiveItems(bool worn, bool fallbacks) const {
    std::vector<int> ids;
    for (int slot : Holder().GetActiveSlotsForPlayer()) {
        if (const std::vector<int>* items = Holder().GetDataList(slot); items && worn)
            ids.insert(ids.end(), items->begin(), items->end());
        if (const CustomizationFallbacks* pairs = Holder().GetDataFallbacks(slot); pairs && fallbacks)
            for (const auto& pair : *pairs) ids.push_back(pair.Second);
    }
    return ids;
}

void PlayerCustomizationDataManager::SetAssetBundlesPriorities(const std::vector<int>& wornIds, int ballId) const {
    const auto* catalogue = CharacterCustomizationManager::Get();
    auto* downloads = CustomizationDownloadsManager::Get();
    if (!catalogue || !downloads) return;
    std::vector<std::string> foreground, background;
    auto rank = [&](const std::string& package, bool isWorn, bool isOwned) {
        if (NamesPackage(package) && (isWorn || isOwned)) AppendOnce(isWorn ? foreground : background, package);
    };
    const PlayerData* player = PlayerData::Instance();
    for (int id : catalogue->GetCustomizationItemIds())
        rank(CatalogueItem(id)->package, IsAmong(wornIds, id), player && player->OwnProduct(id));
    if (const BallsManager* balls = BallsManager::Get())
        for (int id : balls->GetBallIds())
            rank(balls->GetBallJsonData(id)->package, id == ballId, balls->GetBall(id)->Quantity > 0);
    std::erase_if(background, [&](const std::string& package) { return IsAmong(foreground, package); });

    downloads->SetRequestsLoadInRam(foreground, true);
    downloads->SetRequestsPriority(foreground, background, false);
}

void PlayerCustomizationDataManager::LoadEquipFallbacksBundles() const {
    const auto* catalogue = CharacterCustomizationManager::Get();
    if (catalogue && Holder().PlayerDataReady() && IsPackageCacheReady())
        catalogue->RequestLoadPackages(ActiveItems(false, true));
}

void PlayerCustomizationDataManager::UnloadNonEquippedItemsAssetBundles(bool keepFallbacksInRam) const {
    const auto* catalogue = CharacterCustomizationManager::Get();
    if (!catalogue || !Holder().PlayerDataReady() || !IsPackageCacheReady()) return;
    if (auto* opponent = OpponentCustomizationDataManager::Get()) opponent->UnequipAll();

    std::vector<std::string> unused = catalogue->GetCustomizationItemsAssetBundlePacks();
    const BallsManager* balls = BallsManager::Get();
    if (balls)
        for (const auto& ball : balls->GetBallList())
            if (const std::string& package = ball->BallData->package; !package.empty()) AppendOnce(unused, package);
    for (const std::string& kept :
         catalogue->GetCustomizationItemsAssetBundlePacks(ActiveItems(true, keepFallbacksInRam)))
        std::erase(unused, kept);
    const auto* looks = BallsCustomizationDataManager::Get();
    if (auto equipped = balls && looks ? balls->GetBallJsonData(looks->GetPlayerEquippedBall()) : nullptr)
        std::erase(unused, equipped->package);
    CustomizationDownloadsManager::Get()->SetRequestsLoadInRam(unused, false);
}
