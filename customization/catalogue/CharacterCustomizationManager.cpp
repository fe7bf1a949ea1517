#include "customization/catalogue/CharacterCustomizationManager.h"

#include "core/Order.h"
#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/catalogue/CustomizationItemTypeJsonData.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/Lists.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"

DESCRIBE(CharacterCustomizationManager, engine::Component) {
    FIELDS(builtInAssets, AllCharacterCustomizationModels, AllCharacterCustomizationExtra1, AllBallCustomizationModels);
    type.CreateOrder(CreateRank::Databases);
}

static constexpr float kUnsaidBotChance = 0.5f;

void CharacterCustomizationManager::OnCreate() {
    TakeBuiltInAssets();
}

void CharacterCustomizationManager::OnEnd() {
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Unsubscribe(this);
}

void CharacterCustomizationManager::TakeBuiltInAssets() {
    if (!builtInAssets) return;
    for (auto* model : builtInAssets->GetAllBelow<CharacterCustomizationModelSO>(true))
        AllCharacterCustomizationModels.emplace_back(model);
    for (auto* extra : builtInAssets->GetAllBelow<CharacterCustomizationModelExtra1SO>(true))
        AllCharacterCustomizationExtra1.emplace_back(extra);
    for (auto* ball : builtInAssets->GetAllBelow<BallCustomizationModelSO>(true))
        AllBallCustomizationModels.emplace_back(ball);
    Index(AllBallCustomizationModels, allBallsByTag_);  // balls are looked up before the catalogue is built
}

// --- Building

void CharacterCustomizationManager::Initialize(
    const ConfigTable<int, CharacterCustomizationJsonData>& items,
    const ConfigTable<int, CustomizationItemTypeJsonData>& types,
    const ConfigTable<int, CustomizationItemGroupJsonData>& groups,
    const ConfigTable<int, CustomizationBotConfiguration>& botConfigurations) {
    itemsData_ = items;
    typesData_ = types;
    groupsData_ = groups;
    botConfigurationData_ = botConfigurations;
    Initialize();
}

void CharacterCustomizationManager::Initialize() {
    allModelsByTag_.clear();
    allExtra1ByTag_.clear();
    Index(AllCharacterCustomizationModels, allModelsByTag_);
    Index(AllCharacterCustomizationExtra1, allExtra1ByTag_);
    Index(AllBallCustomizationModels, allBallsByTag_);
    BuildItems();
    BuildTypes();
    BuildGroups();
    AssignModels();
    Link();
    isBuilt_ = true;

    for (CharacterCustomizationHandler* handler : Handlers()) handler->Initialize();
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->Subscribe(this);
    if (!newModels_.empty() || !newExtra1_.empty() || !newBalls_.empty()) InitLoadedItems();
}

static void CopyConfiguredItem(const CharacterCustomizationJsonData& configured, CustomizationItemData& item) {
    item.id = configured.id;
    item.tag = configured.tag;
    item.rarity = configured.rarity;
    item.availableForCharacters = configured.availableForCharacters;
    item.alwaysOnTop = configured.alwaysOnTop;
    item.sortingOrderInUi = configured.sortingOrderInUi;
    item.botEquipChanceMultiplier = configured.botEquipChanceMultiplier;
    item.minClientVersion = configured.minClientVersion;
    item.maxClientVersion = configured.maxClientVersion;
    item.package = configured.package;
    item.foundInBags = configured.foundInBags;
    item.ownedByDefault = configured.ownedByDefault;
    item.unavailableIfOfficialKitEquipped = configured.unavailableIfOfficialKitEquipped;
    item.officialKitTag = configured.officialKitTag;
    for (const std::string& style : engine::Split(configured.associationTagsString, ','))
        if (!style.empty()) item.associationTags.emplace_back(engine::Trim(style));
}

void CharacterCustomizationManager::BuildItems() {
    allCustomizationItems_.clear();
    allCustomizationItemsByTag_.clear();
    allCustomizationItemsByPackage_.clear();
    allCustomizationItemsByOfficialKit_.clear();
    auto* downloads = CustomizationDownloadsManager::Get();
    for (const auto& [id, configured] : itemsData_) {
        CustomizationItemData& item = items_.emplace_back();
        CopyConfiguredItem(*configured, item);
        allCustomizationItems_.Set(id, &item);
        if (!allCustomizationItemsByTag_.contains(item.tag)) allCustomizationItemsByTag_.Set(item.tag, &item);
        if (item.HasOfficialKit()) allCustomizationItemsByOfficialKit_[item.GetOfficialKitHash()].push_back(&item);
        if (item.package.empty()) continue;
        allCustomizationItemsByPackage_[item.package].push_back(&item);
        item.modelInCache = downloads && downloads->GetIsRequestInCache(item.package);
    }
}

// Reads a text like "0.8;3:0.2;5:0.6": 0.8 goes to `alone`, the others to `byId`.
static void ReadChances(const std::string& text, engine::OrderedMap<int, float>& byId, float* alone) {
    for (const std::string& part : engine::Split(text, ';')) {
        const std::vector<std::string> pieces = engine::Split(part, ':');
        int id;
        float chance;
        if (pieces.size() == 1 && alone) engine::Parse(pieces[0], *alone);
        if (pieces.size() > 1 && engine::Parse(pieces[0], id) && engine::Parse(pieces[1], chance)) byId.Set(id, chance);
    }
}

void CharacterCustomizationManager::BuildTypes() {
    allCustomizationItemTypes_.clear();
    allCustomizationItemTypesByTag_.clear();
    for (const auto& [id, configured] : typesData_) {
        CustomizationItemType& type = types_.emplace_back();
        type.id = id;
        type.typeTag = configured->typeTag;
        type.comboCriteria = configured->comboCriteria;
        type.botFullRandomChance = configured->botFullRandomChance;
        if (configured->botEquipChance.empty()) type.botEquipChance = kUnsaidBotChance;
        ReadChances(configured->botEquipChance, type.botEquipChanceByLevel, &type.botEquipChance);
        ReadChances(configured->chanceTempChanges, type.chanceTempChanges, nullptr);
        allCustomizationItemTypes_.Set(id, &type);
        if (!allCustomizationItemTypesByTag_.contains(type.typeTag))
            allCustomizationItemTypesByTag_.Set(type.typeTag, &type);
    }
}

// The value of that name. Any other text, even a value's number, gives the enumeration's first value.
template <class Enum>
static Enum ValueNamed(std::string_view name) {
    for (const auto& named : engine::EnumNames<Enum>::names)
        if (named.name == name) return named.value;
    return {};
}

void CharacterCustomizationManager::BuildGroups() {
    allCustomizationItemGroups_.clear();
    allCustomizationItemGroupsByTag_.clear();
    for (const auto& [id, configured] : groupsData_) {
        CustomizationItemGroup& group = groups_.emplace_back();
        group.id = id;
        group.groupTag = configured->groupTag;
        group.categoryTag = configured->categoryTag;
        group.group = ValueNamed<EquipmentUIGroups>(group.groupTag);
        group.category = ValueNamed<EquipmentUICategories>(group.categoryTag);
        allCustomizationItemGroups_.Set(id, &group);
        if (!allCustomizationItemGroupsByTag_.contains(group.group))
            allCustomizationItemGroupsByTag_.Set(group.group, &group);
    }
}

std::vector<int> CharacterCustomizationManager::AssignModels() {
    std::vector<int> assigned;
    for (const auto& [id, item] : allCustomizationItems_) {
        if (item->model) continue;
        const std::string tag = itemsData_.Get(id)->TagToLower();
        item->model = ValueAt(allModelsByTag_, tag);
        if (item->model) {
            item->modelInCache = true;
            assigned.push_back(id);
        }
        if (const auto* extra = allExtra1ByTag_.Find(tag)) item->extra1 = *extra;
    }
    return assigned;
}

void CharacterCustomizationManager::Link() {
    for (const auto& [id, configured] : itemsData_) {
        CustomizationItemData* item = allCustomizationItems_[id];
        if (CustomizationItemType* type = ValueAt(allCustomizationItemTypes_, configured->typeId)) {
            item->type = type;
            type->itemsWithThisType.push_back(item);
        }
        if (CustomizationItemGroup* group = ValueAt(allCustomizationItemGroups_, configured->groupId)) {
            item->group = group;
            group->itemsInThisGroup.push_back(item);
        }
        item->ConfigureDefaultItems(configured->defaultItemIdConfiguration, allCustomizationItems_);
    }
    for (const auto& [id, configured] : typesData_) {
        CustomizationItemType& type = *allCustomizationItemTypes_[id];
        for (int other : configured->neededItemsIds) type.neededItems.push_back(GetCustomizationItem(other));
        for (int other : configured->excludedItemsIds) type.excludedItems.push_back(GetCustomizationItem(other));
        for (int other : configured->excludedTypesIds) type.excludedTypes.push_back(GetCustomizationItemType(other));
        if (configured->unequipFallback >= 0) type.unequipFallback = GetCustomizationItem(configured->unequipFallback);
    }
    for (const auto& [id, configured] : groupsData_)
        if (configured->defaultItemId)
            allCustomizationItemGroups_[id]->defaultItem = GetCustomizationItem(*configured->defaultItemId);
}

// --- Looking up

std::vector<int> CharacterCustomizationManager::GetCustomizationItemIds() const {
    return KeysOf(allCustomizationItems_);
}

const CustomizationItemData* CharacterCustomizationManager::GetCustomizationItem(int id) const {
    return ValueAt(allCustomizationItems_, id);
}

const CustomizationItemData* CharacterCustomizationManager::GetCustomizationItem(std::string_view tag) const {
    return ValueAt(allCustomizationItemsByTag_, tag);
}

const CustomizationItems* CharacterCustomizationManager::GetCustomizationItemsOfOfficialKit(int officialKitHash) const {
    return allCustomizationItemsByOfficialKit_.Find(officialKitHash);
}

std::vector<int> CharacterCustomizationManager::GetCustomizationItemTypeIds() const {
    return KeysOf(allCustomizationItemTypes_);
}

const CustomizationItemType* CharacterCustomizationManager::GetCustomizationItemType(int id) const {
    return ValueAt(allCustomizationItemTypes_, id);
}

const CustomizationItemType* CharacterCustomizationManager::GetCustomizationItemType(std::string_view tag) const {
    return ValueAt(allCustomizationItemTypesByTag_, tag);
}

std::vector<int> CharacterCustomizationManager::GetCustomizationItemGroupIds() const {
    return KeysOf(allCustomizationItemGroups_);
}

const CustomizationItemGroup* CharacterCustomizationManager::GetCustomizationItemGroup(int id) const {
    return ValueAt(allCustomizationItemGroups_, id);
}

const CustomizationItems* CharacterCustomizationManager::GetCustomizationItemsByPackage(
    std::string_view packageName) const {
    return allCustomizationItemsByPackage_.Find(packageName);
}

// --- Balls

BallCustomizationModelSO* CharacterCustomizationManager::getBallCustomizationModel(std::string_view tag) const {
    return ValueAt(allBallsByTag_, engine::Lower(tag));
}

BallCustomizationModelSO* CharacterCustomizationManager::getBallCustomizationModelFallBack(
    const BallJsonData& ballData) const {
    BallCustomizationModelSO* look = nullptr;
    TryGetBallCustomizationModelFallBack(ballData, look);
    return look;
}

bool CharacterCustomizationManager::TryGetBallCustomizationModelFallBack(const BallJsonData& ballData,
                                                                         BallCustomizationModelSO*& result) const {
    result = getBallCustomizationModel(ballData.Tag);
    if (result) return true;
    BallsManager* balls = BallsManager::Get();
    if (auto standIn = balls ? balls->GetBallJsonData(BallsManager::getBallFallbackId(ballData.category)) : nullptr)
        result = getBallCustomizationModel(standIn->Tag);
    return false;
}

// --- Handlers

void CharacterCustomizationManager::Subscribe(CharacterCustomizationHandler* handler) {
    if (IsAmong(subscribedHandlers_, handler)) return;
    subscribedHandlers_.emplace_back(handler);
    for (const auto& [name, mesh] : allAttachableMeshes_) handler->AddMeshesToAttach({mesh});
    if (isBuilt_) handler->Initialize();
}

void CharacterCustomizationManager::Unsubscribe(const CharacterCustomizationHandler* handler) {
    std::erase(subscribedHandlers_, handler);
}

std::vector<CharacterCustomizationHandler*> CharacterCustomizationManager::Handlers() const {
    std::vector<CharacterCustomizationHandler*> alive;
    for (CharacterCustomizationHandler* handler : subscribedHandlers_)
        if (handler) alive.push_back(handler);
    return alive;
}
