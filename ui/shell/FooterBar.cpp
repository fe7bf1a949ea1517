#include "ui/shell/FooterBar.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/UserPlayerPrefsHandler.h"
#include "economy/balls/BallsManager.h"
#include "economy/shop/UIShopButton.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/skills/SkillsManager.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/panels/UIPromoBadgeController.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "promotions/game/VazizoPromotions.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/shell/FooterBarBalloonRewards.h"
#include "ui/shell/FooterBarNavLayout.h"
#include "ui/shell/FooterHandlerInterface.h"
#include "ui/shell/FooterManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::Button;
using engine::Color;

DESCRIBE(FooterBar) {
    FIELDS(BtnMain, BtnFriend, BtnCustomize, BtnShop, NormalColor, HighLightColor, shopButton, friendsOnlineBadgeGo,
           customizeBadgeGo, tfFriendOnlineBadge, tfCustomizeBadge, HomeIcon, HomeGlow, promoBadgeController);
    METHODS(Signal_OnHomeButtonRelease, Signal_OnFriendButtonRelease, Signal_OnCustomizeButtonRelease,
            Signal_OnShopButtonRelease, Signal_OnShopButtonReleasePromo, Signal_OnShopButtonReleaseOfficialKit);
}

void FooterBar::OnCreate() {
    ResetButtonsColor();
}

void FooterBar::OnEnable() {
    friendsNavHidden_ = GameFeatureFlags::FriendsNavButtonDisabled();
    FooterBarNavLayout::Apply(this);
}

void FooterBar::OnStart() {
    if (!page) Owner().SetActive(false);
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    if (promotions && promoBadgeController) promotions->RegisterPromoBadgeController(promoBadgeController);
}

void FooterBar::OnApplicationPause(bool) {
    UpdateStatus({}, true);
}

// --- Appearance

static void Paint(Button* button, const Color& normal, const Color& others) {
    if (button) button->colors = {normal, others, others, others, 0};
}

void FooterBar::ResetButtonsColor() {
    for (Button* button : {BtnMain.Get(), BtnFriend.Get(), BtnCustomize.Get(), BtnShop.Get()})
        Paint(button, NormalColor, NormalColor);
}

void FooterBar::HighlightButton(Button* button) {
    Paint(hightlightButton_, NormalColor, HighLightColor);
    Paint(button, HighLightColor, HighLightColor);
    hightlightButton_ = button;
}

void FooterBar::UpdateStatus(std::optional<FooterStatus> status, bool resetAll) {
    if (resetAll) ResetButtonsColor();
    if (status) state_ = *status;
    Button* friends = friendsNavHidden_ ? BtnMain : BtnFriend;
    HighlightButton(state_ == FooterStatus::main        ? BtnMain.Get()
                    : state_ == FooterStatus::friends   ? friends
                    : state_ == FooterStatus::customize ? BtnCustomize.Get()
                    : state_ == FooterStatus::shop      ? BtnShop.Get()
                                                        : nullptr);
    UpdateCustomizeButton();
    UpdateFriendButton();
    UpdateShopButton();
    UpdateBtnsForConnectionState(FooterManager::Instance()->isConnected);
}

void FooterBar::UpdateCustomizeButton() {
    int count = 0;
    if (FooterManager::Instance()->isConnected) {
        if (const auto* balls = BallsManager::Get()) count += balls->GetPossibleBallUpgradeCount();
        if (const auto* skills = SkillsManager::Get()) count += skills->GetPossibleStatUpgradeCount();
        if (const auto* stored = UserPlayerPrefsHandler::Get()) count += stored->GetNewItemsCount();
    }
    tfCustomizeBadge->SetText(engine::ToText(count));
    customizeBadgeGo->SetActive(count > 0);
}

void FooterBar::UpdateFriendButton() {
    if (!friendsOnlineBadgeGo) return;
    int count = 0;
    if (friendsNavHidden_) {
        // no badge
    } else if (!FooterManager::Instance()->isLogged) {
        const auto* stored = UserPlayerPrefsHandler::Get();
        count = stored && stored->GuestFriendBadgeShown() ? 0 : 1;  // a guest sees a 1 until the first press
    } else if (const auto* friends = PlayWithFriendsManager::Instance()) {
        count = friends->GetFriendsOnlineNumber();
    }
    tfFriendOnlineBadge->SetText(engine::ToText(count));
    friendsOnlineBadgeGo->SetActive(count > 0);
}

void FooterBar::UpdateShopButton() {
    if (shopButton) shopButton->Setup();
}

void FooterBar::UpdateBtnsForConnectionState(bool isConnected) {
    for (Button* button : {BtnFriend.Get(), BtnCustomize.Get(), BtnShop.Get()})
        if (button) button->interactable = isConnected;
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->RefreshUI(isConnected);
}

// --- Buttons

bool FooterBar::TakesTouches() const {
    return !page || engine::EventSystem::TakesTouches(*page);
}

void FooterBar::TellPage(Click click) {
    if (auto* handler = page ? page->Get<FooterHandlerInterface>() : nullptr) (handler->*click)(this);
}

void FooterBar::Signal_OnHomeButtonRelease() {
    const UIManager* manager = UIManager::Get();
    if (UIRoot::InputsEnabled() || (manager && manager->ActivePageName() == "RewardPage"))
        TellPage(&FooterHandlerInterface::OnHomeClick);
}

void FooterBar::Signal_OnFriendButtonRelease() {
    if (friendsNavHidden_ || !UIRoot::InputsEnabled()) return;
    TellPage(&FooterHandlerInterface::OnFriendClick);
    if (auto* stored = UserPlayerPrefsHandler::Get()) stored->SetGuestFriendBadgeShown(true);
    if (!FooterManager::Instance()->isLogged && friendsOnlineBadgeGo) friendsOnlineBadgeGo->SetActive(false);
}

void FooterBar::Signal_OnCustomizeButtonRelease() {
    if (UIRoot::InputsEnabled()) TellPage(&FooterHandlerInterface::OnCustomizeClick);
}

void FooterBar::Signal_OnShopButtonRelease() {
    if (!UIRoot::InputsEnabled()) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnFooterButtonSendingToShop();
    ChooseShopSection();
    TellPage(&FooterHandlerInterface::OnShopClick);
}

void FooterBar::Signal_OnShopButtonReleaseOfficialKit(int) {
    if (!UIRoot::InputsEnabled()) return;
    ForceOfficialKitsSectionInShop();
    TellPage(&FooterHandlerInterface::OnShopClick);
}

void FooterBar::ForcePomSectionInShop() {
    *UIShopScrollerPage::areaToBeShownAtStartup = "Pom";
}
void FooterBar::ForcePromoSectionInShop() {
    *UIShopScrollerPage::areaToBeShownAtStartup = "Promo";
}
void FooterBar::ForceOfficialKitsSectionInShop() {
    *UIShopScrollerPage::areaToBeShownAtStartup = "Kits";
}

// Makes the shop open at the section that the bubbles at its button announce.
void FooterBar::ChooseShopSection() {
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    if (!badges) return;
    if (badges->IsBubbleNewDealVisible()) {
        const VazizoPom* offers = VazizoPom::Instance();
        const VazizoPromotions* promotions = VazizoPromotions::Instance();
        const VazizoTierPromotions* tiers = VazizoTierPromotions::Instance();
        const VazizoStoreChanges* changes = VazizoStoreChanges::Instance();
        if (offers && (offers->ExistsActivePromo() || offers->ShouldShowExtraBadgeForPendingRequest()))
            ForcePomSectionInShop();
        else if ((promotions && !promotions->GetActiveCommonPromos().empty()) ||
                 (tiers && tiers->ShouldShowExtraBadgeForPendingRequest()))
            ForcePromoSectionInShop();
        else if (changes && !changes->GetPromoIdsWithStoreChangesForOfficialKits().empty())
            ForceOfficialKitsSectionInShop();
    }
    if (badges->IsBubbleNewKitVisible()) ForceOfficialKitsSectionInShop();
    if (badges->BadgeRewards) badges->BadgeRewards->HideExclamationPoint();
}
