#pragma once
// What one figure wears, by the catalogue's rules: which items exclude or need each other, official kits, and fallbacks
// for what is taken off. Its FigureDresser does the work on the model. Until the catalogue has initialised it, it does
// nothing and answers false, -1 or nothing.
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "customization/types.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

class AttachableMesh;
class CharacterCustomVariant;
class CharacterCustomizationManager;
class FigureDresser;
class JointParentSetter;
class TextToTexture;
struct WeatherAffectedMaterialData;

class CharacterCustomizationHandler : public engine::Component {
public:
    using WeatherAffectedMaterialData = ::WeatherAffectedMaterialData;
    enum class EquippableStateReason {
        Error,
        NotInTheory,  // not for this kind of character
        NotCompatibleWithClientVersion,
        NotInCache,
        NotInRam,
        AlreadyEquipped,
        IncompatibleWithOfficialKit,
        Equippable
    };
    struct SavedState {
        std::vector<int> equippedItems;
        std::vector<std::string> writeInstances;
        engine::OrderedMap<int, int> tempFallbacks;
    };

    CharacterFilterFlag ThisCharacter = CharacterFilterFlag::None;
    engine::Ref<JointParentSetter> jointParentSetter;
    engine::Ref<TextToTexture> textToTextureUtility;  // none: nothing is written
    std::vector<std::string> renderTextureGeneratorGroups;
    bool allowDelayedBlitting = true;     // a whole outfit may be painted over several frames
    std::vector<int> disabledRuleGroups;  // of blit rules
    bool randomEquipAtStart = false;
    engine::Ref<engine::SceneObject> endHeadPoint;
    bool EnableTempFallbacks = true;  // taking off an official kit brings back what was worn before
    bool standsOnPitch = true;        // true: a change of clothes makes the weather sunny
    engine::Event<CharacterCustomizationHandler*> OnInitializationFinished;

    CharacterCustomizationHandler();
    ~CharacterCustomizationHandler() override;
    void OnCreate() override { JoinCatalogue(); }
    void OnFrame() override;
    void OnEnd() override;

    // ==== Set-up

    void JoinCatalogue();  // only the first call counts; a figure dressed while hidden needs it before its OnCreate
    void Initialize();     // with nothing on
    bool IsInitialized() const { return initialized_; }
    void SetCharacter(CharacterFilterFlag character);  // another kind begins with nothing on
    void AddCharacterCustomVariant(CharacterCustomVariant* variant);
    void RemoveCharacterCustomVariant(const CharacterCustomVariant* variant);

    // Called by the catalogue
    void ConfigureNewItems(const std::vector<int>& newItemsIds);
    void UnloadItems(const std::string& packageName);
    void AddMeshesToAttach(const std::vector<engine::Ref<AttachableMesh>>& newAttachableMeshes);

    // ==== Dressing. An item whose model isn't loaded is put on once it is; until then its default item is worn.

    bool Equip(const CustomizationItemData* customizationItem);
    bool Equip(int customizationItemId);
    int EquipList(std::vector<int> ids);  // returns how many were put on, like the setters below
    bool Unequip(const CustomizationItemData* customizationItem);
    bool Unequip(int customizationItemId);
    void UnequipAll(bool createSession, bool forceEmpty);  // `forceEmpty`: no fallbacks either
    int SetEquippedItems(std::vector<int> equippedItems);
    int SetEquippedItemsAndWriteInstances(std::vector<int> equippedItems, std::vector<std::string> writeInstances);
    void SetWriteInstances(std::vector<std::string> values);  // name and number
    void RandomEquip(std::optional<int> botLevel, bool canLoadPackagesFromDisk);
    void PreloadDefaultItems();  // the types' fallbacks, if it has never worn anything
    void ForceCleanupAllItems();

    void SaveTempState();
    void RestoreSavedTempState();
    void SetTempFallbackDictionary(const CustomizationFallbacks& fallbacks);  // an empty list changes nothing
    CustomizationFallbacks GetTempFallbackDictionary() const;

    // ==== Queries

    const std::vector<int>& GetEquippedItems() const { return equippedItems_; }  // in the order of putting on
    const std::vector<std::string>& GetWritingInstances() const { return writeInstances_; }
    EquippableStateReason IsEquippable(const CustomizationItemData* customizationItem) const;
    EquippableStateReason IsEquippable(int customizationItemId) const;
    bool IsEquippable(const CustomizationItemData* customizationItem, bool inTheory) const;
    bool IsEquippable(int customizationItemId, bool inTheory) const;
    bool IsEquipped(const CustomizationItemData* customizationItem) const;
    bool IsEquipped(int customizationItemId, bool countLoadingItemsToo) const;
    bool IsEquipped(std::string_view customizationItemModelName) const;
    bool IsTypeEquipped(int customizationItemTypeId) const;
    bool IsTypeEquipped(std::string_view customizationItemTypeName) const;
    bool IsAnyOfficialKitEquipped() const { return !GetOfficialKitEquippedItems().empty(); }
    std::vector<int> GetOfficialKitEquippedItems() const;
    bool CantEquipBecauseOfOfficialKit(const CustomizationItemData* customizationItem) const;
    bool CantEquipBecauseOfOfficialKit(int customizationItemId) const;
    bool AreEquippedItemsLoaded() const { return shouldHaveEquippedItems_.empty(); }
    engine::Vector3 GetHead3DPosition() const;
    CustomizationItems WornItems() const;
    std::string Outfit() const;  // their tags, for logs and scripts

    FigureDresser& Dresser() const { return *dresser_; }
    std::vector<WeatherAffectedMaterialData>& GetWeatherAffectedMaterials();

    // ==== For developers: endless changes of clothes

    void ToggleStressTest();
    void StopStressTest();
    void StartBadgeTest();

private:
    static constexpr int kNoKit = -1;

    bool IsReady() const { return initialized_ && myManager_; }
    const CustomizationItemData* ItemOf(int id) const;
    void AddModels(const std::vector<int>& ids);
    bool FitsClientVersion(const CustomizationItemData& item) const;
    bool IsTypeEquipped(const CustomizationItemType* type) const;
    const CustomizationItemData* ReplacementFor(const CustomizationItemData& item) const;
    const CustomizationItemData* WhatToPutOn(const CustomizationItemData* wanted);

    void InitializeSession();
    void FinalizeSession(bool equipFallbacksIfNeeded, bool updateBlits, bool updateBlitsImmediately,
                         bool changedWriteInstancesBefore);
    bool EquipInternal(const CustomizationItemData* wanted, std::vector<int> recursionIds, bool isInternalLoop,
                       int officialKitRecursionHash);
    void PutOn(const CustomizationItemData& item, std::vector<int> recursionIds, bool isInternalLoop,
               int officialKitRecursionHash);
    void MakeRoomFor(const CustomizationItemData& item, bool isInternalLoop);
    void EquipRestOfKit(const CustomizationItemData& item, const std::vector<int>& recursionIds);
    bool UnequipInternal(const CustomizationItemData* item, int officialKitHashRecursion);
    int ChangeOutfit(const std::vector<int>& ids, bool changedWriteInstances);
    void OnLanguageChanged();
    bool CheckTypesFallbacks();
    void EvaluateTempFallbacksForOfficialKits();

    engine::Routine StressTest();
    engine::Routine BadgeTest();

    std::unique_ptr<FigureDresser> dresser_;
    engine::Ref<CharacterCustomizationManager> myManager_;
    bool initialized_ = false;
    bool neverEquippedAnything_ = true;
    int clientVersion_ = 0;
    std::vector<int> equippedItems_;
    std::vector<int> lastEquippedItems_;        // when the session began
    std::vector<int> shouldHaveEquippedItems_;  // waiting for their models
    std::vector<std::string> writeInstances_;
    std::optional<SavedState> tmpSavedState_;
    engine::OrderedMap<int, int> tempFallbacks_;  // item ids by type id
    std::vector<engine::Ref<CharacterCustomVariant>> characterCustomVariants_;
    engine::RoutineHandle stressTest_;
};
