#include "economy/shop/UIShopScrollerPage.h"

#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "career/map/Career3DManager.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "economy/shop/sections/ShopSectionData.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "net/ServerConnection.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/create_session.h"
#include "screens/menu/main/UIHubPage.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "stage/lighting/LightingManager.h"
#include "ui/Press.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/scrollers/UIScrollableArea.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterBar.h"
#include "ui/shell/FooterBarBalloonRewards.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIShopScrollerPage) {
    FIELDS(shopScroller, ownFooter, currencyBarPlaceholder, inputBlocker, anim, tfTitle, sectionPrefabs, itemPrefabs,
           fallbackSectionPrefab, fallbackItemPrefab);
    METHODS(OnShow, Signal_OnShow, Signal_OnHide, ScrollTo, RefreshItems, UpdateOnPromoPurchase, OnBagBought,
            SetShopInteraction, SetOpenBagAutomatically, GoToPageFromSection, Signal_OnBackRelease,
            Signal_OnHomeRelease, Signal_OnCustomizeRelease, PlayWithFriendsClick, OnBackButtonAction);
}

static std::string PageUnderShop() {
    return UIManager::Get()->ActivePageName();
}

// The scenes behind the shop are only drawn while it is closed.
static void DrawBehindShop(bool draws) {
    auto set = [draws](auto* part) {
        if (part) draws ? part->ResumeRendering() : part->PauseRendering();
    };
    set(UI3DManager::Get());
    set(Career3DManager::Instance());
    set(UIBackgroundController::Instance());
}

template <class T>
static T* TemplateNamed(const std::vector<Ref<T>>& templates, std::string_view name) {
    for (const Ref<T>& candidate : templates)
        if (candidate && candidate->Owner().Name() == name) return candidate;
    return nullptr;
}

// --- Showing

void UIShopScrollerPage::OnShow() {
    bagIsPending_ = *exiting = false;
    openBagAutomatically_ = true;
    pageToGo_.clear();
    AppStateManager::Get()->OpenParenthesis("Shop").ChangeState(StateManagement::State::Shop);
    UIManager::Get()->PauseCurrentPage();
    if (PageUnderShop() != "SpecialEventCupRewardPage") UI3DManager::Get()->HideScene(true);
    if (LightingManager* lights = LightingManager::Instance()) lights->SetState(LightStates::None);
    AssetBundleDownloadsManager::ResumeAssetBundles();
    GameAudioManager::Instance()->StopSound("lucky_ball_ready");

    // From the pitch the only way out is back to it, also by the back key.
    if (PageUnderShop() == "IngamePage" || PageUnderShop() == "LuckyShotIngame") *shopOpenedFromFooter = false;
    const bool hasOwnFooter = !*shopOpenedFromFooter;
    Show(ownFooter, hasOwnFooter);
    hasOwnFooter ? OnHide() : Setup();
    tfTitle->SetKey("menu_shop");
    if (anim->GetBool("entering")) return;

    CustomizationDownloadsManager::Get()->SetUpdateListenersImmediately(true);
    CurrencyBarManager::Get()
        ->ShowCurrencyBar(currencyBarPlaceholder, true)
        .SetButtonActiveForBoth(true)
        .SetLerpingActiveForBoth(true);
    anim->SetBool("entering", true);
    anim->Play("MainPageStart");
    DrawBehindShop(false);
    if (ConfigurationManager::Instance()->GetAllShopSections().empty()) return;

    shopScroller->Configure(SectionConfigurations(), *areaToBeShownAtStartup);
    UIRoot::Instance()->ActivateParticleCamera();
    AnnounceVisit();
    areaToBeShownAtStartup->clear();
}

void UIShopScrollerPage::AnnounceVisit() {
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    const VazizoPom* progressive = VazizoPom::Instance();
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnUIShopEnter(!areaToBeShownAtStartup->empty()                             ? *areaToBeShownAtStartup
                                 : progressive && progressive->ExistsActivePromo()            ? "Pom"
                                 : promotions && !promotions->GetActiveCommonPromos().empty() ? "Promo"
                                                                                              : "DailyDeals");
    if (promotions) {
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_ENTER_SHOP);
        promotions->OnEnteringShop();
    }
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance(); badges && badges->BadgeRewards)
        badges->BadgeRewards->HideExclamationPoint();  // whichever way the player came
    GameManager::Instance()->CheckFirstSessionGift();
}

std::vector<ScrollableAreaConfiguration> UIShopScrollerPage::SectionConfigurations() const {
    ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const char* ofOtherShop = configuration.IsNewShopEnabled() ? "shop_category_deals" : "shop_category_daily_deals";
    const bool isOverMatch = UIManager::Get()->ActivePageName() == "IngamePage";
    std::vector<ScrollableAreaConfiguration> sections;
    for (const std::shared_ptr<ShopSectionData>& data : configuration.GetAllShopSections()) {
        if (!data || data->sectionPrefabName.empty() || data->sectionName == ofOtherShop) continue;
        if (data->sectionID == "Bags" && isOverMatch) continue;  // opening a bag would end the match
        if (UIScrollableArea* prefab = TemplateNamed(sectionPrefabs, data->sectionPrefabName))
            sections.push_back({data->sectionID, prefab, data, data->spaceBelow});
        else if (fallbackSectionPrefab)
            sections.push_back({data->sectionID, fallbackSectionPrefab, data});
    }
    return sections;
}

void UIShopScrollerPage::Signal_OnHide() {
    UIRoot* root = UIRoot::Instance();
    auto* downloads = CustomizationDownloadsManager::Get();
    if (!root || !downloads || !UIManager::Get() || World::IsQuitting()) return;  // the menus are being taken down
    downloads->SetUpdateListenersImmediately(false);
    DrawBehindShop(true);
    UIManager::Get()->ResumeCurrentPage();
    anim->SetBool("entering", false);
    shopScroller->DeleteAll();
    root->RemoveShopBagsDescriptionPanel();
    root->RemoveDailyDealDescriptionPanel();
    root->RemoveShopBallsDescriptionPanel();
    root->DeActivateParticleCamera();
    if (!GetShopInteraction()) SetShopInteraction(true);
    OnHide();
    if (VazizoPromotions* promotions = VazizoPromotions::Instance()) promotions->OnExitingShop();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIShopExit();
    Show(ownFooter, false);
    *shopOpenedFromFooter = true;
}

void UIShopScrollerPage::Setup() {
    FooterManager& footer = *FooterManager::Instance();
    footer.HideBar();
    Show(ownFooter, false);
    footer.Setup(Owner(), FooterBar::FooterStatus::shop);
}

void UIShopScrollerPage::OnHide() {
    if (!UIRoot::Instance()->RewardPage.IsActive()) FooterManager::Instance()->HideBar();
}

// --- Functions for the sections and other classes

UIShopPurchaseItem* UIShopScrollerPage::GetItemPrefab(std::string_view name) const {
    UIShopPurchaseItem* prefab = TemplateNamed(itemPrefabs, name);
    return prefab ? prefab : fallbackItemPrefab.Get();
}

void UIShopScrollerPage::ScrollTo(const std::string& section) {
    shopScroller->AnimateTo(section, 0.3f);
}

void UIShopScrollerPage::RefreshItems() {
    shopScroller->RefreshData(SectionConfigurations());
}

void UIShopScrollerPage::UpdateCurrencyBar() const {
    UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar();
    if (!bar || !Owner().IsActive()) return;
    bar->UpdateInterfaceCurrency(false);
    bar->UpdateInterfaceCurrency(true);
}

void UIShopScrollerPage::SetShopInteraction(bool enabled) {
    Show(inputBlocker, !enabled);
    UIRoot::SetInputsEnabled(enabled);
}

// --- Buying

void UIShopScrollerPage::OnCurrencyReleased(const ProductData& product) {
    shop::AskToBuy(product, [id = product.id] { GameManager::Instance()->BuyProductByPurchaseId(id); });
}

void UIShopScrollerPage::Signal_OnBuyBagRelease(const ProductData& product, bool forDailyDeal) {
    if (!shop::RequireInternet()) return;
    UISound::Click();
    const CurrencyType currency = shop::CurrencyOf(product.currency);
    if (!PlayerData::Instance()->CanAfford(currency, product.price)) return GameManager::OpenShopFor(currency);
    GameManager::Instance()->BoughtAPromoBag = false;
    *UIShopPopup::SelectedBagCategory = BagCategory::premium;
    if (forDailyDeal) return RididizaDailyDealsManager::GetInstance()->OnWaitingDealConfirmed(product.productId);
    const auto bag = ConfigurationManager::Instance()->GetBagInfo(product.productId);
    if (!bag) return;
    *UIShopPopup::SelectedBagCategory = bag->category;
    if (shop::OwnedBags(bag->category) == 0) return GameManager::Instance()->BuyBag(bag->category);
    UIOpenBagPage::SetOpenSingleBagMode();
    OnBagBought();
}

void UIShopScrollerPage::OnBagBought() {
    bagIsPending_ = !openBagAutomatically_;
    if (!bagIsPending_) GoToPageFromSection("OpenBagPage");
}

void UIShopScrollerPage::SetOpenBagAutomatically(bool enabled) {
    openBagAutomatically_ = enabled;
    if (enabled && bagIsPending_) OnBagBought();
}

// --- Leaving

void UIShopScrollerPage::GoToPageFromSection(const std::string& pageName) {
    UIRoot& root = *UIRoot::Instance();
    root.RemoveShopBagsDescriptionPanel();
    TellActivePage("IgnoreNewsFeedUrgent");
    if (PageUnderShop() != "OpenBagPage") *UIOpenBagPage::prevPage = PageUnderShop();
    *UIOpenBagPage::isInCareer = false;
    root.OpenBagMenu->backClose = true;
    if (PageUnderShop() == "OpenBagPage") root.OpenBagMenu->Hide();
    GoToPageInternal(pageName);
    ClosePopupInternal();
}

void UIShopScrollerPage::GoToPageInternal(const std::string& pageName) {
    if (!pageToGo_.empty()) return;
    if (PageUnderShop() == "HubPage") {
        UIRoot& root = *UIRoot::Instance();
        if (root.skillsPanel.IsActive()) root.RemoveSkillsPanel();
        if (root.ballsPanel.IsActive()) root.RemoveBallsPanel();
    }
    pageToGo_ = pageName;
    GameManager::Instance()->OnChangingToPage(pageName);
}

void UIShopScrollerPage::ClosePopupInternal() {
    if (PageUnderShop() == "RewardPage") UIRoot::Instance()->ResetRewardPageComingBackFromShop();
    TellActivePage("OnStartRemoveBigPanel");
    UISound::Play("menu_big_panel_close");
    *exiting = true;
    anim->SetBool("entering", false);
}

void UIShopScrollerPage::OnFrame() {
    if (!std::exchange(*exiting, false)) return;
    UIManager::Get()->PopPopup();
    if (const std::string page = std::exchange(pageToGo_, {}); !page.empty()) UIManager::Get()->GoToPage(page);
}

// Some pages go on where they were; all others are shown anew.
void UIShopScrollerPage::Signal_OnBackRelease() {
    UISound::Click();
    const std::string page = PageUnderShop();
    if (page == "RewardPage" || page == "IngamePage" || page == "SpecialEventCupRewardPage" || page == "OpenBagPage") {
        auto* analytics = VazizoAnalyticsEvents::Instance();
        if (analytics && page == "OpenBagPage") analytics->OnReturningToOpenBagPageFromShopParenthesis();
        if (page == "SpecialEventCupRewardPage") UIRoot::Instance()->SpecialEventCupReward->OnBackFromShop();
        AppStateManager::Get()->CloseParenthesis("Shop");
        CurrencyBarManager::Get()->SetButtonActiveForBoth(false);  // these pages don't use them
    } else {
        if (page == "PlayWithFriendsPage")
            *UIPlayWithFriendsPage::requestedSection = *UIPlayWithFriendsPage::prevSectionBeforeShop;
        AppStateManager::Get()->RemoveParenthesis("Shop");
        GoToPageInternal(page);
    }
    CurrencyBarManager::Get()->BackToPrevious();
    ClosePopupInternal();
}

void UIShopScrollerPage::Signal_OnHomeRelease() {
    if (!Press()) return;
    ServerConnection::Instance()->SendEquippedItems();
    GoToPageInternal("MainPage");
    ClosePopupInternal();
}

void UIShopScrollerPage::Signal_OnCustomizeRelease() {
    if (!UIRoot::InputsEnabled()) return;
    UISound::Click();
    GoToPageInternal("HubPage");
    ClosePopupInternal();
}

void UIShopScrollerPage::PlayWithFriendsClick() {
    UISound::Click();
    if (PlayerData::Instance()->loginData.realm != vazizo::create_session::realm_enum::facebook) {
        UISound::Play("menu_click");
        return UIRoot::Instance()->ShowFacebookInviteLoginPanel();
    }
    *UIPlayWithFriendsPage::requestedSection = *UIPlayWithFriendsPage::prevSectionBeforeShop;
    GoToPageInternal("PlayWithFriendsPage");
    ClosePopupInternal();
}

void UIShopScrollerPage::OnBackButtonAction() {
    *shopOpenedFromFooter ? Signal_OnHomeRelease() : Signal_OnBackRelease();
}
