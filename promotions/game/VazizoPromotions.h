#pragma once
// The game's own manager of promotions: it runs a system for each list of offers in the configuration, and turns what
// they decide into panels, the shop's carousel, bubbles, store changes and progressive offers.
#include <memory>
#include <string>
#include <vector>

#include "promotions/game/PromoSystemManager.h"
#include "promotions/game/store/PromoExtraData.h"
#include "promotions/game/store/PromoPurchaseLimit.h"
#include "protocol/forward.h"

class JuskPromoBtnInterface;
class JuskPromoPanelInterface;
class POMBundleContainer;
class UIPromoBadgeController;
class UIShopOfferSection;
class VazizoPromoBundlesInstantiation_Pom;
namespace Brum_PromotionSystem {
class Carousel;
}

class VazizoPromotions : public Brum_PromotionSystem::PromoSystemManager {
public:
    using Id = const std::string&;
    using Carousel = Brum_PromotionSystem::Carousel;
    using BadgeControllers = std::vector<engine::Ref<UIPromoBadgeController>>;

    VazizoPromotions();
    ~VazizoPromotions() override;
    static VazizoPromotions* Instance();  // or nullptr

    PromoExtraData promoExtraData;
    PromoPurchaseLimit promoPurchaseLimit;

    // ==== Events of the game

    void OnAbTestData(const std::vector<vazizo::abtest_registration>& tests);
    void OnAbTestData(const Brum_PromotionSystem::TextMap& groupsByTest);  // an empty one changes nothing
    void TriggerAbTestEvents();
    void OnEnteringShop();
    void OnExitingShop();
    void OnLeavingShop() {}
    void UpdatePromoPurchaseLimit(Id promoId, Id actionId);  // counts a purchase
    void OnAllPurchasesCompleted(Id promoId);

    // ==== Active offers

    int GetCountOfVisiblePromos() const;
    std::vector<std::string> GetActiveCommonPromos()
        const;  // without kits, progressive offers and offers without a bubble
    bool IsPomOrNoBubblePromo(Id promoId) const;

    // ==== Packages

    bool IsBundleAvailable(Id promoSystemId, Id promoId) const;
    void OnPromoBundleDownloaded(Id promoSystemId, Id bundleId, engine::SceneObject* data);
    void SetPomBundlesInstantiation(std::shared_ptr<VazizoPromoBundlesInstantiation_Pom> instantiation);
    POMBundleContainer* GetPomPrefab(Id pomId) const;  // nullptr until it is loaded

    // ==== Panels, buttons and badges

    void AddPromoPanel(Id offerId, JuskPromoPanelInterface* panel);
    // The menus unload all panels before each match. This adds the offer's panel again when it is next due.
    void SetPromoPanelBuilder(Id offerId, std::function<void()> build);
    void UnloadPromoPanel(Id offerId);
    void UnloadAllPromoPanel();
    void AddPromoButton(Id offerId, JuskPromoBtnInterface* button);
    void UnloadPromoButton(Id offerId);
    void RegisterPromoBadgeController(UIPromoBadgeController* controller);
    bool IsPromoBadgeControllerEnabled(const UIPromoBadgeController* controller) const;
    const BadgeControllers& GetPromoBadgeControllerList() const { return promoBadgeControllerList_; }

    // ==== The shop's carousel

    Carousel& GetCarousel_Shop() const { return *carousel_shop_; }
    void CreateCarouselItemForBadge(Id promoSystemId, Id promoId, engine::SceneObject* bigBadge,
                                    engine::SceneObject* graphic);
    void AddItemToCarousel_Shop(Id promoId, int priority, float cooldown, engine::SceneObject* bigBadge,
                                engine::SceneObject* graphic);
    void ResetCarouselItemTimer();
    void PauseCarouselItemTimer();
    void ResumeCarouselItemTimer();

    void RegisterShopOfferSection(UIShopOfferSection* section);
    void UnregisterShopOfferSection() { shopSection_ = nullptr; }
    void ShopBadge_ShowBadge(Id offerId, bool advanceForward);
    void ShopBadge_TriggerBadgeExitAnimation(Id offerId, bool advanceForward);
    void ShopBadge_HideBadge(Id offerId);

protected:
    void OnPromoActivated(Id promoSystemId, Id promoId) override;
    void OnPromoDeactivated(Id promoSystemId, Id promoId) override;
    std::vector<RawConfigurationData> GetConfigurations() override;
    std::unique_ptr<Brum_PromotionSystem::PromoBundlesDownloader> CreateBundlesDownloader() override;
    std::unique_ptr<Brum_PromotionSystem::PromoSystemContainer> CreatePromoSystemContainer(
        const RawConfigurationData& configuration) override;
    void OnInitializationBegin() override;
    void OnInitializationEnd() override;
    void OnContainersResetBegin() override;
    void OnContainersResetDone() override;
    void OnContainersRestartDone() override;
    void OnContainersUpdated() override;
    bool CanShowPromoPanel(Id promoId) override;
    void TriggerPromoPanel(Id promoId) override;
    void HandlePurchaseFinished(Id productId, bool success) override;

private:
    JuskPromoPanelInterface* PanelOf(Id offerId) const;

    std::unique_ptr<Carousel> carousel_shop_;
    std::shared_ptr<VazizoPromoBundlesInstantiation_Pom> pomBundlesInstantiation_;
    engine::Ref<UIShopOfferSection> shopSection_;
    BadgeControllers promoBadgeControllerList_;
    engine::OrderedMap<std::string, engine::Ref<JuskPromoPanelInterface>> promoPanelsByOfferID_;
    engine::OrderedMap<std::string, std::function<void()>> panelBuildersByOfferID_;
    engine::OrderedMap<std::string, std::vector<engine::Ref<JuskPromoBtnInterface>>> promoBtnsByOfferID_;
};
