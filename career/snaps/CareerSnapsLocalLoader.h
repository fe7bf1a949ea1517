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

    static Picture GetSprite(const std::string& infoImageId);               // or nullptr
    static bool IsPackageAvailableLocally(const std::string& packageName);  // all of its pictures are
    static bool AreAllLocalSnapsAvailable();
    static void EnsureRegistered();                                             // adds them all to the image cache
    static void RegisterSprite(const std::string& id, const Picture& picture);  // replaces a picture with that id

private:
    static void EnsureInitialized();

    static inline engine::PerRun<std::map<std::string, Picture>> CacheByInfoImageId;
    static inline engine::PerRun<std::set<std::string>> LocalPackages;
    static inline engine::PerRun<bool> initialized;
};
