#include "app/AssetBundleDownloadsManager.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(AssetBundleDownloadsManager) {}

AssetBundleDownloadsManager* AssetBundleDownloadsManager::Find(std::string_view typeName) {
    for (AssetBundleDownloadsManager* manager : engine::World::FindAll<AssetBundleDownloadsManager>())
        if (manager->Type().Name() == typeName) return manager;
    return nullptr;
}
