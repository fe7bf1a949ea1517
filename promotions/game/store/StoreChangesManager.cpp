#include "promotions/game/store/StoreChangesManager.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/World.h"

namespace Brum_StoreChanges {

void StoreChangesManager::ReplacementsData::Clone(const ReplacementsData* source) {
    if (!source) return;
    productsByReplacedIds_ = CloneOrCreateNew(&source->Products());
    causesByReplacedIds_ = CloneOrCreateNew(&source->Causes());
}

StoreChangesManager* StoreChangesManager::Instance() {
    return *engine::instanceOf<StoreChangesManager>;
}

void StoreChangesManager::OnCreate() {
    *engine::instanceOf<StoreChangesManager> = this;
    engine::World::Keep(Owner());
}

void StoreChangesManager::RefreshReplacements() {
    replacements_.Clear();
    if (std::optional<ReplacementsData> fresh = GetReplacementsData()) replacements_.Clone(&*fresh);
    listeners_.Tell(&StoreChangesListener::OnStoreChangesRefresh);
}

bool StoreChangesManager::ExistsReplacementForProduct(const std::string& productId) const {
    return replacements_.Products().contains(productId);
}

std::string StoreChangesManager::GetReplacementForProduct(const std::string& productId) const {
    std::string replacement = GetValue(productId, replacements_.Products());
    return replacement.empty() ? productId : replacement;
}

std::string StoreChangesManager::GetReplacementCause(const std::string& productId) const {
    return GetValue(productId, replacements_.Causes());
}

std::string StoreChangesManager::GetValue(const std::string& key, const Table& dictionary) {
    const std::string* value = key.empty() ? nullptr : dictionary.Find(key);
    return value ? *value : "";
}

}  // namespace Brum_StoreChanges
