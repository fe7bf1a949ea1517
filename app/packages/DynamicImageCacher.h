#pragma once
// Pictures that were added while the game runs, by id.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

class DynamicImageCacher : public Manager<DynamicImageCacher> {
public:
    struct SpriteIdentifier {
        std::string id;
        std::shared_ptr<const engine::Sprite> sprite;
    };

    struct TextureIdentifier {
        std::string id;
        std::shared_ptr<engine::Texture> texture;
    };

    class IListener {
    public:
        virtual void OnSpriteLoaded(const SpriteIdentifier& /*entry*/) {}
        virtual void OnSpriteLoadingFailed(const std::string& /*id*/) {}
        virtual void OnTextureLoaded(const TextureIdentifier& /*entry*/) {}
        virtual void OnTextureLoadingFailed(const std::string& /*id*/) {}

    protected:
        ~IListener() = default;
    };
    using SpriteCallback = std::function<void(bool found, std::shared_ptr<const engine::Sprite>)>;
    using TextureCallback = std::function<void(bool found, std::shared_ptr<engine::Texture>)>;

    std::vector<SpriteIdentifier> allSprites;
    std::vector<TextureIdentifier> allTextures;

    std::shared_ptr<const engine::Sprite> GetLoadedSprite(std::string_view id) const;  // the first one, or nullptr
    std::shared_ptr<engine::Texture> GetLoadedTexture(std::string_view id) const;
    void UnloadIfPresent(std::string_view id);  // the first sprite of that id

    // These answer at once, so there is never a request to stop.
    void LoadSpriteWithID(IListener& listener, const std::string& id) const;
    void LoadSpriteWithID(const std::string& id, const SpriteCallback& callback) const;
    void LoadTextureWithID(IListener& listener, const std::string& id) const;
    void LoadTextureWithID(const std::string& id, const TextureCallback& callback);  // or the stadium's built-in one
    void StopAllRequests(IListener& /*listener*/) {}
    void StopRequest(IListener& /*listener*/, const std::string& /*id*/) {}
};
