#include "promotions/game/VazizoPromotions.h"

#include <algorithm>
#include <set>

#include "analytics/VazizoABTests.h"
#include "config/ConfigurationManager.h"
#include "economy/shop/sections/UIShopOfferSection.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "promotions/game/bundles/POMBundleContainer.h"
#include "promotions/game/bundles/VazizoPromoBundlesDownloader.h"
#include "promotions/game/bundles/VazizoPromoBundlesInstantiation_Pom.h"
#include "promotions/game/carousel/VazizoPromoCarouselItem_Shop.h"
#include "promotions/game/delegates/VazizoPromoSystemContainer.h"
#include "promotions/game/offers/OfflinePromoManager.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/panels/JuskPromoBtnInterface.h"
#include "promotions/game/panels/JuskPromoPanelInterface.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/abtest_registration.h"

using namespace Brum_PromotionSystem;
using engine::SceneObject;

DESCRIBE(VazizoPromotions) {
    METHODS(OnConfigDataParsed, TriggerPromotionEvent, GetCountOfVisiblePromos, CheatLogState);
    type.FrameOrder(-1);  // offers that start when the shop opens must exist before its sections do
}

VazizoPromotions::VazizoPromotions() : carousel_shop_(std::make_unique<Carousel>()) {}
VazizoPromotions::~VazizoPromotions() = default;

VazizoPromotions* VazizoPromotions::Instance() {
    return dynamic_cast<VazizoPromotions*>(PromoSystemManager::Instance());
}

// ---- Creating and restarting the systems

std::vector<RawConfigurationData> VazizoPromotions::GetConfigurations() {
    std::vector<RawConfigurationData> configurations;
    for (const auto& [id, system] : ConfigurationManager::Instance()->GetJuskPromoSystemData())
        configurations.push_back({id, system->LatestDataString});
    return configurations;
}

std::unique_ptr<PromoBundlesDownloader> VazizoPromotions::CreateBundlesDownloader() {
    return std::make_unique<VazizoPromoBundlesDownloader>();
}

std::unique_ptr<PromoSystemContainer> VazizoPromotions::CreatePromoSystemContainer(
    const RawConfigurationData& configuration) {
    return std::make_unique<VazizoPromoSystemContainer>(configuration, ContainerListener(), *bundlesDownloader);
}

void VazizoPromotions::OnInitializationBegin() {
    carousel_shop_->Reset();
}

void VazizoPromotions::OnInitializationEnd() {
    if (auto* tiers = VazizoTierPromotions::Instance()) tiers->OnPromoSystemInitialized();
    promoPurchaseLimit.OnInitializationEnd();
}

void VazizoPromotions::OnContainersResetBegin() {
    if (auto* tiers = VazizoTierPromotions::Instance()) tiers->ClearData();
    if (auto* progressive = VazizoPom::Instance()) progressive->OnPromoSystemReset();
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnPromoSystemReset();
    promoPurchaseLimit.OnPromoSystemReset();
}

void VazizoPromotions::OnContainersResetDone() {
    carousel_shop_->Reset();
}

void VazizoPromotions::OnContainersRestartDone() {
    OnAbTestData(VazizoABTests::Instance().GetCurrentAbTests());
    TriggerAbTestEvents();
}

void VazizoPromotions::OnContainersUpdated() {
    carousel_shop_->Update(engine::Time::UnscaledDelta());
}

// ---- Offers start and end

void VazizoPromotions::OnPromoActivated(Id promoSystemId, Id promoId) {
    if (auto* changes = VazizoStoreChanges::Instance()) changes->RefreshReplacements();
    if (auto* tiers = VazizoTierPromotions::Instance()) tiers->OnPromoActivated(promoId);
    if (auto* progressive = VazizoPom::Instance()) progressive->OnPromoActivated(promoSystemId, promoId);
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnPromoActivation(promoId);
}

void VazizoPromotions::OnPromoDeactivated(Id promoSystemId, Id promoId) {
    if (auto* changes = VazizoStoreChanges::Instance()) changes->RefreshReplacements();
    carousel_shop_->RemoveItem(promoId);
    carousel_shop_->Refresh();  // removes it at once, even if it isn't showing
    if (shopSection_) shopSection_->RefreshSectionNavigationItems();
    promoPurchaseLimit.OnPromoDeactivated(promoId);
    if (JuskPromoPanelInterface* panel = PanelOf(promoId)) panel->OnOfferDeactivated();
    if (auto* progressive = VazizoPom::Instance()) progressive->OnPromoDeactivated(promoSystemId, promoId);
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnPromoDeactivation(promoId);
}

int VazizoPromotions::GetCountOfVisiblePromos() const {
    std::set<std::string> ids;
    for (const auto& item : carousel_shop_->GetPresentableItems()) ids.insert(item->ItemId());
    for (const auto& [id, replacements] : GetActiveStoreReplacementsByPromoId()) ids.insert(id);
    const VazizoPom* progressive = VazizoPom::Instance();
    if (progressive && progressive->ExistsActivePromo()) ids.insert(progressive->GetActivePromoId());
    return static_cast<int>(ids.size());
}

std::vector<std::string> VazizoPromotions::GetActiveCommonPromos() const {
    const VazizoStoreChanges* changes = VazizoStoreChanges::Instance();
    const TextList ofKits = changes ? changes->GetPromoIdsWithStoreChangesForOfficialKits() : TextList();
    TextList ids = GetAllActivePromoIds();
    std::erase_if(ids, [&](Id id) { return std::ranges::count(ofKits, id) > 0 || IsPomOrNoBubblePromo(id); });
    return ids;
}

bool VazizoPromotions::IsPomOrNoBubblePromo(Id promoId) const {
    const VazizoPom* progressive = VazizoPom::Instance();
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    return (progressive && progressive->ExistsActivePromo() && progressive->GetActivePromoId() == promoId) ||
           (badges && badges->IsNoNewDealPromo(promoId)) || promoExtraData.IsTimeframePromo(promoId);
}

// ---- A/B tests

void VazizoPromotions::OnAbTestData(const std::vector<vazizo::abtest_registration>& tests) {
    for (PromoSystemContainer* container : Containers()) {
        container->ClearAbTests();
        for (const auto& test : tests) container->AddAbTest(test.test_id.value_or(""), test.test_group.value_or(""));
    }
}

void VazizoPromotions::OnAbTestData(const TextMap& groupsByTest) {
    if (groupsByTest.empty()) return;
    for (PromoSystemContainer* container : Containers()) {
        container->ClearAbTests();
        for (const auto& [testId, group] : groupsByTest) container->AddAbTest(testId, group);
    }
}

void VazizoPromotions::TriggerAbTestEvents() {
    const ServerConnection* connection = ServerConnection::Instance();
    if (!connection || !connection->IsConnected()) return;
    for (PromoSystemContainer* container : Containers()) container->TriggerAbTestEvents();
}

// ---- Purchases

void VazizoPromotions::OnEnteringShop() {
    if (auto* tiers = VazizoTierPromotions::Instance()) tiers->OnShopEnter();
    if (auto* progressive = VazizoPom::Instance()) progressive->OnShopEnter();
}

void VazizoPromotions::OnExitingShop() {
    if (auto* progressive = VazizoPom::Instance()) progressive->OnShopExit();
}

void VazizoPromotions::HandlePurchaseFinished(Id productId, bool success) {
    if (shopSection_) shopSection_->OnPurchaseFinished(productId, success);
    if (!success) return;
    if (auto* progressive = VazizoPom::Instance()) progressive->OnPurchaseFinished(productId);
    OfflinePromoManager::HandlePurchaseSucceeded(productId);
}

void VazizoPromotions::UpdatePromoPurchaseLimit(Id promoId, Id actionId) {
    const std::vector<PopupAction> actions = GetOrderedActions(promoId);
    if (const auto action = std::ranges::find(actions, actionId, &PopupAction::Id); action != actions.end())
        promoPurchaseLimit.OnPromoPurchaseSuccessful(promoId, static_cast<int>(action - actions.begin()));
}

void VazizoPromotions::OnAllPurchasesCompleted(Id promoId) {
    if (!promoId.empty())
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_ALL_PURCHASES_COMPLETED, engine::Upper(promoId));
}

// ---- Packages

bool VazizoPromotions::IsBundleAvailable(Id promoSystemId, Id promoId) const {
    const std::string bundleId = GetBundleIdForPromo(promoSystemId, promoId);
    return !bundleId.empty() && bundlesDownloader->IsBundleAvailable(promoSystemId, bundleId);
}

void VazizoPromotions::OnPromoBundleDownloaded(Id promoSystemId, Id bundleId, SceneObject* data) {
    if (!data) return;
    if (auto* tiers = VazizoTierPromotions::Instance()) tiers->OnPromoBundleDownloaded(bundleId);
    if (auto* progressive = VazizoPom::Instance()) progressive->OnPromoBundleDownloaded(bundleId);
    if (bundlesDownloader) bundlesDownloader->OnBundleDownloaded(promoSystemId, bundleId, data);
}

void VazizoPromotions::SetPomBundlesInstantiation(std::shared_ptr<VazizoPromoBundlesInstantiation_Pom> instantiation) {
    pomBundlesInstantiation_ = std::move(instantiation);
}

POMBundleContainer* VazizoPromotions::GetPomPrefab(Id pomId) const {
    const SceneObject* data = pomBundlesInstantiation_ ? pomBundlesInstantiation_->GetPrefab(pomId) : nullptr;
    return data ? data->Get<POMBundleContainer>() : nullptr;
}

// ---- Panels, buttons and badges

JuskPromoPanelInterface* VazizoPromotions::PanelOf(Id offerId) const {
    const auto* panel = promoPanelsByOfferID_.Find(offerId);
    return panel ? panel->Get() : nullptr;
}

void VazizoPromotions::AddPromoPanel(Id offerId, JuskPromoPanelInterface* panel) {
    promoPanelsByOfferID_.Set(offerId, panel);
}

void VazizoPromotions::SetPromoPanelBuilder(Id offerId, std::function<void()> build) {
    panelBuildersByOfferID_.Set(offerId, std::move(build));
}

bool VazizoPromotions::CanShowPromoPanel(Id promoId) {
    return PanelOf(promoId) || panelBuildersByOfferID_.contains(promoId);
}

void VazizoPromotions::TriggerPromoPanel(Id promoId) {
    if (const auto* build = panelBuildersByOfferID_.Find(promoId); build && !PanelOf(promoId)) std::function{*build}();
    if (JuskPromoPanelInterface* panel = PanelOf(promoId)) panel->OnShow();
}

void VazizoPromotions::UnloadPromoPanel(Id offerId) {
    if (JuskPromoPanelInterface* panel = PanelOf(offerId)) panel->OnUnloadBundle();
    promoPanelsByOfferID_.erase(offerId);
    panelBuildersByOfferID_.erase(offerId);
}

void VazizoPromotions::UnloadAllPromoPanel() {
    for (const auto& [offerId, panel] : std::exchange(promoPanelsByOfferID_, {}))
        if (panel) panel->OnUnloadBundle();
}

void VazizoPromotions::AddPromoButton(Id offerId, JuskPromoBtnInterface* button) {
    promoBtnsByOfferID_[offerId].push_back(button);
}

void VazizoPromotions::UnloadPromoButton(Id offerId) {
    for (const auto& button : std::exchange(promoBtnsByOfferID_[offerId], {}))
        if (button) button->OnUnloadBundle();
    promoBtnsByOfferID_.erase(offerId);
}

void VazizoPromotions::RegisterPromoBadgeController(UIPromoBadgeController* controller) {
    promoBadgeControllerList_.push_back(controller);
}

bool VazizoPromotions::IsPromoBadgeControllerEnabled(const UIPromoBadgeController* controller) const {
    return std::ranges::any_of(promoBadgeControllerList_, [&](const auto& listed) { return listed == controller; });
}

// ---- The shop's carousel

void VazizoPromotions::CreateCarouselItemForBadge(Id promoSystemId, Id promoId, SceneObject* bigBadge,
                                                  SceneObject* graphic) {
    int priority = 0;
    float cooldown = 0;
    if (const PromoSystemContainer* container = Container(promoSystemId))
        container->GetBadgeInfo(promoId, priority, cooldown);
    if (bigBadge) AddItemToCarousel_Shop(promoId, priority, cooldown, bigBadge, graphic);
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnPromoActivation(promoId);
}

void VazizoPromotions::AddItemToCarousel_Shop(Id promoId, int priority, float cooldown, SceneObject* bigBadge,
                                              SceneObject* graphic) {
    auto item =
        std::make_shared<VazizoPromoCarouselItem_Shop>(promoId, priority, cooldown, *carousel_shop_, bigBadge, graphic);
    item->SetDeactivationListener(carousel_shop_.get());
    carousel_shop_->AddItem(std::move(item));
    carousel_shop_->Refresh();
    if (shopSection_) shopSection_->RefreshSectionNavigationItems();
}

void VazizoPromotions::ResetCarouselItemTimer() {
    if (const auto item = carousel_shop_->CurrentItem()) item->ResetLogic();
}

void VazizoPromotions::PauseCarouselItemTimer() {
    if (const auto item = carousel_shop_->CurrentItem()) item->PauseLogic();
}

void VazizoPromotions::ResumeCarouselItemTimer() {
    if (const auto item = carousel_shop_->CurrentItem()) item->ResumeLogic();
}

void VazizoPromotions::RegisterShopOfferSection(UIShopOfferSection* section) {
    shopSection_ = section;
}

void VazizoPromotions::ShopBadge_ShowBadge(Id offerId, bool advanceForward) {
    if (shopSection_) shopSection_->ShowBadge(offerId, advanceForward);
}

void VazizoPromotions::ShopBadge_TriggerBadgeExitAnimation(Id offerId, bool advanceForward) {
    if (shopSection_) shopSection_->TriggerBadgeExitAnimation(offerId, advanceForward);
}

void VazizoPromotions::ShopBadge_HideBadge(Id offerId) {
    if (shopSection_) shopSection_->HideBadge(offerId);
}
