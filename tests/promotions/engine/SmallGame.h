#pragma once
// The smallest game that promotion systems can work with. It records what they ask for.
#include <algorithm>
#include <map>

#include "promotions/game/adapters/LibraryPromoSystem.h"
#include "promotions/game/bundles/PromoBundlesInstantiation.h"
#include "promotions/game/PromoDataAccess.h"
#include "promotions/game/PromoPersistenceDelegate.h"
#include "promotions/game/PromoSystemContainer.h"
#include "promotions/game/PromoSystemManager.h"

namespace Brum_PromotionSystem::small {

// Everything that is kept when the game is restarted.
struct Device {
    std::vector<RawConfigurationData> configurations;
    std::map<std::string, std::string> states;
    std::map<std::string, TextList> killed;
    std::vector<PopupAction> actions;  // of all systems
    ActionResult result = ActionResult::Delayed;
    TextList owned;
    double level = 1;
    std::string told;

    void Tell(const std::string& what) { told += (told.empty() ? "" : ", ") + what; }
};

class Delegates : public PromoActionDelegate,
                  public PromoPersistenceDelegate,
                  public PromoDataAccess,
                  public PromoBundlesInstantiation {
public:
    Delegates(Device& device, std::string id) : device_(device), id_(std::move(id)) {}

private:
    ActionResult PerformAction(const PopupAction& action) override {
        device_.Tell(action.Type() + " " + action.Parameter());
        return device_.result;
    }
    void OnPromoPurchaseFinished(const PopupAction& action, const std::string&, bool success) override {
        device_.Tell((success ? "bought " : "refused ") + action.PromoId());
    }

    void PersistState(const std::string& state) override { device_.states[id_] = state; }
    std::string RetrieveSavedState() override { return device_.states[id_]; }
    void PersistKilledPromos(const TextList& promoIds) override { device_.killed[id_] = promoIds; }
    TextList RetrieveKilledPromos() override { return device_.killed[id_]; }
    void PersistAction(const PopupAction& action) override { device_.actions.push_back(action); }
    std::vector<PopupAction> RetrieveActions() override { return device_.actions; }
    void EraseAction(const PopupAction& action) override {
        std::erase_if(device_.actions, [&](const PopupAction& kept) { return kept.Id() == action.Id(); });
    }
    void ClearAll() override {
        device_.states.erase(id_);
        device_.killed.erase(id_);
        std::erase_if(device_.actions, [&](const PopupAction& kept) { return IsOwnPromo(kept.PromoId()); });
    }

    void SetAbTestData(std::shared_ptr<PromoAbTestData>) override {}
    std::string GetClientLanguage() override { return "en"; }
    std::string GetCurrentPlatform() override { return "unknown"; }
    std::string GetStringProperty(const std::string&) override { return ""; }
    std::string GetStringProperty(const std::string&, const engine::JsonObject&) override { return ""; }
    double GetNumberProperty(const std::string&) override { return device_.level; }
    std::string GetGroupForAbTest(const std::string&) override { return ""; }
    TextMap GetPromoAbTestEventsFromConfiguration() override { return {{"test", "IN_TEST"}}; }
    bool PlayerOwnsProduct(const std::string& product) override { return std::ranges::count(device_.owned, product); }

    void Reset() override {}
    void OnPromoActivated(const std::string&, const std::string& promoId, const std::string&,
                          engine::SceneObject*) override {
        if (promoId == "BadArt") throw std::runtime_error("no panel in it");
    }
    void OnPromoDeactivated(const std::string&, const std::string&) override {}

    Device& device_;
    std::string id_;
};

class Container : public PromoSystemContainer {
public:
    Container(Device& device, const RawConfigurationData& configuration, PromoSystemContainerListener& listener,
              PromoBundlesDownloader& downloader)
        : PromoSystemContainer(configuration, listener, downloader),
          all_(std::make_shared<Delegates>(device, configuration.promoSystemId)) {}

private:
    std::shared_ptr<PromoSystem> CreateNewPromoSystemInstance() override {
        if (configurationString == "cannot start") throw std::runtime_error(configurationString);
        return std::make_shared<LibraryPromoSystem>(promoSystemId, "player", configurationString, actionDelegate,
                                                    persistenceDelegate, dataAccess);
    }
    std::shared_ptr<PromoActionDelegate> CreateNewActionDelegateInstance() override { return all_; }
    std::shared_ptr<PromoPersistenceDelegate> CreateNewPersistenceDelegateInstance() override { return all_; }
    std::shared_ptr<PromoDataAccess> CreateNewDataAccessInstance() override { return all_; }
    std::shared_ptr<PromoBundlesInstantiation> CreateNewBundlesInstantiation() override { return all_; }

    std::shared_ptr<Delegates> all_;
};

class Downloader : public PromoBundlesDownloader {
public:
    explicit Downloader(Device& device) : device_(device) {}

private:
    void TriggerDownload(const std::string&, const std::string& bundleId) override {
        device_.Tell("fetch " + bundleId);
    }
    void TriggerUnload(const std::string&, const std::string& bundleId) override {
        if (!bundleId.empty()) device_.Tell("drop " + bundleId);
    }

    Device& device_;
};

class SmallPromotions : public PromoSystemManager {
public:
    Device* device = nullptr;

    using PromoSystemManager::bundlesDownloader;
    using PromoSystemManager::Containers;

private:
    using Id = const std::string&;

    void OnPromoActivated(Id, Id promoId) override { device->Tell("+" + promoId); }
    void OnPromoDeactivated(Id, Id promoId) override { device->Tell("-" + promoId); }
    std::vector<RawConfigurationData> GetConfigurations() override { return device->configurations; }
    std::unique_ptr<PromoBundlesDownloader> CreateBundlesDownloader() override {
        return std::make_unique<Downloader>(*device);
    }
    std::unique_ptr<PromoSystemContainer> CreatePromoSystemContainer(const RawConfigurationData& data) override {
        return std::make_unique<small::Container>(*device, data, ContainerListener(), *bundlesDownloader);
    }
    void OnInitializationBegin() override { device->Tell("begin"); }
    void OnInitializationEnd() override { device->Tell("ready"); }
    void OnContainersResetBegin() override { device->Tell("reset"); }
    void OnContainersResetDone() override {}
    void OnContainersRestartDone() override { device->Tell("restarted"); }
    void OnContainersUpdated() override {}
    bool CanShowPromoPanel(Id promoId) override { return promoId != "NoPanel"; }
    void TriggerPromoPanel(Id promoId) override { device->Tell("show " + promoId); }
    void HandlePurchaseFinished(Id, bool) override {}
};

}  // namespace Brum_PromotionSystem::small
