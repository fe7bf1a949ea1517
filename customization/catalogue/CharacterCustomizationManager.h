#pragma once
// The catalogue of everything that characters can wear, and of the balls' looks. Lists are in the order of the
// configuration unless they are sorted. Sources by theme: _Queries, _Bots, _Packages.
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "customization/catalogue/CustomizationItemData.h"

class AttachableMesh;
class AttachableMeshesListSO;
struct BallCustomizationModelSO;
class CharacterCustomizationHandler;
struct BallJsonData;
struct CharacterCustomizationJsonData;
struct CustomizationBotConfiguration;
struct CustomizationItemGroupJsonData;
struct CustomizationItemTypeJsonData;

class CharacterCustomizationManager : public Manager<CharacterCustomizationManager>,
                                      public AssetBundleDownloadsManager::IListener {
public:
    template <class Asset>
    using Assets = std::vector<engine::Ref<Asset>>;
    template <class Asset>
    using AssetsByTag = engine::OrderedMap<std::string, engine::Ref<Asset>>;  // by name in lower case

    engine::Ref<engine::SceneObject> builtInAssets;  // the assets below it come first in the three lists
    Assets<CharacterCustomizationModelSO> AllCharacterCustomizationModels;
    Assets<CharacterCustomizationModelExtra1SO> AllCharacterCustomizationExtra1;
    Assets<BallCustomizationModelSO> AllBallCustomizationModels;

    void OnCreate() override;
    void OnEnd() override;

    // ==== The catalogue

    // Builds the catalogue from the configuration's tables, and initialises the handlers.
    void Initialize(const ConfigTable<int, CharacterCustomizationJsonData>& items,
                    const ConfigTable<int, CustomizationItemTypeJsonData>& types,
                    const ConfigTable<int, CustomizationItemGroupJsonData>& groups,
                    const ConfigTable<int, CustomizationBotConfiguration>& botConfigurations);
    void Initialize();  // from the same records again
    bool IsBuilt() const { return isBuilt_; }

    std::vector<int> GetCustomizationItemIds() const;
    bool IsCustomizationItem(int id) const { return allCustomizationItems_.contains(id); }
    const CustomizationItemData* GetCustomizationItem(int id) const;  // nullptr for unknown ones, as all below
    const CustomizationItemData* GetCustomizationItem(std::string_view tag) const;
    const CustomizationItems* GetCustomizationItemsOfOfficialKit(int officialKitHash) const;
    std::vector<int> GetCustomizationItemTypeIds() const;
    const CustomizationItemType* GetCustomizationItemType(int id) const;
    const CustomizationItemType* GetCustomizationItemType(std::string_view tag) const;
    std::vector<int> GetCustomizationItemGroupIds() const;
    const CustomizationItemGroup* GetCustomizationItemGroup(int id) const;
    const engine::OrderedMap<std::string, CustomizationItems>& GetCustomizationItemsByPackage() const {
        return allCustomizationItemsByPackage_;
    }
    const CustomizationItems* GetCustomizationItemsByPackage(std::string_view packageName) const;

    const AssetsByTag<BallCustomizationModelSO>& GetAllBallsByTag() const { return allBallsByTag_; }
    BallCustomizationModelSO* getBallCustomizationModel(std::string_view tag) const;
    // The ball's own look, or else the look of its category's fallback ball. TryGet... returns true only for its own.
    BallCustomizationModelSO* getBallCustomizationModelFallBack(const BallJsonData& ballData) const;
    bool TryGetBallCustomizationModelFallBack(const BallJsonData& ballData, BallCustomizationModelSO*& result) const;

    void Subscribe(CharacterCustomizationHandler* handler);  // initialised at once if there is a catalogue
    void Unsubscribe(const CharacterCustomizationHandler* handler);

    // ==== Queries: _Queries. An item is loaded when it has its model.

    CustomizationItems GetFilteredItems(EquipmentUIGroups uiGroup) const;
    CustomizationItems GetFilteredItems(CharacterFilterFlag character, bool sortByUIOrder, bool includeNotLoaded) const;
    CustomizationItems GetFilteredItems(CharacterFilterFlag character, EquipmentUIGroups uiGroup, bool ownedByPlayer,
                                        bool sortByUIOrder, bool includeNotLoaded,
                                        std::string_view searchString = {}) const;
    CustomizationItems GetFilteredItems(CharacterFilterFlag character, CustomizationItemRarity rarity,
                                        bool ownedByPlayer, bool sortByUIOrder, bool includeNotLoaded) const;
    CustomizationItems GetFilteredItems(CharacterFilterFlag character, std::string_view typeTag,
                                        CustomizationItemRarity rarity, bool ownedByPlayer, bool sortByUIOrder,
                                        bool includeNotLoaded) const;
    static void SortDataForUI(CustomizationItems& dataList);  // descending by alwaysOnTop, rarity, sortingOrderInUi, id
    // A number finds the ids that begin with it, anything else the tags that contain it.
    static void FilterItemListBySearchString(CustomizationItems& list, std::string_view searchString,
                                             bool caseSensitive);

    // ==== Bots and writing: _Bots. All draw from the shared generator.

    const CustomizationBotConfiguration* FindBotConfiguration(CharacterFilterFlag characters, int botLevel) const;
    std::string GenerateRandomActiveSlots(CharacterFilterFlag characters, int botLevel) const;
    static std::string FilterActiveSlotsForCharacterFilter(const std::string& activeSlotsCsv,
                                                           CharacterFilterFlag characters);
    // `canLoadPackagesFromDisk` allows items whose models are on the device but not loaded.
    std::vector<int> GenerateRandomEquipmentSet(CharacterFilterFlag characters, int botLevel,
                                                bool canLoadPackagesFromDisk) const;
    std::vector<int> GenerateRandomEquipmentSet(CharacterFilterFlag characters, bool canLoadPackagesFromDisk) const;
    std::string GenerateRandomEquipmentSetCSV(CharacterFilterFlag characters, int botLevel,
                                              bool canLoadPackagesFromDisk) const;  // "empty" for no items
    std::string GenerateRandomEquipmentSetCSV(CharacterFilterFlag characters, bool canLoadPackagesFromDisk) const;
    static std::string GenerateWritingSet(CharacterFilterFlag characters);  // name and number: "Player, 10"
    std::string GenerateWritingSet(CharacterFilterFlag characters, int botLevel) const;
    static bool IsDefaultName(std::string_view writing);  // "Player", which a shirt shows until its owner is known
    // Removes the characters that a name (`writingId` 0) can't have or that no font has. A number (1) stays as it is.
    static std::string FilterStringForWriting(int writingId, const std::string& originalString);
    static void FilterStringsForWriting(std::vector<std::string>& originalStrings);

    // ==== Content packages: _Packages

    void AddCharacterCustomizationModel(CharacterCustomizationModelSO* model);  // these three wait for InitLoadedItems
    void AddCharacterCustomizationExtra1(CharacterCustomizationModelExtra1SO* extra);
    void AddBallCustomizationModel(BallCustomizationModelSO* ball);
    void AddAttachableMeshes(const AttachableMeshesListSO& attachableMeshesList);
    void InitLoadedItems();
    void ClearUnloadedItems(const std::string& unloadedBundleName);
    void SetCharacterCustomizationModelIsInCache(std::string_view packageName);

    void RequestLoadPackage(int customizationItemId) const;
    void RequestLoadPackages(const std::vector<int>& customizationItemIds) const;
    void RequestLoadPackages(const std::vector<std::string>& packageNames) const;
    std::vector<std::string> GetCustomizationItemsAssetBundlePacks() const;
    std::vector<std::string> GetCustomizationItemsAssetBundlePacks(const std::vector<int>& ids) const;
    bool IsExternalCustomizationItemReady(int id) const;  // whether it has its model

    void OnPackageLoadInRAMEnded(const std::string&) override { InitLoadedItems(); }
    void OnPackageUnloadFromRAM(const std::string& packageName) override { ClearUnloadedItems(packageName); }

private:
    template <class Asset>
    static void Index(const Assets<Asset>& assets, AssetsByTag<Asset>& byTag) {  // the first of a name wins
        for (const engine::Ref<Asset>& asset : assets) {
            const std::string tag = asset ? engine::Lower(asset->Owner().Name()) : std::string();
            if (!tag.empty() && !byTag.contains(tag)) byTag.Set(tag, asset);
        }
    }
    void TakeBuiltInAssets();
    void BuildItems();
    void BuildTypes();
    void BuildGroups();
    std::vector<int> AssignModels();  // the ids of items that had no model and now have one
    void Link();
    CustomizationItems AllItems() const;
    std::vector<CharacterCustomizationHandler*> Handlers() const;

    Assets<CharacterCustomizationModelSO> newModels_;
    Assets<CharacterCustomizationModelExtra1SO> newExtra1_;
    Assets<BallCustomizationModelSO> newBalls_;
    std::vector<engine::Ref<CharacterCustomizationHandler>> subscribedHandlers_;
    bool isBuilt_ = false;

    ConfigTable<int, CharacterCustomizationJsonData> itemsData_;
    ConfigTable<int, CustomizationItemTypeJsonData> typesData_;
    ConfigTable<int, CustomizationItemGroupJsonData> groupsData_;
    ConfigTable<int, CustomizationBotConfiguration> botConfigurationData_;

    // Records of all builds so far: screens may still point to those of an earlier build.
    std::deque<CustomizationItemData> items_;
    std::deque<CustomizationItemType> types_;
    std::deque<CustomizationItemGroup> groups_;

    engine::OrderedMap<int, CustomizationItemData*> allCustomizationItems_;
    engine::OrderedMap<std::string, CustomizationItemData*> allCustomizationItemsByTag_;
    engine::OrderedMap<std::string, CustomizationItems> allCustomizationItemsByPackage_;
    engine::OrderedMap<int, CustomizationItems> allCustomizationItemsByOfficialKit_;
    engine::OrderedMap<int, CustomizationItemType*> allCustomizationItemTypes_;
    engine::OrderedMap<std::string, CustomizationItemType*> allCustomizationItemTypesByTag_;
    engine::OrderedMap<int, CustomizationItemGroup*> allCustomizationItemGroups_;
    engine::OrderedMap<EquipmentUIGroups, CustomizationItemGroup*> allCustomizationItemGroupsByTag_;
    AssetsByTag<CharacterCustomizationModelSO> allModelsByTag_;
    AssetsByTag<CharacterCustomizationModelExtra1SO> allExtra1ByTag_;
    AssetsByTag<BallCustomizationModelSO> allBallsByTag_;
    engine::OrderedMap<std::string, engine::Ref<AttachableMesh>> allAttachableMeshes_;
};
