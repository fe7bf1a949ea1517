#pragma once
// A cache of players' pictures from the network. When a category is full, the least recently used picture is dropped.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

class SpriteCacheManager : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;
    using OnReceived = std::function<void(const Picture& picture, const std::string& spriteId)>;
    using OnFailed = std::function<void(const std::string& spriteId)>;

    enum class Category { Permanent, Temporary };
    static constexpr Category PERMANENT_CATEGORY = Category::Permanent;
    static constexpr Category TEMPORARY_CATEGORY = Category::Temporary;

    static SpriteCacheManager* Instance();

    // `spriteId` is the picture's URL. A cached picture is returned, after `onReceived` has been called with it.
    // Otherwise one of the two callbacks is called, usually later, unless the category is cleared before.
    Picture GetSpriteFromCache(const std::string& spriteId, Category category, int textureSize, OnReceived onReceived,
                               OnFailed onFailed);
    bool SpriteIsCached(const std::string& spriteId, Category category) const;
    void ClearCache(Category category);
    int GetCacheSize(Category category) const { return caches_[static_cast<int>(category)].size; }
    // How many pictures it keeps; below 1: all. A smaller size removes none, but each new one then replaces an old one.
    void SetCacheSize(Category category, int newSize) { caches_[static_cast<int>(category)].size = newSize; }

    void ApplicationOnLowMemory();  // empties the cache, at most every 5 seconds

    void OnCreate() override;

private:
    struct RequestData {
        OnReceived onReceived;
        OnFailed onFailed;
    };
    struct Cache {
        int size = -1;
        engine::OrderedMap<std::string, Picture> sprites;  // the most recently used one comes last
        engine::OrderedMap<std::string, std::vector<RequestData>> requests;

        void Keep(const std::string& spriteId, const Picture& picture);
        std::vector<RequestData> TakeRequests(const std::string& spriteId);
    };

    void OnSuccess(Category category, const std::shared_ptr<engine::Texture>& texture, const std::string& requestedUrl);
    void OnFailure(Category category, const std::string& requestedUrl);

    Cache caches_[2];
    double lastLowMemoryHandling_ = 0;  // real time
};
