#pragma once
// The session's key/value map: the group that the server has assigned to the player for each key.
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"
#include "engine/base/OrderedMap.h"

namespace vazizo {
struct kv_map;
}

class KVMapHolderManager : public Manager<KVMapHolderManager> {
public:
    void RegisterKeyValues(const std::vector<vazizo::kv_map>& user_kv_map);  // replaces the whole map
    std::string GetValueForKey(std::string_view key) const;                  // "default" for an unknown key

private:
    engine::OrderedMap<std::string, std::string> keyValues_;
};
