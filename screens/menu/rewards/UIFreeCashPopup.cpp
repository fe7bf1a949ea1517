#include "screens/menu/rewards/UIFreeCashPopup.h"

#include <algorithm>
#include <string>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/rewards/UIAcquisitionFeedbackPopup.h"
#include "economy/shop/sections/UIShopDailyOffersSection.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/ads/ProgressiveRewardAdContent.h"
#include "services/ads/VideoAdsData.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/scrollers/UIScrollableArea.h"
#include "ui/shell/FooterBarBalloonRewards.h"
#include "ui/Show.h"
#include "ui/text/MultiAspectTitle.h"
#include "ui/UIRoot.h"

using Vosk::Core::StringUtils;

DESCRIBE(UIFreeCashPopup, UIWindow) {
    FIELDS(freeCashTitleGO, freeCashContentGO, collectNowGo, timerGo, loginFbGo, watchVideoGo, tfCollectTimer,
           tfCollectNowRewardAmount, tfLoginOnFb, tfLoginOnFbRewardAmount, tfWatchVideoRewardAmount);
    FIELDS(freeRewardsTimerDescription, freeRewardsTimerTime, freeCashTitle, freeRewardsTitle, freeCashContentBg,
           freeRewardsContent, freeRewardsTimer, progressiveRowTemplate);
    METHODS(Signal_OnCollectNowRelease, Signal_OnLoginWithFacebookRelease, Signal_OnWatchVideoRelease,
            Signal_OnSpinAndWinRelease, CollectProgressiveReward);
}

// nullptr unless the ladder is switched on.
static const vazizo::video_progressive* VideoLadder() {
    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    return videos && videos->ShouldShowVideoButtonForProgressiveRewards() ? videos->ProgressiveVideoAdsCurrent()
                                                                          : nullptr;
}

static void LetLadderStartAnew(bool allowed) {
    if (ZazivoDuradAri* videos = ZazivoDuradAri::Instance()) videos->SetCanResetCooldownForProgressiveVideoAds(allowed);
}

bool UIFreeCashPopup::OffersLoginPrize() {
    return GameSettings::ShowFreeCoinsFacebookLogin() &&
           PlayerData::Instance()->loginData.realm != vazizo::create_session::realm_enum::facebook;
}

// True until the prize's window begins to close. Then this one appears, and the page stays dim in between.
static bool WaitsForPrize() {
    const auto& prize = UIRoot::Instance()->acquisitionFeedbackGo;
    return prize.IsActive() && prize->Get<engine::Animator>()->GetBool("entering");
}

void UIFreeCashPopup::OnShow() {
    // If the prize appears while this window is closing, this one closes first, and opens again behind the prize.
    returns_ = exiting && UIRoot::Instance()->acquisitionFeedbackGo.IsActive();
    if (returns_) return;
    Show(freeCashContentGO, !*FromShop);
    Show(loginFbGo, OffersLoginPrize());
    Show(watchVideoGo, false);
    tfLoginOnFb->SetText(Translate("menu_login_fb_prize", ""));
    ShowNumber(tfLoginOnFbRewardAmount, ConfigurationManager::Instance()->GetFacebookBonusValue());
    UpdateBonus();
    UpdateVideoAdsBtn();
    Enter();
    const bool waits = WaitsForPrize();
    Anim()->SetSpeed(waits ? 0 : 1);
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_ENTER_FREE_CASH);
    if (!waits) GameAudioManager::Instance()->PlaySound("menu_panel", 0.75f);
    isCollectingReward_ = false;
    HandleProgressiveRewardModule();
    VazizoAnalyticsEvents::Instance()->OnVideoAdsPopupShown();
}

void UIFreeCashPopup::OnFrame() {
    if (Anim()->Speed() == 0 && !WaitsForPrize()) Anim()->SetSpeed(1);
    if (exiting) return;
    UpdateBonus();
    UpdateCooldown();
}

void UIFreeCashPopup::UpdateBonus() {
    const GameManager& game = *GameManager::Instance();
    const bool ready = game.IsFreeCoinsBonusReady(true);
    Show(collectNowGo, ready);
    Show(timerGo, !ready);
    tfCollectNowRewardAmount->SetText("+" + StringUtils::FormatGroupSeparator(game.FreeCoinsBonusAmount()));
    if (ready) return;
    const float left = game.TimeToNextFreeCoinsBonus();
    tfCollectTimer->SetText(left < 0 ? "--:--:--"
                                     : Translate("freecash_collect_in") + " " + UIRoot::SecondsToTimeString(left));
}

void UIFreeCashPopup::UpdateVideoAdsBtn() {
    WatchVideoRewardAmount = ConfigurationManager::Instance()->VideoAds_GetRewards(VideoAdsType::freeCoin);
    tfWatchVideoRewardAmount->SetText(engine::Str("+", WatchVideoRewardAmount));
}

// --- The ladder of video prizes

void UIFreeCashPopup::HandleProgressiveRewardModule() {
    Show(freeRewardsContent, true);
    ShowLadder(InstantiateProgressiveRewards(false));
    const std::string resetIn = Translate("reset_in");
    freeRewardsTimerDescription->SetText(resetIn.substr(0, resetIn.find(':')));
    UpdateCooldown();
}

void UIFreeCashPopup::ShowLadder(bool shown) {
    Show(freeCashTitleGO, !shown || !*FromShop);
    freeCashTitle->SetAspect(!shown);
    Show(freeCashContentBg, !shown);
    Show(freeRewardsTitle, shown);
    freeRewardsTitle->SetAspect(false);
    Show(freeRewardsContent, shown);
    Show(freeRewardsTimer, shown);
}

bool UIFreeCashPopup::InstantiateProgressiveRewards(bool refreshAnimation) {
    while (engine::SceneObject* old = freeRewardsContent->Child(0)) old->DestroyNow();
    rungs_.clear();
    const vazizo::video_progressive* ladder = VideoLadder();
    if (!ladder) return false;
    const auto& prizes = ladder->prize_list;
    for (auto prize = prizes.begin(); prize != prizes.end(); ++prize) {
        const auto earlier = std::ranges::count(prizes.begin(), prize, prize->type, &vazizo::prize_item::type);
        auto* rung =
            engine::World::Clone(*progressiveRowTemplate, freeRewardsContent)->Get<ProgressiveRewardAdContent>();
        rung->Setup(ladder->prize_index, static_cast<int>(rungs_.size()), *prize, static_cast<int>(earlier),
                    refreshAnimation);
        rungs_.emplace_back(rung);
    }
    return !rungs_.empty();
}

void UIFreeCashPopup::UpdateCooldown() {
    if (!freeRewardsTimer->IsActiveSelf()) return;
    const int left = ZazivoDuradAri::Instance()->ProgressiveVideoAdsCooldown();
    Show(freeRewardsTimerDescription, left >= 0);
    Show(freeRewardsTimerTime, left >= 0);
    if (left >= 0) freeRewardsTimerTime->SetText(UIRoot::SecondsToTimeString(static_cast<float>(left)));
}

void UIFreeCashPopup::RefreshProgressiveRewards() {
    if (freeRewardsContent->IsActiveSelf() && !InstantiateProgressiveRewards(true)) ShowLadder(false);
}

void UIFreeCashPopup::CollectProgressiveReward() {
    if (std::exchange(isCollectingReward_, true)) return;
    LetLadderStartAnew(false);
    VazizoAnalyticsEvents::Instance()->OnVideoAdsProgressiveAction();
    ZazivoDuradAri::Instance()->RequestVideoAds(ZazivoDuradAri::progressiveRewardPlacement);
}

void UIFreeCashPopup::ProgressiveRewardSuccess() {
    isCollectingReward_ = false;
    const vazizo::video_progressive* ladder = VideoLadder();
    if (!ladder) return;
    for (size_t i = 0; i < std::min(rungs_.size(), ladder->prize_list.size()); ++i)
        rungs_[i]->Animate(ladder->prize_index, static_cast<int>(i), ladder->given_items);
}

void UIFreeCashPopup::OnProgressiveRewardCollectAnimationEnded() {
    LetLadderStartAnew(true);
}

// --- Buttons

void UIFreeCashPopup::Signal_OnCollectNowRelease() {
    if (!Press()) return;
    VazizoAnalyticsEvents::Instance()->OnUIFreeCoinsButtonClick();
    const UIPromoSmallBadgeStateManager* badges = UIPromoSmallBadgeStateManager::Instance();
    if (badges && badges->BadgeRewards) badges->BadgeRewards->HideRewardBalloon();
    if (auto* achievements = AchievementsManager::Instance())
        achievements->AchievementEvent("free_coins", {{"amount", GameManager::Instance()->FreeCoinsBonusAmount()}});
    ServerConnection::Instance()->SendFreeCoinsRequest(true);
    ClosePopupInternal();
}

void UIFreeCashPopup::Signal_OnCloseRelease() {
    if (!Press()) return;
    ClosePopupInternal();
    const vazizo::video_progressive* ladder = VideoLadder();
    if (!ladder || !ZazivoDuradAri::Instance()->VideoAdsAreEnabled() ||
        ladder->prize_index + 1 >= std::ssize(ladder->prize_list))
        return;
    VazizoAnalyticsEvents::Instance()->OnVideoAdsProgressiveAction();
    VazizoAnalyticsEvents::Instance()->OnVideoAdsSuggestionClosed(ZazivoDuradAri::progressiveRewardPlacement);
}

void UIFreeCashPopup::Signal_OnLoginWithFacebookRelease() {
    if (!Press()) return;
    VazizoAnalyticsEvents::Instance()->OnUIFreeCashFacebookLogin();
    if (PlayerData::Instance()->loginData.realm != vazizo::create_session::realm_enum::guest) return;
    TellPage("LoginWithFacebookWithPrize");
    ClosePopupInternal();
}

void UIFreeCashPopup::Signal_OnWatchVideoRelease() {
    if (Press()) ClosePopupInternal();
}

void UIFreeCashPopup::Signal_OnSpinAndWinRelease() {
    if (!Press(Gate::Valid, "")) return;
    if (const UIScreenOf<UIMainPage>& page = UIRoot::Instance()->MainPage; page.IsActive()) page->OnSpinWinClick();
    ClosePopupInternal();
}

void UIFreeCashPopup::ClosePopupInternal() {
    const UIScreenOf<UIShopScrollerPage>& shop = UIRoot::Instance()->ShopScrollerPage;
    if (!Close() || !*FromShop || !shop) return;
    for (UIScrollableArea* area : shop->shopScroller->GetScrollableAreas())
        if (auto* offers = dynamic_cast<UIShopDailyOffersSection*>(area)) offers->FreeRewardItemUpdate();
}

void UIFreeCashPopup::OnLeft() {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_LEAVE_FREE_CASH);
    LetLadderStartAnew(true);
    if (returns_) return OnShow();
    UIRoot::Instance()->RemoveFreeCashPopup();
}
