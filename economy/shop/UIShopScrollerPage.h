#pragma once
// The shop: a popup that covers the page, with the configuration's sections below each other.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/shell/FooterHandlerInterface.h"

class UIRoyaleScroller;
class UIScrollableArea;
class UIShopPurchaseItem;
struct ProductData;
struct ScrollableAreaConfiguration;
namespace engine {
class Animator;
class Text;
}  // namespace engine

class UIShopScrollerPage : public engine::Component, public engine::TouchGate, public FooterHandlerInterface {
public:
    // Set these two before pushing the popup.
    static inline engine::PerRun<std::string> areaToBeShownAtStartup;  // a section's id: "Bags", "Coins" …
    static inline engine::PerRun<bool> shopOpenedFromFooter{true};
    static inline engine::PerRun<bool> exiting;

    // Set by the scene
    engine::Ref<UIRoyaleScroller> shopScroller;
    engine::Ref<engine::SceneObject> ownFooter;  // where the shared one isn't used
    engine::Ref<engine::SceneObject> currencyBarPlaceholder, inputBlocker;
    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::Text> tfTitle;
    std::vector<engine::Ref<UIScrollableArea>> sectionPrefabs;  // templates, known by their names
    std::vector<engine::Ref<UIShopPurchaseItem>> itemPrefabs;
    engine::Ref<UIScrollableArea> fallbackSectionPrefab;
    engine::Ref<UIShopPurchaseItem> fallbackItemPrefab;

    void OnShow();
    void Signal_OnShow() { OnShow(); }
    void Signal_OnHide();

    UIShopPurchaseItem* GetItemPrefab(std::string_view name) const;  // or the fallback
    void ScrollTo(const std::string& section);
    void RefreshItems();
    void UpdateOnPromoPurchase() { RefreshItems(); }
    void UpdateCurrencyBar() const;
    void SetShopInteraction(bool enabled);
    bool GetShopInteraction() const { return !inputBlocker->IsActiveSelf(); }

    // ==== Buying

    void OnCurrencyReleased(const ProductData& product);
    void Signal_OnBuyBagRelease(const ProductData& product, bool forDailyDeal);
    void OnBagBought();  // goes to the bag page, or waits for SetOpenBagAutomatically(true)
    void SetOpenBagAutomatically(bool enabled);

    // ==== Leaving

    void GoToPageFromSection(const std::string& pageName);
    void Signal_OnBackRelease();
    void Signal_OnHomeRelease();
    void Signal_OnCustomizeRelease();
    void PlayWithFriendsClick();
    void OnBackButtonAction();
    bool TakesTouches() const override { return !*exiting; }

    void Setup() override;
    void OnHide() override;
    void OnHomeClick(FooterBar* /*sender*/) override { Signal_OnHomeRelease(); }
    void OnFriendClick(FooterBar* /*sender*/) override { PlayWithFriendsClick(); }
    void OnCustomizeClick(FooterBar* /*sender*/) override { Signal_OnCustomizeRelease(); }

    void OnFrame() override;

private:
    std::vector<ScrollableAreaConfiguration> SectionConfigurations() const;
    static void AnnounceVisit();
    void GoToPageInternal(const std::string& pageName);
    void ClosePopupInternal();

    std::string pageToGo_;
    bool openBagAutomatically_ = true, bagIsPending_ = false;
};
