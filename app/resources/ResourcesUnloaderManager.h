#pragma once
// Frees pictures that nothing shows any more: after the next change of page, where nobody sees it stutter, or at once.
// With `gcCollect` the memory goes back to the system too.
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Routine.h"
#include "ui/UIManager.h"

class ResourcesUnloaderManager : public Manager<ResourcesUnloaderManager> {
public:
    std::vector<std::string> dontUnloadOnPages;

    void RequestUnloadUnusedAssets(bool gcCollect = false, float delay = 0);  // delays add up; seconds
    void RequestUnloadUnusedAssetsNow(bool gcCollect = false);
    int Unloads() const { return unloads_; }  // how often pictures have been freed

    void UIManager_OnChangingPage(UIManager* sender, const UIManager::OnChangingPageEventArgs& args);
    void OnCreate() override { StartRoutine(Check()); }

private:
    engine::Routine Check();
    void Unload();

    int unloadRequests_ = 0, unloads_ = 0;
    float delay_ = 0;
    bool gcCollectRequested_ = false, pageChanged_ = false;
};
