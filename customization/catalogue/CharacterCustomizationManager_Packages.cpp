// Adds the models of content packages to the catalogue, and removes them.
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/figure/joints/AttachableMesh.h"
#include "customization/Lists.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"

// --- Adding

void CharacterCustomizationManager::AddCharacterCustomizationModel(CharacterCustomizationModelSO* model) {
    if (model) newModels_.emplace_back(model);
}

void CharacterCustomizationManager::AddCharacterCustomizationExtra1(CharacterCustomizationModelExtra1SO* extra) {
    if (extra) newExtra1_.emplace_back(extra);
}

void CharacterCustomizationManager::AddBallCustomizationModel(BallCustomizationModelSO* ball) {
    if (ball) newBalls_.emplace_back(ball);
}

void CharacterCustomizationManager::AddAttachableMeshes(const AttachableMeshesListSO& attachableMeshesList) {
    std::vector<engine::Ref<AttachableMesh>> added;
    for (const auto& [name, mesh] : attachableMeshesList.AttachableMeshesList)
        if (!allAttachableMeshes_.contains(name)) added.push_back(allAttachableMeshes_.Set(name, mesh));
    for (CharacterCustomizationHandler* handler : Handlers()) handler->AddMeshesToAttach(added);
}

void CharacterCustomizationManager::InitLoadedItems() {
    Index(newModels_, allModelsByTag_);
    for (const auto& model : std::exchange(newModels_, {})) AllCharacterCustomizationModels.push_back(model);
    Index(newExtra1_, allExtra1ByTag_);
    for (const auto& extra : std::exchange(newExtra1_, {})) AllCharacterCustomizationExtra1.push_back(extra);
    Index(std::exchange(newBalls_, {}), allBallsByTag_);  // unlike the others, this index isn't cleared by a new build

    const std::vector<int> arrived = AssignModels();
    for (CharacterCustomizationHandler* handler : Handlers()) handler->ConfigureNewItems(arrived);
}

void CharacterCustomizationManager::SetCharacterCustomizationModelIsInCache(std::string_view packageName) {
    for (const CustomizationItemData* item : ValueAt(allCustomizationItemsByPackage_, packageName))
        allCustomizationItems_[item->id]->modelInCache = true;
}

// --- Removing

void CharacterCustomizationManager::ClearUnloadedItems(const std::string& unloadedBundleName) {
    for (CharacterCustomizationHandler* handler : Handlers()) handler->UnloadItems(unloadedBundleName);

    for (const auto& [id, item] : allCustomizationItems_) {
        if (!item->model.WasSet() || item->package != unloadedBundleName) continue;
        std::erase(AllCharacterCustomizationModels, item->model);
        std::erase(AllCharacterCustomizationExtra1, item->extra1);
        allModelsByTag_.erase(engine::Lower(item->tag));
        allExtra1ByTag_.erase(engine::Lower(item->tag));
        item->model = nullptr;
        item->extra1 = nullptr;
    }

    BallsManager* balls = BallsManager::Get();
    if (!balls || unloadedBundleName.empty()) return;
    for (int id : balls->GetBallIds())
        if (auto ball = balls->GetBallJsonData(id); ball && ball->package == unloadedBundleName)
            allBallsByTag_.erase(engine::Lower(ball->Tag));
}

// --- Requests

void CharacterCustomizationManager::RequestLoadPackage(int customizationItemId) const {
    RequestLoadPackages(std::vector{customizationItemId});
}

void CharacterCustomizationManager::RequestLoadPackages(const std::vector<int>& customizationItemIds) const {
    RequestLoadPackages(GetCustomizationItemsAssetBundlePacks(customizationItemIds));
}

void CharacterCustomizationManager::RequestLoadPackages(const std::vector<std::string>& packageNames) const {
    auto* downloads = CustomizationDownloadsManager::Get();
    if (downloads && !packageNames.empty()) downloads->SetRequestsLoadInRam(packageNames, true);
}

std::vector<std::string> CharacterCustomizationManager::GetCustomizationItemsAssetBundlePacks() const {
    return KeysOf(allCustomizationItemsByPackage_);
}

std::vector<std::string> CharacterCustomizationManager::GetCustomizationItemsAssetBundlePacks(
    const std::vector<int>& ids) const {
    std::vector<std::string> packages;
    for (int id : ids)
        if (const CustomizationItemData* item = GetCustomizationItem(id); item && NamesPackage(item->package))
            AppendOnce(packages, item->package);
    return packages;
}

bool CharacterCustomizationManager::IsExternalCustomizationItemReady(int id) const {
    const CustomizationItemData* item = GetCustomizationItem(id);
    return item && item->model;
}
