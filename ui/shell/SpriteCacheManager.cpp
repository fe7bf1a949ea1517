#include "ui/shell/SpriteCacheManager.h"

#include "app/resources/MemoryInfo.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"

using namespace engine;

DESCRIBE(SpriteCacheManager) {
    METHODS(ApplicationOnLowMemory);
}

SpriteCacheManager* SpriteCacheManager::Instance() {
    return *instanceOf<SpriteCacheManager>;
}

void SpriteCacheManager::OnCreate() {
    *instanceOf<SpriteCacheManager> = this;
    bool isSmall = MemoryInfo::GetDeviceRamCategory() == MemoryInfo::RamCategory::Small;
    SetCacheSize(PERMANENT_CATEGORY, isSmall ? 25 : -1);
    SetCacheSize(TEMPORARY_CATEGORY, isSmall ? 10 : 60);
    lastLowMemoryHandling_ = Time::SinceStartup();
}

// ---- The cache

void SpriteCacheManager::Cache::Keep(const std::string& spriteId, const Picture& picture) {
    if (sprites.contains(spriteId)) return;
    if (size > 0 && static_cast<int>(sprites.size()) >= size) sprites.erase(std::string(sprites.At(0).first));
    sprites.Set(spriteId, picture);
}

bool SpriteCacheManager::SpriteIsCached(const std::string& spriteId, Category category) const {
    return caches_[static_cast<int>(category)].sprites.contains(spriteId);
}

void SpriteCacheManager::ClearCache(Category category) {
    Cache& cache = caches_[static_cast<int>(category)];
    cache.sprites.clear();
    cache.requests.clear();
}

void SpriteCacheManager::ApplicationOnLowMemory() {
    double now = Time::SinceStartup();
    if (now - lastLowMemoryHandling_ < 5) return;
    lastLowMemoryHandling_ = now;
    ClearCache(PERMANENT_CATEGORY);
    ClearCache(TEMPORARY_CATEGORY);
    if (auto* unloader = ResourcesUnloaderManager::Get()) unloader->RequestUnloadUnusedAssetsNow(true);
}

// ---- Requests

SpriteCacheManager::Picture SpriteCacheManager::GetSpriteFromCache(const std::string& spriteId, Category category,
                                                                   int textureSize, OnReceived onReceived,
                                                                   OnFailed onFailed) {
    Cache& cache = caches_[static_cast<int>(category)];
    if (const Picture* found = cache.sprites.Find(spriteId)) {
        Picture picture = *found;
        cache.sprites.erase(spriteId);
        cache.sprites.Set(spriteId, picture);
        onReceived(picture, spriteId);
        return picture;
    }
    bool isUnderway = cache.requests.contains(spriteId);
    cache.requests[spriteId].push_back({std::move(onReceived), std::move(onFailed)});
    if (isUnderway) return nullptr;
    ServerConnection* connection = ServerConnection::Instance();
    if (!connection) {
        OnFailure(category, spriteId);
        return nullptr;
    }
    connection->RequestImage(
        spriteId, textureSize,
        [self = Ref<SpriteCacheManager>(this), category](const std::shared_ptr<Texture>& texture,
                                                         const std::string& url) {
            if (self) self->OnSuccess(category, texture, url);
        },
        [self = Ref<SpriteCacheManager>(this), category](const std::string& url) {
            if (self) self->OnFailure(category, url);
        });
    return nullptr;
}

std::vector<SpriteCacheManager::RequestData> SpriteCacheManager::Cache::TakeRequests(const std::string& spriteId) {
    std::vector<RequestData> waiting;
    if (auto* found = requests.Find(spriteId)) waiting = std::move(*found);
    requests.erase(spriteId);
    return waiting;
}

void SpriteCacheManager::OnSuccess(Category category, const std::shared_ptr<Texture>& texture,
                                   const std::string& requestedUrl) {
    if (!texture || (texture->Width() <= 8 && texture->Height() <= 8)) {  // what servers send where there is no picture
        OnFailure(category, requestedUrl);
        return;
    }
    Cache& cache = caches_[static_cast<int>(category)];
    Picture picture = Sprite::Whole(texture);
    cache.Keep(requestedUrl, picture);
    for (const RequestData& request : cache.TakeRequests(requestedUrl)) request.onReceived(picture, requestedUrl);
}

void SpriteCacheManager::OnFailure(Category category, const std::string& requestedUrl) {
    for (const RequestData& request : caches_[static_cast<int>(category)].TakeRequests(requestedUrl))
        request.onFailed(requestedUrl);
}
