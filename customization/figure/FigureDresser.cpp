#include "customization/figure/FigureDresser.h"

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/joints/JointParentSetter.h"
#include "customization/Lists.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"

static void SwitchPiece(engine::SceneObject* object, bool on) {
    if (object) object->SetActive(on);
}

// --- The looks that it knows

void FigureDresser::Reset() {
    for (const auto& [model, record] : records_)
        if (record.isWorn) UnequipModel(model);
    records_.clear();
    excludedObjects_.clear();
    painter_.Reset();
}

void FigureDresser::GenerateCharacterCustomizationModelInGame(const CustomizationItemData& cid) {
    if (!records_.try_emplace(cid.model).second) return;
    UpdateCharacterCustomizationModelInGame(cid);
}

void FigureDresser::UpdateCharacterCustomizationModelInGame(const CustomizationItemData& cid) {
    if (!HasModel(cid.model)) return;
    const Model& model = *cid.model;
    Record& record = records_[&model];
    record.model = &model;
    record.itemId = cid.id;
    record.lacksObjects = false;
    auto find = [&](const std::string& name) {
        engine::SceneObject* object = name.empty() ? nullptr : handler_.Owner().FindBelow(name);
        record.lacksObjects |= !object && !name.empty();
        return object;
    };
    auto findAll = [&](const std::vector<std::string>& names) {
        InGame::Objects objects;
        for (const std::string& name : names) objects.emplace_back(find(name));
        return objects;
    };

    InGame found;
    found.GO = find(model.GOName);
    for (const Model::GameObjectsRelation& relation : model.alternativeGOs) {
        using Relation = Model::GameObjectsRelation::ConditionRelation;
        const bool isSingle = relation.conditionRelation == Relation::Single;
        found.alternativeGO.push_back(
            {relation.conditionRelation != Relation::And,
             findAll(isSingle ? std::vector{relation.conditionName} : relation.conditionNames), find(relation.GOName)});
    }
    for (const auto& related : model.RelatedModelSpecsList) found.relatedGOs.emplace_back(find(related.RelatedGOName));
    for (const auto& set : model.neededObjects) found.neededGOs.push_back(findAll(set.GONames));
    for (const auto& set : model.excludedObjects) found.excludedGOs.push_back(findAll(set.GONames));
    if (cid.extra1) found.temporaryGOs = findAll(cid.extra1->temporaryObjects);
    found.runtimeMaterialSharingGOs = findAll(model.runtimeMaterialSharingGOs);
    static_cast<InGame&>(record) = std::move(found);
}

void FigureDresser::ForgetModel(const Model* model) {
    if (!HasModel(model)) return;
    if (records_[model].isWorn) UnequipModel(model);
    painter_.ForgetRulesOf(*model);
    records_.erase(model);
}

// --- Meshes that packages bring

void FigureDresser::AddMeshesToAttach(const std::vector<engine::Ref<AttachableMesh>>& meshes) {
    meshesToAttach_.insert(meshesToAttach_.end(), meshes.begin(), meshes.end());
}

void FigureDresser::AttachNewMeshes() {
    if (meshesToAttach_.empty() || !handler_.jointParentSetter) return;
    handler_.jointParentSetter->InstantiateAndAttachChildren(std::exchange(meshesToAttach_, {}));
    const auto* catalogue = CharacterCustomizationManager::Get();
    for (const auto& [model, record] : records_)
        if (record.lacksObjects)
            UpdateCharacterCustomizationModelInGame(*catalogue->GetCustomizationItem(record.itemId));
}

void FigureDresser::RefreshJointParentSetter() const {
    if (!handler_.jointParentSetter) return;
    const bool isWoman = Overlap(handler_.ThisCharacter, CharacterFilterFlag::Female);
    handler_.jointParentSetter->AutoConfigure(isWoman ? "Female" : "Male");
}

// --- Wearing

bool FigureDresser::IsForFigure(CharacterFilterFlag filter) const {
    return filter == CharacterFilterFlag::None || Overlap(filter, handler_.ThisCharacter);
}

void FigureDresser::Apply(engine::Renderer* renderer, const std::string& objectName,
                          const std::vector<Model::Appearance>& appearances, const Model* requestor) {
    const std::vector<int> changed =
        materials_.ApplyAppearances(renderer, appearances, requestor, handler_.ThisCharacter);
    painter_.CheckBlitClashesWithModifiedMaterials(objectName, &changed);
}

bool FigureDresser::EquipModel(const Model* modelSO) {
    if (!HasModel(modelSO)) return false;
    Record& record = records_[modelSO];
    record.isWorn = true;
    SwitchPiece(record.GO, true);
    Apply(record.GetGORenderer(), modelSO->GOName, modelSO->AppearancesList, modelSO);
    painter_.EnableRulesOf(*modelSO);
    for (int i = 0; i < std::ssize(record.relatedGOs); ++i)
        if (const auto& related = modelSO->RelatedModelSpecsList[i]; IsForFigure(related.applyOnCharacters))
            Apply(record.GetRelatedGORenderer(i), related.RelatedGOName, related.AppearancesList, modelSO);
    for (engine::SceneObject* object : record.temporaryGOs) {
        if (!object || object->IsActiveSelf()) continue;
        object->SetActive(true);
        record.activatedTemporaryObjects.emplace_back(object);
    }
    return true;
}

bool FigureDresser::UnequipModel(const Model* modelSO) {
    if (!HasModel(modelSO)) return false;
    Record& record = records_[modelSO];
    record.isWorn = false;
    auto unapply = [&](engine::Renderer* renderer, const std::vector<Model::Appearance>& appearances) {
        FigureMaterials::UnapplyAppearances(renderer, appearances, handler_.ThisCharacter);
    };
    painter_.DisableRulesOf(*modelSO);
    unapply(record.GetGORenderer(), modelSO->AppearancesList);
    for (int i = 0; i < std::ssize(record.alternativeGO); ++i)
        unapply(record.GetAlternativeGORenderer(i), modelSO->AppearancesList);
    for (int i = 0; i < std::ssize(record.relatedGOs); ++i)
        if (const auto& related = modelSO->RelatedModelSpecsList[i]; IsForFigure(related.applyOnCharacters))
            unapply(record.GetRelatedGORenderer(i), related.AppearancesList);
    ForceCleanupItem(record);
    materials_.RemoveRequestor(modelSO);
    for (engine::SceneObject* object : std::exchange(record.activatedTemporaryObjects, {})) SwitchPiece(object, false);
    return true;
}

void FigureDresser::ForceCleanupItem(const InGame& modelInGame) {
    SwitchPiece(modelInGame.GO, false);
    for (const InGame::GameObjectsRelation& alternative : modelInGame.alternativeGO) SwitchPiece(alternative.GO, false);
}

void FigureDresser::ForceCleanupAllItems() const {
    for (const auto& [model, record] : records_) ForceCleanupItem(record);
}

// --- Rules over all worn items

std::vector<const FigureDresser::Record*> FigureDresser::Worn() const {
    std::vector<const Record*> worn;
    for (const CustomizationItemData* item : handler_.WornItems())
        if (HasModel(item->model)) worn.push_back(&records_.at(item->model));
    return worn;
}

// The first set for this figure is the default; its own items and types aren't counted. A later set replaces it if any
// of its items or types are worn. Of several, the one with the most of them worn wins.
int FigureDresser::ChooseSet(const std::vector<Model::GOAlternatives>& sets) const {
    int chosen = -1, bestScore = 0;
    for (int i = 0; i < std::ssize(sets); ++i) {
        if (!IsForFigure(sets[i].availableForCharacters)) continue;
        int score = 0;
        if (chosen >= 0) {
            for (const std::string& tag : sets[i].equippedItems) score += handler_.IsEquipped(tag);
            for (const std::string& tag : sets[i].equippedTypes) score += handler_.IsTypeEquipped(tag);
        }
        if (chosen >= 0 && score <= bestScore) continue;
        chosen = i;
        bestScore = score;
    }
    return chosen;
}

void FigureDresser::CheckNeededAndExcludedGOs() {
    const std::vector<const Record*> worn = Worn();
    for (const Record* record : worn)
        if (IsAmong(excludedObjects_, record->GO)) SwitchPiece(record->GO, true);

    excludedObjects_.clear();
    for (const Record* record : worn)
        if (const int chosen = ChooseSet(record->model->excludedObjects); chosen >= 0)
            for (const InGame::Object& object : record->excludedGOs[chosen]) {
                excludedObjects_.push_back(object);
                SwitchPiece(object, false);
            }

    InGame::Objects needed;
    for (const Record* record : worn) {
        const int chosen = ChooseSet(record->model->neededObjects);
        if (chosen >= 0)
            needed.insert(needed.end(), record->neededGOs[chosen].begin(), record->neededGOs[chosen].end());
        for (const InGame::Objects& set : record->neededGOs)
            for (const InGame::Object& object : set) SwitchPiece(object, IsAmong(needed, object));
    }
    for (const InGame::Object& object : needed)
        if (object) painter_.CheckBlitClashesWithModifiedMaterials(object->Name(), nullptr);
}

bool FigureDresser::AlternativeObjectConditionVerified(bool isOr, const InGame::Objects& conditions) {
    auto isOn = [](const InGame::Object& object) { return object && object->IsActiveSelf(); };
    return isOr ? std::ranges::any_of(conditions, isOn) : std::ranges::all_of(conditions, isOn);
}

void FigureDresser::CheckAlternativeGOToUse() {
    for (const Record* record : Worn()) {
        InGame::Objects shown;
        for (int i = 0; i < std::ssize(record->alternativeGO); ++i) {
            const auto& [isOr, conditions, object] = record->alternativeGO[i];
            if (!object) continue;
            if (AlternativeObjectConditionVerified(isOr, conditions)) {
                shown.push_back(object);
                Apply(record->GetAlternativeGORenderer(i), object->Name(), record->model->AppearancesList,
                      record->model);
            }
            object->SetActive(IsAmong(shown, object));
        }
    }
}

void FigureDresser::CheckRuntimeMaterialSharingObjects() const {
    for (const Record* record : Worn()) {
        const engine::Renderer* source = record->GetGORenderer();
        for (int i = 0; source && i < std::ssize(record->runtimeMaterialSharingGOs); ++i) {
            engine::Renderer* target = record->GetRuntimeMaterialSharingGORenderer(i);
            if (!target || !record->runtimeMaterialSharingGOs[i]->IsActiveSelf()) continue;
            for (int slot = 0; slot < target->MaterialCount(); ++slot)
                if (auto material = source->SharedMaterial(slot)) target->SetSharedMaterial(material->Copy(), slot);
        }
    }
}
