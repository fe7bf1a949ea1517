#pragma once
// The stadiums' pictures that come with the game, by id: "Flag_beach" of content/pictures/StadiumTextures.
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/PerRun.h"

namespace engine {
class Texture;
}

class StadiumTexturesLocalLoader {
public:
    static constexpr const char* ResourcesPath = "StadiumTextures";

    static std::shared_ptr<engine::Texture> GetTexture(std::string_view textureId);  // or nullptr
    static void EnsureRegistered();  // gives them to the image cache and to all configurations
    static void EnsureInitialized();
    static void RegisterTexture(const std::shared_ptr<engine::Texture>& texture);  // by its name, without the folder
    static void RegisterWithDynamicImageCacher();

private:
    static inline engine::PerRun<std::map<std::string, std::shared_ptr<engine::Texture>, std::less<>>> CacheById;
    static inline engine::PerRun<bool> initialized;
};
