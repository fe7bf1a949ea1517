#pragma once
// The work on the figure of one CharacterCustomizationHandler: it finds the objects that items name, switches them on
// and off, and has their materials changed and painted.
#include <map>
#include <string>
#include <vector>

#include "customization/figure/CharacterCustomizationModelInGame.h"
#include "customization/figure/FigureMaterials.h"
#include "customization/figure/painting/FigurePainter.h"

class AttachableMesh;

class FigureDresser {
public:
    using Model = CharacterCustomizationModelSO;
    using InGame = CharacterCustomizationModelInGame;

    explicit FigureDresser(CharacterCustomizationHandler& handler) : handler_(handler) {}

    FigureMaterials& Materials() { return materials_; }
    FigurePainter& Painter() { return painter_; }

    // ==== The looks that it knows

    void Reset();  // takes everything off, and clears the list
    void GenerateCharacterCustomizationModelInGame(const CustomizationItemData& cid);  // unless it is known
    void UpdateCharacterCustomizationModelInGame(const CustomizationItemData& cid);    // finds what was missing
    void ForgetModel(const Model* model);
    bool HasModel(const Model* model) const { return records_.contains(model); }

    void AddMeshesToAttach(const std::vector<engine::Ref<AttachableMesh>>& meshes);
    void AttachNewMeshes();
    void RefreshJointParentSetter() const;

    // ==== Wearing. Both return false for a look that it doesn't know.

    bool EquipModel(const Model* modelSO);
    bool UnequipModel(const Model* modelSO);
    static void ForceCleanupItem(const InGame& modelInGame);  // hides its object and the alternatives
    void ForceCleanupAllItems() const;

    // ==== Rules over all worn items

    void CheckNeededAndExcludedGOs();
    void CheckAlternativeGOToUse();
    static bool AlternativeObjectConditionVerified(bool isOr, const InGame::Objects& conditions);
    void CheckRuntimeMaterialSharingObjects() const;

private:
    struct Record : InGame {
        const Model* model = nullptr;
        int itemId = 0;
        bool isWorn = false;
        bool lacksObjects = false;
        Objects activatedTemporaryObjects;
    };

    std::vector<const Record*> Worn() const;
    bool IsForFigure(CharacterFilterFlag filter) const;
    int ChooseSet(const std::vector<Model::GOAlternatives>& sets) const;  // -1: none is for this figure
    void Apply(engine::Renderer* renderer, const std::string& objectName,
               const std::vector<Model::Appearance>& appearances, const Model* requestor);

    CharacterCustomizationHandler& handler_;
    FigureMaterials materials_;
    FigurePainter painter_{handler_};
    std::map<const Model*, Record> records_;  // sorted by address, so nothing visible may depend on their order
    InGame::Objects excludedObjects_;         // objects that worn items have hidden
    std::vector<engine::Ref<AttachableMesh>> meshesToAttach_;
};
