#pragma once
// The pictures of the stages' cards that come with the game: content/pictures/CareerSnaps/PACKAGE_SPRITE, for each row
// of the table careerSnapsPackages.
#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/scene/PerRun.h"

namespace engine {
class Sprite;
}

class CareerSnapsLocalLoader {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    static constexpr const char* ResourcesPathPrefix = "CareerSnaps/";

    static Picture GetSprite(const std::string& infoImageId);               // or none
    static bool IsPackageAvailableLocally(const std::string& packageName);  // all of its pictures are
    static bool AreAllLocalSnapsAvailable();
    static void EnsureRegistered();                                             // the image cache gets them all
    static void RegisterSprite(const std::string& id, const Picture& picture);  // in place of one of that id

private:
    static void EnsureInitialized();

    static inline engine::PerRun<std::map<std::string, Picture>> CacheByInfoImageId;
    static inline engine::PerRun<std::set<std::string>> LocalPackages;
    static inline engine::PerRun<bool> initialized;
};
