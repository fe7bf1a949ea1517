#include "config/KVMapHolderManager.h"

#include "protocol/kv_map.h"

DESCRIBE(KVMapHolderManager) {}

void KVMapHolderManager::RegisterKeyValues(const std::vector<vazizo::kv_map>& user_kv_map) {
    keyValues_.clear();
    for (const vazizo::kv_map& entry : user_kv_map)
        keyValues_.Set(entry.kv_id.value_or(""), entry.kv_group.value_or(""));
}

std::string KVMapHolderManager::GetValueForKey(std::string_view key) const {
    const std::string* group = keyValues_.Find(key);
    return group ? *group : "default";
}
