#include "app/resources/ResourcesUnloaderManager.h"

#include <algorithm>

#include "engine/draw/pictures/UnusedPictures.h"

DESCRIBE(ResourcesUnloaderManager) {
    FIELDS(dontUnloadOnPages);
}

void ResourcesUnloaderManager::RequestUnloadUnusedAssets(bool gcCollect, float delay) {
    ++unloadRequests_;
    gcCollectRequested_ |= gcCollect;
    delay_ += delay;
}

void ResourcesUnloaderManager::RequestUnloadUnusedAssetsNow(bool gcCollect) {
    RequestUnloadUnusedAssets(gcCollect);
    Unload();
}

void ResourcesUnloaderManager::UIManager_OnChangingPage(UIManager*, const UIManager::OnChangingPageEventArgs& args) {
    if (std::ranges::count(dontUnloadOnPages, args.newPageName) == 0) pageChanged_ = true;
}

engine::Routine ResourcesUnloaderManager::Check() {
    do co_await engine::NextFrame();
    while (!UIManager::Get());
    UIManager::Get()->OnChangingPage.Add(this, &ResourcesUnloaderManager::UIManager_OnChangingPage);
    for (;; co_await engine::NextFrame()) {
        while (delay_ > 0) co_await engine::Seconds(std::exchange(delay_, 0));
        if (unloadRequests_ > 0 && std::exchange(pageChanged_, false)) Unload();
    }
}

void ResourcesUnloaderManager::Unload() {
    unloadRequests_ = 0;
    ++unloads_;
    engine::FreeUnusedPictures();
    if (std::exchange(gcCollectRequested_, false)) engine::ReturnFreeMemory();
}
