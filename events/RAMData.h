#pragma once
// Records of the events' content packages that are in memory, and the screens that use them.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"

class ISpecialEventStateListener;
struct SpecialEventCupSO;
struct SpecialEventDataSO;

struct RAMData {
    std::string packageName;
    std::vector<ISpecialEventStateListener*> listeners;  // in the order in which they came

    bool HasListener(const ISpecialEventStateListener* listener) const;
    void AddListener(ISpecialEventStateListener* listener);  // ignores nullptr and listeners that it already has
    std::string ToString() const;
};

struct SpecialEventRAMData : RAMData {
    int eventId = 0;
    std::shared_ptr<SpecialEventDataSO> scriptableObject;  // none while it is loading
};

struct CupRAMData : RAMData {
    std::shared_ptr<SpecialEventCupSO> scriptableObject;  // likewise
};

// The items of one package.
template <class K, class V>
struct RAMDataHolder {
    bool isLoaded = false;
    engine::OrderedMap<K, V> ramDataValues;

    std::string ToString() const {
        std::string entries;
        for (const auto& [key, value] : ramDataValues)
            entries += engine::Str(entries.empty() ? "" : "; ", key, ": ", value.ToString());
        return engine::Str(isLoaded ? "(loaded) " : "", "[", entries, "]");
    }
};
