#pragma once
// Assets of one type by their names, which content lists in the field `resources`:
//     class CardDatabase : public Database<engine::Ref<Card>> {};
#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/SceneObject.h"

class IDatabase : public engine::Component {
public:
    virtual void CopyValuesFromInspector() = 0;  // registers the resources by name
    virtual void CheckAllResources() const = 0;  // throws if one has been destroyed
    void Load(const std::vector<std::string>& /*searchInFolders*/) const {
        engine::Log::Warning("You must be in EDITOR MODE in order to load Resources in Databases");
    }
    template <class Asset>
    bool HandlesTypeOf() const;
};

// `Asset` points to a picture, an object or a component.
template <class Asset>
class Database : public IDatabase {
public:
    std::vector<Asset> resources;

    void CopyValuesFromInspector() override {
        for (size_t i = 0; i < resources.size(); ++i) {
            if (!resources[i])
                engine::Log::Warning(
                    engine::Str("[Database] '", Owner().Name(), "' resource at index ", i, " is null; skipping."));
            DynamicAdd(resources[i]);
        }
    }

    // False for a null asset, or if the name is taken.
    bool DynamicAdd(const Asset& asset) {
        if (!asset || byName_.contains(NameOf(*asset))) return false;
        byName_.Set(NameOf(*asset), asset);
        return true;
    }

    Asset GetResource(std::string_view name) const {
        if (const Asset* asset = byName_.Find(name)) return *asset;
        engine::Log::Error(engine::Str("Database resource not found ---> ", name));
        return {};
    }

    const std::vector<Asset>& GetAllResourcesOfType() const {
        CheckAllResources();
        return resources;
    }

    void CheckAllResources() const override {
        if (std::ranges::any_of(byName_, [](const auto& entry) { return !entry.second; }))
            throw std::runtime_error("NullReference found in " + Owner().Name());
    }

private:
    static const std::string& NameOf(const auto& asset) {
        if constexpr (requires { asset.Owner(); })
            return asset.Owner().Name();
        else
            return asset.Name();
    }

    engine::OrderedMap<std::string, Asset> byName_;
};

template <class Asset>
bool IDatabase::HandlesTypeOf() const {
    return dynamic_cast<const Database<Asset>*>(this);
}
