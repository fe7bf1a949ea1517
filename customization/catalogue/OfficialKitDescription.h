#pragma once
#include <string>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
}

// A club's kit, offered as a whole.
struct OfficialKitDescription {
    int id = 0;
    std::string name;
    std::string packageName;  // the content package of its banner
    std::string purchaseId;
    std::vector<std::string> localizedTextsIds;
    std::vector<int> itemIds;  // its pieces
    bool canBeNew = false;
    int minClientVersion = -1;  // negative: no bound
    int maxClientVersion = -1;  // the first version that no longer shows it
    engine::Ref<engine::SceneObject> bannerTemplate, bannerInstance;

    int hash() const;  // hash of the name, by which the catalogue finds the kit's items; 0 without a name
    std::string ToString() const;

    // Moves the kit's only banner to `parent`, and returns it. nullptr while its package is loading: call it again
    // later.
    engine::SceneObject* GetBannerInstance(engine::SceneObject* parent);
    void FreeBannerInstance(bool alsoTemplate);
};

// In which order a country's shop lists the kits. "default" is every other country.
struct OfficialKitOrder {
    std::string countryCode;
    std::vector<std::string> officialKitsNames;
};
