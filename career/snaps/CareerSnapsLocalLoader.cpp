#include "career/snaps/CareerSnapsLocalLoader.h"

#include <algorithm>

#include "app/packages/DynamicImageCacher.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"

using Snaps = CareerSnapsLocalLoader;

static std::string PathOfSnap(const std::string& package, const std::string& spriteName) {
    return engine::Str(Snaps::ResourcesPathPrefix, package, spriteName == "career_animated_target" ? "_career_" : "_",
                       spriteName);
}

// Does nothing until the configuration has been read.
void Snaps::EnsureInitialized() {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (*initialized || !configuration || configuration->careerSnapsPackages.empty()) return;
    *initialized = true;

    std::set<std::string> incomplete;
    for (const auto& [spriteName, package] : configuration->careerSnapsPackages) {
        if (incomplete.contains(package)) continue;
        if (const std::string path = PathOfSnap(package, spriteName); engine::Sprite::Exists(path)) {
            (*CacheByInfoImageId)[spriteName] = engine::Sprite::Find(path);
            LocalPackages->insert(package);
        } else {
            incomplete.insert(package);
            LocalPackages->erase(package);
        }
    }
}

Snaps::Picture Snaps::GetSprite(const std::string& infoImageId) {
    EnsureInitialized();
    const auto found = CacheByInfoImageId->find(infoImageId);
    return found == CacheByInfoImageId->end() ? nullptr : found->second;
}

bool Snaps::IsPackageAvailableLocally(const std::string& packageName) {
    EnsureInitialized();
    return !packageName.empty() && LocalPackages->contains(packageName);
}

bool Snaps::AreAllLocalSnapsAvailable() {
    EnsureInitialized();
    return *initialized &&
           std::ranges::all_of(ConfigurationManager::Instance()->careerSnapsPackages,
                               [](const auto& snap) { return CacheByInfoImageId->contains(snap.first); });
}

void Snaps::EnsureRegistered() {
    EnsureInitialized();
    for (const auto& [id, picture] : *CacheByInfoImageId) RegisterSprite(id, picture);
}

void Snaps::RegisterSprite(const std::string& id, const Picture& picture) {
    DynamicImageCacher* cacher = DynamicImageCacher::Get();
    if (!cacher) return;
    const auto entry = std::ranges::find(cacher->allSprites, id, &DynamicImageCacher::SpriteIdentifier::id);
    if (entry == cacher->allSprites.end())
        cacher->allSprites.push_back({id, picture});
    else
        entry->sprite = picture;
}
