#include "social/profile/UIUserPanel.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/settings/GameFeatureFlagsUI.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "core/TimeSource.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/text/TextTags.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/UIImage.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/menu/main/MenuActions.h"
#include "services/ads/ZazivoDuradAri.h"
#include "social/gifts/VazizoGifts.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/Press.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/widgets/UIBar.h"

DESCRIBE(UIUserPanel) {
    FIELDS(tfUserName, tfStarsValue, avatarImage, avatarDisabledImage, strokeImage, strokeDisabledColor, bar,
           ProfileButton, LeaderboardButton, LeaderboardButtonLarge, FreecoinsButton, AchievementBadgeButton,
           GiftButton, UpperButtonImage1, UpperButtonImage2, UpperPanelIcon, LowerPanelIcon, UpperButtonTitle,
           UpperButtonSubtitle, LowerButtonTitle, UpperPanelIconAnimation, UpperButtonActiveAnimation, baloonComingSoon,
           giftBadgeOldPanel, giftBadgeNewPanel, badgeGift, achievementsBadgeGo, tfGiftsValue, tfAchievementsValue,
           defaultAbTest, firstAbTest, extraLocalizedText);
    METHODS(Signal_OnUserProfileClick, Signal_OnLeaderboardsClick, Signal_OnGiftClick, Signal_OnFreeCoinsClick,
            Signal_OnFreeCoinsClick_New, Signal_OnFreeCoinsClick_Old, OnBackButtonAction, UpdateAchievementsBadge,
            SetupUserPanel);
}

static constexpr int kMostOnBadge = 9;

void UIUserPanel::OnCreate() {
    SetupFreeCoins(true);
}

void UIUserPanel::OnEnable() {
    if (VazizoGifts* gifts = VazizoGifts::Instance()) gifts->UiRefreshRequestEvents().AddListener(this);
    freeCoinsOpenShop_ = ConfigurationManager::Instance()->DailyDealsSectionOpenedByFreeCoinsBtnIsEnabled();
}

void UIUserPanel::OnDisable() {
    if (VazizoGifts* gifts = VazizoGifts::Instance()) gifts->UiRefreshRequestEvents().RemoveListener(this);
    giftBadgeMotion_.Stop();
}

void UIUserPanel::OnFrame() {
    sinceRefresh_ += engine::Time::Delta();
    if (sinceRefresh_ <= 0.5f || !menus::IsOnline()) return;
    sinceRefresh_ = 0;
    SetupFreeCoins(false);
}

// --- What it shows

void UIUserPanel::SetupUserPanel(std::optional<bool> isConnected) {
    ShowText(LowerButtonTitle, Translate("leaderboards"));
    for (LocalizedRtlText* text : extraLocalizedText) text->Localize();
    ShowPlayer();
    if (baloonComingSoon) {
        baloonComingSoon->Get<engine::CanvasGroup>()->SetAlpha(1);
        baloonComingSoon->Owner().FindChild("tfValue")->Get<engine::Text>()->SetKey("leaderboards_coming_soon");
        baloonComingSoon->Stop();
        Show(baloonComingSoon, false);
    }
    SetupFreeCoins(true);
    SetUsable(isConnected.value_or(menus::IsOnline()));
    UpdateGiftBadge();
    UpdateAchievementsBadge();
    const bool isNew = ConfigurationManager::Instance()->NewUserPanelIsEnabled();
    Show(firstAbTest, isNew);
    Show(defaultAbTest, !isNew);
    GameFeatureFlagsUI::ApplyUserPanel(this);
}

void UIUserPanel::ShowPlayer() {
    const PlayerData* player = PlayerData::Instance();
    if (!player->dataPlayerReady) {
        tfUserName->SetText("---");
        tfStarsValue->SetText("--");
        return bar->Init(0, 1);
    }
    const PlayerData::UserData& user = player->userData;
    tfUserName->SetText(engine::NeutraliseTags(user.diplay_name));
    ShowNumber(tfStarsValue, LevelPerceptionManager::Get()->GetVisiblePlayerLevel(user.id, user.Level()));
    const int needed = ConfigurationManager::Instance()->GetXPToNextLevel();
    if (needed > 0)
        bar->Init(user.xp, needed);
    else
        bar->Init(1, 1);  // the highest level
}

void UIUserPanel::SetupAvatar() {
    avatarImage->SetSprite(UIData::OwnAvatar());
}

void UIUserPanel::SetUsable(bool usable) {
    for (engine::Button* button : {ProfileButton, LeaderboardButton, LeaderboardButtonLarge, FreecoinsButton,
                                   AchievementBadgeButton, GiftButton})
        if (button) button->interactable = usable;
    Show(avatarDisabledImage, !usable);
    strokeImage->SetColor(usable ? engine::Color{1, 1, 1, 1} : strokeDisabledColor);

    const engine::SceneObject* giftIcon = GiftButton->Owner().FindChild("Icon");
    for (engine::Graphic* graphic : std::initializer_list<engine::Graphic*>{
             LeaderboardButton->Get<engine::Graphic>(), FreecoinsButton->Get<engine::Graphic>(), UpperButtonSubtitle,
             UpperButtonTitle, UpperPanelIcon, LowerPanelIcon, LowerButtonTitle,
             giftIcon ? giftIcon->Get<engine::Graphic>() : nullptr})
        if (graphic) graphic->SetAlpha(usable ? 1 : 0.6f);
    if (!usable) UpperButtonSubtitle->SetText(Translate("freecash_collect_now"));
}

// --- Free coins

static bool HasVideoRewards() {
    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    return videos && videos->ShouldShowVideoButtonForProgressiveRewards() && !videos->IsProgressivePrizeCompleted();
}

void UIUserPanel::SetupFreeCoins(bool forceSetup) {
    const GameManager* game = GameManager::Instance();
    const FreeCoinsLook look = game->IsFreeCoinsBonusReady(false) ? FreeCoinsLook::Collect
                               : HasVideoRewards()                ? FreeCoinsLook::Videos
                                                                  : FreeCoinsLook::Waiting;
    if (forceSetup || look != look_) ShowFreeCoins(look);
    if (look != FreeCoinsLook::Waiting) return;
    const float left = game->TimeToNextFreeCoinsBonus();
    UpperButtonSubtitle->SetText(left < 0 ? Translate("freecash_collect_now") : UIRoot::SecondsToTimeString(left));
}

static void RestartClip(engine::ClipPlayer& player, bool playing) {
    player.Stop();
    player.Sample({}, 0);
    if (playing) player.Play();
}

void UIUserPanel::ShowFreeCoins(FreeCoinsLook look) {
    look_ = look;
    const bool isVideos = look == FreeCoinsLook::Videos;
    UpperButtonTitle->SetText(Translate(isVideos ? "video_ads_progressive_title" : "menu_free_coins"));
    UpperButtonTitle->Set<&engine::TextStyle::lineSpacing>(isVideos ? 1 : 0.65f);
    UpperButtonTitle->OwnRect().SetHeight(isVideos ? 70 : 33);
    Show(UpperButtonSubtitle, !isVideos);
    UpperButtonSubtitle->SetText(Translate("freecash_collect_now"));
    Show(UpperButtonImage1, !isVideos);
    Show(UpperButtonImage2, isVideos);
    if (look != FreeCoinsLook::Waiting) UpperPanelIcon->SetAlpha(1);
    Show(UpperPanelIconAnimation, look == FreeCoinsLook::Collect);
    RestartClip(*UpperPanelIconAnimation, look == FreeCoinsLook::Collect);
    RestartClip(*UpperButtonActiveAnimation, look != FreeCoinsLook::Waiting);
}

// --- Badges

void UIUserPanel::UpdateGiftBadge() {
    const VazizoGifts* gifts = VazizoGifts::Instance();
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    const int count = std::clamp(gifts ? gifts->GetInboxCount() : 0, 0, kMostOnBadge);
    for (engine::Text* label : tfGiftsValue) ShowNumber(label, count);
    Show(badgeGift, count > 0);

    engine::SceneObject* badge =
        ConfigurationManager::Instance()->NewUserPanelIsEnabled() ? giftBadgeNewPanel : giftBadgeOldPanel;
    if (!badge) return;
    const bool wasShown = badge->IsActiveSelf();
    const bool shown = count > 0 && menus::IsOnline() && network && network->IsLoggedIn();
    badge->SetActive(shown);
    if (giftBadgeMotion_.IsRunning() && shown) return;
    giftBadgeMotion_.Stop();
    badge->SetLocalScale(shown ? engine::Vector3::One() : engine::Vector3());
    if (shown && !wasShown && Owner().IsActive()) giftBadgeMotion_ = StartRoutine(PopUp(badge));
}

engine::Routine UIUserPanel::PopUp(engine::Ref<engine::SceneObject> badge) {
    constexpr float kSeconds = 0.3f;
    for (float t = 0; t < kSeconds; t += engine::Time::Delta()) {
        badge->SetLocalScale(engine::Vector3::One() * Vosk::Math::VoskEasing::EaseOutBack(t, 0, 1, kSeconds));
        co_await engine::NextFrame();
    }
    badge->SetLocalScale(engine::Vector3::One());
}

void UIUserPanel::UpdateAchievementsBadge() {
    const AchievementsManager* achievements = AchievementsManager::Instance();
    const int count = achievements ? achievements->GetCollectableAchievementsCount(false) : 0;
    Show(achievementsBadgeGo, count > 0);
    ShowNumber(tfAchievementsValue, std::clamp(count, 0, kMostOnBadge));
}

engine::Routine UIUserPanel::ShowingComingSoon() {
    constexpr float kStay = 1, kFade = 0.3f;  // seconds
    engine::Ref<engine::CanvasGroup> group = baloonComingSoon->Get<engine::CanvasGroup>();
    group->SetAlpha(1);
    Show(baloonComingSoon, true);
    RestartClip(*baloonComingSoon, true);
    const float fadeStart = baloonComingSoon->Find()->Length() + kStay;
    for (float t = 0; t < fadeStart + kFade; t += UIManager::Get()->UITimeSource()->DeltaTime()) {
        if (t > fadeStart) group->SetAlpha(Vosk::Math::VoskEasing::EaseInCubic(t - fadeStart, 1, -1, kFade));
        co_await engine::NextFrame();
    }
    baloonComingSoon->Stop();
    group->SetAlpha(1);
    Show(baloonComingSoon, false);
}

// --- Buttons

static bool IsBagLessonOn() {
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && tutorial->IsTimedBagTutorialBlockingMainMenu();
}

bool UIUserPanel::HasRested() const {
    return TimeManager::time() - lastClickTime_ >= 1;
}

void UIUserPanel::Signal_OnUserProfileClick() {
    if (!UIManager::Get()->FrontPopup() && Press(Gate::Inputs)) UIRoot::Instance()->ShowUserProfile();
}

void UIUserPanel::Signal_OnLeaderboardsClick() {
    if (GameFeatureFlags::MainMenuLeaderboardDisabled() || !HasRested() || IsBagLessonOn() || !Press(Gate::Inputs))
        return;
    UIManager::Get()->PushPopup("LeaderboardPopup");
    lastClickTime_ = TimeManager::time();
}

void UIUserPanel::Signal_OnGiftClick() {
    if (GameFeatureFlags::MainMenuGiftButtonDisabled() || !UIRoot::InputsEnabled() || !HasRested() || IsBagLessonOn())
        return;
    Press(Gate::None);
    *goingToGiftingPage = true;
    const std::string page = UIManager::Get()->ActivePageName();
    if (page == "MainPage" || page == "TiersPage") UIManager::Get()->ActivePage()->Owner().Send("PlayWithFriendsClick");
}

void UIUserPanel::Signal_OnFreeCoinsClick() {
    if (freeCoinsOpenShop_)
        Signal_OnFreeCoinsClick_New();
    else
        Signal_OnFreeCoinsClick_Old();
}

void UIUserPanel::Signal_OnFreeCoinsClick_New() {
    if (GameFeatureFlags::MainMenuFreeCoinsDisabled() || !Press(Gate::Inputs)) return;
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnFreeCoinsButtonSendingToShop();
    menus::OpenShop(false, "DailyDeals");
}

void UIUserPanel::Signal_OnFreeCoinsClick_Old() {
    if (GameFeatureFlags::MainMenuFreeCoinsDisabled() || !HasRested() || !Press(Gate::Inputs)) return;
    UIRoot::Instance()->ShowFreeCashPopup(false);
    lastClickTime_ = TimeManager::time();
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIFreeCoinsPopupEnter();
}
