#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"

#include <algorithm>

#include "config/ConfigurationManager.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "engine/ui/Text.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/panels/UIPromoBadgeController.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/shell/FooterBar.h"
#include "ui/shell/FooterBarBalloonRewards.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

static constexpr const char* kBadgeStateKey = "_ppk_smbstate";
static constexpr const char* kRedActivationsKey = "_ppk_mbdgactv";
static constexpr const char* kMaxRedActivationsKey = "_ppk_mbdgactvmax";
static constexpr const char* kKnownPromosKey = "_ppk_smbactive";

DESCRIBE(UIPromoSmallBadgeStateManager) {
    FIELDS(footer, BadgeRewards, bubbleNewDeal, bubbleNewKit, redNotification, goldenCart, tfCount);
    METHODS(Signal_OnNewDealRelease, Signal_OnNewKitRelease, NumActivePromotions, OnNewKitReceived);
}

UIPromoSmallBadgeStateManager* UIPromoSmallBadgeStateManager::Instance() {
    return *instanceOf<UIPromoSmallBadgeStateManager>;
}

void UIPromoSmallBadgeStateManager::OnCreate() {
    *instanceOf<UIPromoSmallBadgeStateManager> = this;
    const Settings& settings = Settings::Shared();
    knownPromos_ = Split(settings.GetText(kKnownPromosKey), ',');
    std::erase(knownPromos_, "");
    redActivations_ = settings.GetInt(kRedActivationsKey);
    maxRedActivations_ = settings.GetInt(kMaxRedActivationsKey);
    if (knownPromos_.empty()) return;
    const bool isNew = settings.GetInt(kBadgeStateKey) == static_cast<int>(State::NewDeal);
    if (!isNew && redActivations_ <= maxRedActivations_) ++redActivations_;
    SetState(isNew ? State::NewDeal : State::RedNotification);
}

void UIPromoSmallBadgeStateManager::SetState(State state) {
    state_ = state;
    std::string known;
    for (const std::string& promoId : knownPromos_) known += promoId + ",";
    Settings& settings = Settings::Shared();
    settings.SetInt(kBadgeStateKey, static_cast<int>(state));
    settings.SetInt(kRedActivationsKey, redActivations_);
    settings.SetInt(kMaxRedActivationsKey, maxRedActivations_);
    settings.SetText(kKnownPromosKey, known);
    settings.Save();
}

// ---- New offers and kits

int UIPromoSmallBadgeStateManager::NumActivePromotions() const {
    const VazizoPromotions* promotions = VazizoPromotions::Instance();
    const VazizoTierPromotions* tiers = VazizoTierPromotions::Instance();
    const VazizoPom* progressive = VazizoPom::Instance();
    if (!promotions) return 0;
    return promotions->GetCountOfVisiblePromos() + (tiers && tiers->ShouldShowExtraBadgeForPendingRequest()) +
           (progressive && progressive->ShouldShowExtraBadgeForPendingRequest());
}

bool UIPromoSmallBadgeStateManager::IsNoNewDealPromo(const std::string& promoId) const {
    return !VazizoPromotions::Instance()->promoExtraData.PromoHasBubble(promoId);
}

void UIPromoSmallBadgeStateManager::OnPromoActivation(const std::string& promoId) {
    if (IsNoNewDealPromo(promoId)) return;
    const VazizoPom* progressive = VazizoPom::Instance();
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    maxRedActivations_ = progressive && progressive->ExistsActivePromo()
                             ? configuration.GetInt("pomPromoMaxMiniBadgeActivations", 10)
                             : configuration.GetInt("promoMaxMiniBadgeActivations", 5);
    if (std::ranges::count(knownPromos_, promoId) == 0) {
        knownPromos_.push_back(promoId);
        redActivations_ = 0;
        hasSeenOffers_ = false;
        SetState(progressive && progressive->IsPromoActiveAndUnlocked(promoId) ? State::RedNotification
                                                                               : State::NewDeal);
    }
    ShowState();
}

void UIPromoSmallBadgeStateManager::OnPromoDeactivation(const std::string& promoId) {
    std::erase(knownPromos_, promoId);
    if (knownPromos_.empty()) redActivations_ = 0;
    SetState(!knownPromos_.empty() ? state_ : newOfficialKitId_ >= 0 ? State::OfficialKit : State::Inactive);
    ShowState();
}

void UIPromoSmallBadgeStateManager::OnPromoSystemReset() {
    for (const char* key : {kBadgeStateKey, kRedActivationsKey, kMaxRedActivationsKey, kKnownPromosKey})
        Settings::Shared().Delete(key);
    Settings::Shared().Save();
    knownPromos_.clear();
    redActivations_ = maxRedActivations_ = 0;
    state_ = State::Inactive;
    ShowState();
}

void UIPromoSmallBadgeStateManager::OnNewKitReceived(int kitId) {
    if (kitId == newOfficialKitId_) return;
    newOfficialKitId_ = kitId;
    hasSeenKit_ = false;
    if (state_ == State::Inactive) state_ = State::OfficialKit;
    ShowState();
}

void UIPromoSmallBadgeStateManager::OnShopEnter() {
    if (NumActivePromotions() <= 0 && newOfficialKitId_ < 0) return;
    hasSeenOffers_ = hasSeenKit_ = true;
    if (state_ == State::NewDeal) SetState(State::RedNotification);
    ShowState();
}

// ---- Showing the marks

bool UIPromoSmallBadgeStateManager::IsBubbleNewDealVisible() const {
    return bubbleNewDeal->Owner().IsActive();
}

bool UIPromoSmallBadgeStateManager::IsBubbleNewKitVisible() const {
    return bubbleNewKit->Owner().IsActive();
}

bool UIPromoSmallBadgeStateManager::NewDealOrNewKitBalloonIsActive() const {
    return bubbleNewDeal->Owner().IsActiveSelf() || bubbleNewKit->Owner().IsActiveSelf();
}

void UIPromoSmallBadgeStateManager::RefreshUI(bool isConnected) {
    isConnected_ = isConnected;
    ShowState();
}

void UIPromoSmallBadgeStateManager::ShowState() {
    const TutorialManager* tutorial = TutorialManager::Get();
    const UIRoot* root = UIRoot::Instance();
    const bool isOpen = isConnected_ && (!tutorial || tutorial->IsCompleted());
    const bool mayLure = isOpen && !(root && root->ShopScrollerPage.IsActive());
    const int count = isOpen ? NumActivePromotions() : 0;
    const bool isNewDeal = mayLure && count > 0 && state_ == State::NewDeal;
    const bool reminds = state_ == State::RedNotification && !hasSeenOffers_ && redActivations_ <= maxRedActivations_;

    const auto showBubble = [](UIPromoBadgeController& bubble, bool shown) {
        if (shown != bubble.Owner().IsActiveSelf()) shown ? bubble.OnShow() : bubble.Hide();
    };
    showBubble(*bubbleNewDeal, isNewDeal);
    showBubble(*bubbleNewKit, mayLure && !isNewDeal && newOfficialKitId_ >= 0 && !hasSeenKit_);
    Show(goldenCart, count > 0);
    Show(redNotification, isNewDeal || (mayLure && count > 0 && reminds));
    ShowNumber(tfCount, count);
    if (BadgeRewards) BadgeRewards->OnUpdatingFeedbacks();
}

// The labels of this class have text keys, and follow the language by themselves.
void UIPromoSmallBadgeStateManager::OnChangeLanguage() {
    if (BadgeRewards) BadgeRewards->OnChangeLanguage();
}

void UIPromoSmallBadgeStateManager::Signal_OnNewDealRelease() {
    footer->Signal_OnShopButtonReleasePromo();
}

void UIPromoSmallBadgeStateManager::Signal_OnNewKitRelease() {
    footer->Signal_OnShopButtonReleaseOfficialKit(newOfficialKitId_);
}
