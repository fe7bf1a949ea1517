#include "customization/equipment/CharacterCustomizationHandler.h"

#include "app/LocalizationManager.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/figure/CharacterCustomVariant.h"
#include "customization/figure/FigureDresser.h"
#include "customization/figure/joints/JointParentSetter.h"
#include "customization/figure/painting/TextToTexture.h"
#include "customization/Lists.h"
#include "stage/weather/WeatherManager.h"

DESCRIBE(CharacterCustomizationHandler) {
    FIELDS(ThisCharacter, jointParentSetter, textToTextureUtility, renderTextureGeneratorGroups, allowDelayedBlitting,
           disabledRuleGroups, randomEquipAtStart, endHeadPoint, EnableTempFallbacks, standsOnPitch);
    METHODS(ToggleStressTest, StopStressTest, StartBadgeTest);
    type.Method("Outfit", &Self::Outfit);
}

// --- Set-up

CharacterCustomizationHandler::CharacterCustomizationHandler() : dresser_(std::make_unique<FigureDresser>(*this)) {}
CharacterCustomizationHandler::~CharacterCustomizationHandler() = default;

void CharacterCustomizationHandler::JoinCatalogue() {
    if (myManager_) return;
    for (CharacterCustomVariant* variant : Owner().GetAll<CharacterCustomVariant>()) variant->JoinHandler();
    myManager_ = CharacterCustomizationManager::Get();
    if (!myManager_) return;
    myManager_->Subscribe(this);
    LocalizationManager::LanguageChanged->Add(this, &CharacterCustomizationHandler::OnLanguageChanged);
}

void CharacterCustomizationHandler::OnLanguageChanged() {  // the number is written in the language's digits
    SetWriteInstances(writeInstances_);
}

void CharacterCustomizationHandler::OnFrame() {
    dresser_->Painter().UpdateBlits(true);
}

void CharacterCustomizationHandler::OnEnd() {
    tmpSavedState_.reset();
    if (!myManager_) return;
    myManager_->Unsubscribe(this);
    LocalizationManager::LanguageChanged->Remove(this);
}

void CharacterCustomizationHandler::Initialize() {
    if (!myManager_) return;
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    clientVersion_ = configuration ? configuration->CurrentClientVersionId() : 0;
    equippedItems_.clear();
    lastEquippedItems_.clear();
    shouldHaveEquippedItems_.clear();
    dresser_->Reset();
    AddModels(myManager_->GetCustomizationItemIds());

    const bool isFirstTimeInit = !std::exchange(initialized_, true);
    if (randomEquipAtStart) RandomEquip(std::nullopt, true);
    if (!isFirstTimeInit) dresser_->RefreshJointParentSetter();
    for (CharacterCustomVariant* variant : std::vector(characterCustomVariants_))
        if (variant) variant->OnInitializationFinished(isFirstTimeInit);
    OnInitializationFinished.Invoke(this);
}

void CharacterCustomizationHandler::AddModels(const std::vector<int>& ids) {
    dresser_->AttachNewMeshes();
    for (int id : ids)
        if (const CustomizationItemData* item = ItemOf(id); item && item->model && item->IsAvailableFor(ThisCharacter))
            dresser_->GenerateCharacterCustomizationModelInGame(*item);
}

void CharacterCustomizationHandler::SetCharacter(CharacterFilterFlag character) {
    if (character == ThisCharacter) return;
    UnequipAll(true, true);
    ForceCleanupAllItems();
    ThisCharacter = character;
    Initialize();
    for (CharacterCustomVariant* variant : std::vector(characterCustomVariants_))
        if (variant) variant->OnCharacterFilterChanged();
}

void CharacterCustomizationHandler::AddCharacterCustomVariant(CharacterCustomVariant* variant) {
    AppendOnce(characterCustomVariants_, variant);
}

void CharacterCustomizationHandler::RemoveCharacterCustomVariant(const CharacterCustomVariant* variant) {
    std::erase(characterCustomVariants_, variant);
}

// --- Content packages

void CharacterCustomizationHandler::ConfigureNewItems(const std::vector<int>& newItemsIds) {
    if (!initialized_) return Initialize();
    AddModels(newItemsIds);
    std::vector<int> outfit = equippedItems_;
    bool wasAwaited = false;
    for (int id : newItemsIds) {
        if (!std::erase(shouldHaveEquippedItems_, id)) continue;
        if (const CustomizationItemData* standIn = ReplacementFor(*ItemOf(id))) std::erase(outfit, standIn->id);
        outfit.push_back(id);
        wasAwaited = true;
    }
    if (wasAwaited) SetEquippedItemsAndWriteInstances(outfit, writeInstances_);
}

void CharacterCustomizationHandler::UnloadItems(const std::string& packageName) {
    const CustomizationItems* items = IsReady() ? myManager_->GetCustomizationItemsByPackage(packageName) : nullptr;
    if (!items) return;
    for (const CustomizationItemData* item : *items) Unequip(item);
    for (const CustomizationItemData* item : *items) {
        std::erase(equippedItems_, item->id);  // it may have come back as a fallback
        dresser_->ForgetModel(item->model);
    }
}

void CharacterCustomizationHandler::AddMeshesToAttach(
    const std::vector<engine::Ref<AttachableMesh>>& newAttachableMeshes) {
    dresser_->AddMeshesToAttach(newAttachableMeshes);
}

// --- Queries

const CustomizationItemData* CharacterCustomizationHandler::ItemOf(int id) const {
    return myManager_ ? myManager_->GetCustomizationItem(id) : nullptr;
}

CustomizationItems CharacterCustomizationHandler::WornItems() const {
    CustomizationItems items;
    for (int id : equippedItems_)
        if (const CustomizationItemData* item = ItemOf(id)) items.push_back(item);
    return items;
}

std::string CharacterCustomizationHandler::Outfit() const {
    std::string tags;
    for (const CustomizationItemData* item : WornItems()) tags += (tags.empty() ? "" : " ") + item->tag;
    return tags;
}

bool CharacterCustomizationHandler::FitsClientVersion(const CustomizationItemData& item) const {
    return clientVersion_ >= item.minClientVersion &&
           (item.maxClientVersion < 1 || clientVersion_ <= item.maxClientVersion);
}

auto CharacterCustomizationHandler::IsEquippable(const CustomizationItemData* item) const -> EquippableStateReason {
    using enum EquippableStateReason;
    if (!IsReady()) return Error;
    if (!item || !item->IsAvailableFor(ThisCharacter)) return NotInTheory;
    if (!FitsClientVersion(*item)) return NotCompatibleWithClientVersion;
    if (!item->modelInCache) return NotInCache;
    if (!item->model) return NotInRam;
    if (!dresser_->HasModel(item->model)) return Error;
    if (IsEquipped(item)) return AlreadyEquipped;
    return CantEquipBecauseOfOfficialKit(item) ? IncompatibleWithOfficialKit : Equippable;
}

auto CharacterCustomizationHandler::IsEquippable(int customizationItemId) const -> EquippableStateReason {
    const CustomizationItemData* item = ItemOf(customizationItemId);
    return item ? IsEquippable(item) : EquippableStateReason::Error;
}

bool CharacterCustomizationHandler::IsEquippable(const CustomizationItemData* item, bool inTheory) const {
    if (!IsReady() || !item || !item->modelInCache || !item->IsAvailableFor(ThisCharacter)) return false;
    return inTheory || (FitsClientVersion(*item) && dresser_->HasModel(item->model));
}

bool CharacterCustomizationHandler::IsEquippable(int customizationItemId, bool inTheory) const {
    return IsEquippable(ItemOf(customizationItemId), inTheory);
}

bool CharacterCustomizationHandler::IsEquipped(const CustomizationItemData* item) const {
    return item && IsAmong(equippedItems_, item->id);
}

bool CharacterCustomizationHandler::IsEquipped(int customizationItemId, bool countLoadingItemsToo) const {
    return IsAmong(equippedItems_, customizationItemId) ||
           (countLoadingItemsToo && IsAmong(shouldHaveEquippedItems_, customizationItemId));
}

bool CharacterCustomizationHandler::IsEquipped(std::string_view customizationItemModelName) const {
    return IsReady() && IsEquipped(myManager_->GetCustomizationItem(customizationItemModelName));
}

bool CharacterCustomizationHandler::IsTypeEquipped(const CustomizationItemType* type) const {
    return type && std::ranges::any_of(type->itemsWithThisType,
                                       [&](const CustomizationItemData* item) { return IsEquipped(item); });
}

bool CharacterCustomizationHandler::IsTypeEquipped(int customizationItemTypeId) const {
    return IsReady() && IsTypeEquipped(myManager_->GetCustomizationItemType(customizationItemTypeId));
}

bool CharacterCustomizationHandler::IsTypeEquipped(std::string_view customizationItemTypeName) const {
    return IsReady() && IsTypeEquipped(myManager_->GetCustomizationItemType(customizationItemTypeName));
}

std::vector<int> CharacterCustomizationHandler::GetOfficialKitEquippedItems() const {
    std::vector<int> pieces;
    for (const CustomizationItemData* item : WornItems())
        if (item->HasOfficialKit()) pieces.push_back(item->id);
    return pieces;
}

bool CharacterCustomizationHandler::CantEquipBecauseOfOfficialKit(const CustomizationItemData* item) const {
    return item && item->model && item->unavailableIfOfficialKitEquipped && IsAnyOfficialKitEquipped();
}

bool CharacterCustomizationHandler::CantEquipBecauseOfOfficialKit(int customizationItemId) const {
    return CantEquipBecauseOfOfficialKit(ItemOf(customizationItemId));
}

engine::Vector3 CharacterCustomizationHandler::GetHead3DPosition() const {
    return endHeadPoint ? endHeadPoint->Position() : engine::Vector3();
}

std::vector<WeatherAffectedMaterialData>& CharacterCustomizationHandler::GetWeatherAffectedMaterials() {
    return dresser_->Materials().GetWeatherAffectedMaterials();
}

// --- Sessions: fallbacks, hidden objects and paint are updated once, at the end

void CharacterCustomizationHandler::InitializeSession() {
    if (WeatherManager* weather = WeatherManager::Instance(); weather && standsOnPitch) weather->ResetWeather();
    lastEquippedItems_ = equippedItems_;
    dresser_->Painter().SaveEnabledBlitRules();
    dresser_->Painter().SaveEnabledPositionAnchorRules();
}

void CharacterCustomizationHandler::FinalizeSession(bool equipFallbacksIfNeeded, bool updateBlits,
                                                    bool updateBlitsImmediately, bool changedWriteInstancesBefore) {
    auto settleObjects = [&] {
        dresser_->CheckNeededAndExcludedGOs();
        dresser_->CheckAlternativeGOToUse();
    };
    neverEquippedAnything_ = false;
    myManager_->RequestLoadPackages(shouldHaveEquippedItems_);
    settleObjects();
    if (EnableTempFallbacks) EvaluateTempFallbacksForOfficialKits();
    if (equipFallbacksIfNeeded && CheckTypesFallbacks()) settleObjects();
    if (updateBlits) dresser_->Painter().UpdateBlitsPreparation(changedWriteInstancesBefore, updateBlitsImmediately);
    if (WeatherManager* weather = WeatherManager::Instance(); weather && standsOnPitch)
        weather->SetupAutoConfigurableCharacters(true);
}

bool CharacterCustomizationHandler::CheckTypesFallbacks() {
    bool putOnAny = false;
    for (int typeId : myManager_->GetCustomizationItemTypeIds()) {
        const CustomizationItemType* type = myManager_->GetCustomizationItemType(typeId);
        const int* before = tempFallbacks_.Find(typeId);
        if ((!before && !type->unequipFallback) || IsTypeEquipped(type)) continue;
        auto excludesIt = [&](const CustomizationItemData* worn) { return worn->type && worn->type->Excludes(type); };
        if (std::ranges::any_of(WornItems(), excludesIt)) continue;
        putOnAny |= (before && EquipInternal(ItemOf(*before), {}, true, kNoKit)) ||
                    EquipInternal(type->unequipFallback, {}, true, kNoKit);
    }
    return putOnAny;
}

// Notes which item each piece of a club's kit has replaced.
void CharacterCustomizationHandler::EvaluateTempFallbacksForOfficialKits() {
    for (const CustomizationItemData* worn : WornItems()) {
        if (!worn->model || !worn->type) continue;
        if (!worn->HasOfficialKit()) {
            tempFallbacks_.erase(worn->type->id);
            continue;
        }
        const auto replaced = std::ranges::find_if(lastEquippedItems_, [&](int id) {
            const CustomizationItemData* item = ItemOf(id);
            return item && !item->HasOfficialKit() && (item->type == worn->type || worn->type->Excludes(item->type));
        });
        if (replaced != lastEquippedItems_.end()) tempFallbacks_.Set(worn->type->id, *replaced);
    }
}

// --- Putting on

const CustomizationItemData* CharacterCustomizationHandler::ReplacementFor(const CustomizationItemData& item) const {
    if (const CustomizationItemData* own = item.GetDefaultItem(ThisCharacter)) return own;
    return item.group ? item.group->defaultItem : nullptr;
}

// Returns `wanted`, else its default item, else nullptr. The model of the returned item is loaded.
const CustomizationItemData* CharacterCustomizationHandler::WhatToPutOn(const CustomizationItemData* wanted) {
    using enum EquippableStateReason;
    const EquippableStateReason state = IsEquippable(wanted);
    if (state == Equippable) return wanted;
    if (state == NotInCache || state == NotInRam)
        AppendOnce(shouldHaveEquippedItems_, wanted->id);
    else if (state != NotCompatibleWithClientVersion)
        return nullptr;
    const CustomizationItemData* standIn = ReplacementFor(*wanted);
    return standIn && dresser_->HasModel(standIn->model) ? standIn : nullptr;
}

bool CharacterCustomizationHandler::Equip(const CustomizationItemData* customizationItem) {
    const CustomizationItemData* item = WhatToPutOn(customizationItem);
    if (!item) return false;
    InitializeSession();
    PutOn(*item, {}, false, kNoKit);
    FinalizeSession(true, true, true, false);
    return true;
}

bool CharacterCustomizationHandler::Equip(int customizationItemId) {
    return Equip(ItemOf(customizationItemId));
}

int CharacterCustomizationHandler::EquipList(std::vector<int> ids) {
    if (!IsReady()) return -1;
    return static_cast<int>(std::ranges::count_if(ids, [&](int id) { return Equip(id); }));
}

// Call it within a session. `recursionIds` are the items that need this one; they aren't put on again.
bool CharacterCustomizationHandler::EquipInternal(const CustomizationItemData* wanted, std::vector<int> recursionIds,
                                                  bool isInternalLoop, int officialKitRecursionHash) {
    const CustomizationItemData* item = WhatToPutOn(wanted);
    if (!item || IsAmong(recursionIds, item->id)) return false;
    PutOn(*item, std::move(recursionIds), isInternalLoop, officialKitRecursionHash);
    return true;
}

void CharacterCustomizationHandler::PutOn(const CustomizationItemData& item, std::vector<int> recursionIds,
                                          bool isInternalLoop, int officialKitRecursionHash) {
    recursionIds.push_back(item.id);
    if (item.type) {
        MakeRoomFor(item, isInternalLoop);
        for (const CustomizationItemData* needed : item.type->neededItems)
            EquipInternal(needed, recursionIds, false, officialKitRecursionHash);
    }
    if (officialKitRecursionHash == kNoKit && item.HasOfficialKit()) EquipRestOfKit(item, recursionIds);
    dresser_->EquipModel(item.model);
    AppendOnce(equippedItems_, item.id);
}

void CharacterCustomizationHandler::MakeRoomFor(const CustomizationItemData& item, bool isInternalLoop) {
    using Criteria = CustomizationItemTypeComboCriteria;
    auto takeOff = [&](const CustomizationItems& items) {
        for (const CustomizationItemData* other : items) UnequipInternal(other, kNoKit);
    };
    const CustomizationItemType& type = *item.type;
    if (type.comboCriteria == Criteria::Exclusive || type.comboCriteria == Criteria::Single)
        takeOff(type.itemsWithThisType);
    for (const CustomizationItemType* excluded : type.excludedTypes)
        if (excluded) takeOff(excluded->itemsWithThisType);
    takeOff(type.excludedItems);
    if (isInternalLoop) return;
    for (const std::string& tag : item.model->unequipWhenManuallyEquipped)
        UnequipInternal(myManager_->GetCustomizationItem(tag), kNoKit);
}

void CharacterCustomizationHandler::EquipRestOfKit(const CustomizationItemData& item,
                                                   const std::vector<int>& recursionIds) {
    const int kit = item.GetOfficialKitHash();
    for (const CustomizationItemData* worn : WornItems())
        if ((worn->HasOfficialKit() && !worn->IsOfOfficialKit(kit)) || worn->unavailableIfOfficialKitEquipped)
            UnequipInternal(worn, kNoKit);
    if (const CustomizationItems* pieces = myManager_->GetCustomizationItemsOfOfficialKit(kit))
        for (const CustomizationItemData* piece : *pieces) EquipInternal(piece, recursionIds, true, kit);
}

// --- Taking off

bool CharacterCustomizationHandler::Unequip(const CustomizationItemData* customizationItem) {
    if (!IsEquippable(customizationItem, true)) return false;
    if (!IsEquipped(customizationItem)) return true;
    InitializeSession();
    const bool isOff = UnequipInternal(customizationItem, kNoKit);
    FinalizeSession(true, true, true, false);
    return isOff;
}

bool CharacterCustomizationHandler::Unequip(int customizationItemId) {
    return Unequip(ItemOf(customizationItemId));
}

// Call it within a session. With one piece of a club's kit, all others come off.
bool CharacterCustomizationHandler::UnequipInternal(const CustomizationItemData* item, int officialKitHashRecursion) {
    if (!IsEquippable(item, true)) return false;
    if (!IsEquipped(item)) return true;
    if (officialKitHashRecursion == kNoKit && item->HasOfficialKit())
        for (const CustomizationItemData* worn : WornItems())
            if (worn->id != item->id && worn->IsOfOfficialKit(item->GetOfficialKitHash()))
                UnequipInternal(worn, item->GetOfficialKitHash());
    if (!dresser_->UnequipModel(item->model)) return false;
    std::erase(equippedItems_, item->id);
    return true;
}

void CharacterCustomizationHandler::UnequipAll(bool createSession, bool forceEmpty) {
    if (!IsReady() || equippedItems_.empty()) return;
    if (createSession) InitializeSession();
    for (const CustomizationItemData* item : WornItems()) UnequipInternal(item, kNoKit);
    equippedItems_.clear();
    if (createSession) FinalizeSession(!forceEmpty, !forceEmpty, true, false);  // only fallbacks need painting
}

void CharacterCustomizationHandler::ForceCleanupAllItems() {
    dresser_->ForceCleanupAllItems();
}

// --- Whole outfits

int CharacterCustomizationHandler::ChangeOutfit(const std::vector<int>& ids, bool changedWriteInstances) {
    InitializeSession();
    UnequipAll(false, true);
    ForceCleanupAllItems();
    int count = 0;
    for (int id : ids) count += EquipInternal(ItemOf(id), {}, true, kNoKit);
    FinalizeSession(true, true, !allowDelayedBlitting, changedWriteInstances);
    return count;
}

int CharacterCustomizationHandler::SetEquippedItems(std::vector<int> equippedItems) {
    return IsReady() ? ChangeOutfit(equippedItems, false) : -1;
}

int CharacterCustomizationHandler::SetEquippedItemsAndWriteInstances(std::vector<int> equippedItems,
                                                                     std::vector<std::string> writeInstances) {
    if (!IsReady()) return -1;
    writeInstances_ = std::move(writeInstances);
    return ChangeOutfit(equippedItems, true);
}

void CharacterCustomizationHandler::SetWriteInstances(std::vector<std::string> values) {
    if (!IsReady()) return;
    writeInstances_ = std::move(values);
    dresser_->Painter().SaveEnabledBlitRules();
    dresser_->Painter().SaveEnabledPositionAnchorRules();
    dresser_->Painter().UpdateBlitsPreparation(true, true);
}

void CharacterCustomizationHandler::RandomEquip(std::optional<int> botLevel, bool canLoadPackagesFromDisk) {
    if (!IsReady()) return;
    SetEquippedItems(botLevel
                         ? myManager_->GenerateRandomEquipmentSet(ThisCharacter, *botLevel, canLoadPackagesFromDisk)
                         : myManager_->GenerateRandomEquipmentSet(ThisCharacter, canLoadPackagesFromDisk));
}

void CharacterCustomizationHandler::PreloadDefaultItems() {
    if (!IsReady() || !neverEquippedAnything_) return;
    std::vector<int> defaults;
    for (int typeId : myManager_->GetCustomizationItemTypeIds()) {
        const CustomizationItemData* item = myManager_->GetCustomizationItemType(typeId)->unequipFallback;
        if (item && item->IsAvailableFor(ThisCharacter)) defaults.push_back(item->id);
    }
    if (!defaults.empty()) SetEquippedItems(defaults);
}

// --- What is kept for later

void CharacterCustomizationHandler::SaveTempState() {
    if (IsReady()) tmpSavedState_ = SavedState{equippedItems_, writeInstances_, tempFallbacks_};
}

void CharacterCustomizationHandler::RestoreSavedTempState() {
    if (!tmpSavedState_) return;
    SetEquippedItemsAndWriteInstances(tmpSavedState_->equippedItems, tmpSavedState_->writeInstances);
    tempFallbacks_ = tmpSavedState_->tempFallbacks;  // the line above may have noted tried-on items here
}

void CharacterCustomizationHandler::SetTempFallbackDictionary(const CustomizationFallbacks& fallbacks) {
    if (fallbacks.empty() || !myManager_) return;
    tempFallbacks_.clear();
    for (const auto& [typeId, itemId] : fallbacks)
        if (myManager_->GetCustomizationItemType(typeId) && ItemOf(itemId)) tempFallbacks_.Set(typeId, itemId);
}

CustomizationFallbacks CharacterCustomizationHandler::GetTempFallbackDictionary() const {
    CustomizationFallbacks fallbacks;
    for (const auto& [typeId, itemId] : tempFallbacks_) fallbacks.push_back({typeId, itemId});
    return fallbacks;
}

// --- For developers

void CharacterCustomizationHandler::ToggleStressTest() {
    if (stressTest_.IsRunning())
        StopStressTest();
    else
        stressTest_ = StartRoutine(StressTest());
}

void CharacterCustomizationHandler::StopStressTest() {
    stressTest_.Stop();
}

void CharacterCustomizationHandler::StartBadgeTest() {
    StopStressTest();
    stressTest_ = StartRoutine(BadgeTest());
}

engine::Routine CharacterCustomizationHandler::StressTest() {
    constexpr int kFirstLevel = 25, kOutfitsInLevel = 10;
    for (int outfits = 0;; ++outfits) {
        RandomEquip(kFirstLevel + outfits / kOutfitsInLevel, true);
        co_await engine::Seconds(0.25);
    }
}

engine::Routine CharacterCustomizationHandler::BadgeTest() {
    constexpr int kBadge = 647;
    for (;;) {
        Unequip(kBadge);
        co_await engine::Seconds(0.1);
        Equip(kBadge);
        co_await engine::Seconds(0.25);
    }
}
