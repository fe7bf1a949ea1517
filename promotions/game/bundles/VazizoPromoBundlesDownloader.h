#pragma once
// Loads the promotions' packages through the game's download managers. A package is unloaded only when the page
// changes: the current page may still show it.
#include <string>
#include <utility>
#include <vector>

#include "promotions/game/bundles/PromoBundlesDownloader.h"

class UIManager;

class VazizoPromoBundlesDownloader : public Brum_PromotionSystem::PromoBundlesDownloader {
public:
    ~VazizoPromoBundlesDownloader() override;

    void UIManager_OnChangingPage();

protected:
    void TriggerDownload(const std::string& promoSystemId, const std::string& bundleId) override;
    void TriggerUnload(const std::string& promoSystemId, const std::string& bundleId) override;

private:
    void AttachToUIManager();

    std::vector<std::pair<std::string, std::string>> bundlesToBeUnloaded_;  // system and package
    engine::Ref<UIManager> attachedTo_;
    int attachment_ = 0;
};
