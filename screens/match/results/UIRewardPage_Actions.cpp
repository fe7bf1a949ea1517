// The buttons of the results page, and the ways out of it.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/opponent/BotProfileCreator.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/MiniGameTier.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "customization/pages/UICustomizePage.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "economy/timedbags/TimedBag.h"
#include "economy/timedbags/TimedBagData.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Button.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/progress/UISpecialEventProgressPage.h"
#include "events/SpecialEventDescription.h"
#include "match/ChatManager.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/MatchFacts.h"
#include "screens/match/results/UIRewardPage.h"
#include "services/ads/InterstitialsUtils.h"
#include "social/chat/UIChat.h"
#include "social/chat/UIChatMenu.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/network/ZireriZadoruzi.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

// --- The buttons appear

void UIRewardPage::ShowRematch() {
    if (!canShowRematch_) return;
    UISound::Play("menu_rew_rematch");
    Replay(*rematchGo->Get<engine::ClipPlayer>(), 2);
    Show(rematchGo->FindChild("btRematch"),
         !ServerConnection::Instance()->OpponentDisconnect && !GameplayManager::Get()->toTheBitterEndOngoing);
}

void UIRewardPage::ShowPlayAgain() {
    UISound::Play("menu_rew_rematch");
    Replay(*playAgainGo->Get<engine::ClipPlayer>(), 2);
}

// The tutorial points at the home button after its matches.
static bool IsLedHome() {
    return MatchFacts::IsInTutorial(TutorialStates::FreeKicksUnlocked) ||
           MatchFacts::IsInTutorial(TutorialStates::BeforeTimedBagsTutorial);
}

void UIRewardPage::ShowBackBtn() {
    if (*GameManager::isInCareerMode || IsLedHome()) return Show(btBackStandard, false);
    Replay(*btBackStandard->Get<engine::ClipPlayer>(), 2);
}

void UIRewardPage::ShowCareerButton() {
    if (std::exchange(careerButtonsShown_, true)) return;
    Show(won_ ? continueCareerButton : btBackCareer, true);
    if (!won_ && isCareerSinglePlayer_) ShowPlayAgain();
}

void UIRewardPage::HideEndButtons() {
    for (const Object& button : {playAgainGo, rematchGo, shareGo}) Show(button, false);
}

// --- A rematch

// If the career has no lives left, offers to refill them and returns true.
bool UIRewardPage::AsksForCareerLives() {
    const CareerManager& career = *CareerManager::Instance();
    if (!*GameManager::isInCareerMode || career.Health >= 1 || career.IsInfiniteMatchesActive()) return false;
    UIRoot::Instance()->ShowCareerRefillPanel(true);
    return true;
}

void UIRewardPage::Signal_OnRematchRelease() {
    UISound::Click();
    const bool comesFromShop = std::exchange(rematchInsufficientFounds_, false);
    ServerConnection& server = *ServerConnection::Instance();
    const bool isRefused = rematchOpponentRefused_ || server.OpponentDisconnect || *GameManager::BotEnabled;
    if (rematchPlayerRequested_ || (!isRefused && AsksForCareerLives())) return;
    // If the rematch is refused anyway, the player doesn't need the coins for it.
    if (!isRefused && !PlayerData::Instance()->CanAfford(CurrencyType::SoftCurrency, MatchFacts::Fee(*tierData_))) {
        if (comesFromShop) return;
        rematchInsufficientFounds_ = true;
        *UIShopScrollerPage::areaToBeShownAtStartup = "Coins";
        *UIShopScrollerPage::shopOpenedFromFooter = false;
        UIRoot::Instance()->ShowToast("feedback_insufficient_funds");
        return OnSoftCurrencyPlusRelease();
    }

    rematchPlayerRequested_ = true;
    ChatManager::Get()->NotifyPlayerRematchRequested();
    chatMenu->playerChatGo->Clear();
    if (!MatchFacts::Event()) ShowBalloon(*balloonPlayerRematch, "baloon_want_to_play");
    HideEndButtons();
    if (isRefused) return StartRefusal(0.5f + engine::Random::Shared().Range(0.0f, 0.85f));
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchMakingRematch();
    rematchStartRequested_ = true;
    server.SendRematchRequest();
}

void UIRewardPage::OnRematchOpponentRequested() {
    if (MatchFacts::Event()) return;
    chatMenu->opponentChatGo->Clear();
    ShowBalloon(*balloonOpponentRematch, "baloon_rematch_yes");
}

void UIRewardPage::OnRematchOpponentRefused() {
    if (rematchPlayerRequested_) StartRefusal(0);
    rematchOpponentRefused_ = true;
    HideBalloon(*balloonOpponentRematch);
}

void UIRewardPage::StartRefusal(float delay) {
    refusal_.Stop();
    refusal_ = StartRoutine(ShowRefusal(delay));
}

engine::Routine UIRewardPage::ShowRefusal(float delay) {
    co_await engine::Seconds(delay);
    Show(balloonOpponentRematch, false);
    chatMenu->opponentChatGo->Clear();
    ShowBalloon(*balloonOpponentRefused, "baloon_rematch_no");
    LeadOn();
    co_await engine::Seconds(2.75);  // the balloons then take 0.25 to leave
    HideBalloon(*balloonPlayerRematch);
    HideBalloon(*balloonOpponentRefused);
}

// Replaces the small way back by a main button. After a win in the career there is one already.
void UIRewardPage::LeadOn() {
    if (!btBackStandard->IsActive() && !btBackCareer->Owner().IsActive()) return;
    Show(btBackStandard, false);
    Show(btBackCareer, false);
    Replay(*onwardGo->Get<engine::ClipPlayer>(), 2);
}

void UIRewardPage::ShowBalloon(engine::SceneObject& balloon, const char* sound) {
    Replay(*balloon.Get<engine::ClipPlayer>());
    UISound::Play(sound);
}

void UIRewardPage::HideBalloon(engine::SceneObject& balloon) {
    balloon.Get<engine::ClipPlayer>()->Play("balloon_leaves");  // the clip hides it at its end
}

// --- The same stage again, or the event's next match

void UIRewardPage::Signal_OnPlayAgainRelease() {
    UISound::Click();
    if (AsksForCareerLives()) return;
    careerRetryRequested_ = true;
    HideEndButtons();
    UIFader::FadeToBlack(0, 0);
    GameManager::Instance()->SetGameplayTypeForOffgame(GameplayTypes::Practice);
    GameManager::Instance()->CurrentTierId = 1;
    StageGraphicManager::Instance()->LoadStage("Stage_02", true, true, true, &UIRewardPage::StartMiniGame);
}

void UIRewardPage::LaunchGameplay() {
    startGameplayTimer_ = engine::Time::UnscaledNow() + 0.1f;
}

void UIRewardPage::StartMiniGame() {
    GameManager& game = *GameManager::Instance();
    const auto tier = MiniGameTier(*game.CurrentCareerStageData);
    ServerConnection::Instance()->state = ClientState::Playing;
    UIManager::Get()->GoToPage("");  // leaving the results ends the gameplay, so it must come before the new start
    game.SetupForOffgame(false, false);
    game.StartGameplay(tier, 1);
    UIManager::Get()->GoToPage("IngamePage");
}

void UIRewardPage::Signal_OnCareerTryAgainRelease() {
    careerTriedAgain_ = careerRetryRequested_ = true;
    UISound::Click();
    CareerManager::Instance()->UpdateCareerDataAfterMatch(false);
    GameManager& game = *GameManager::Instance();
    game.StartGameplay(ConfigurationManager::Instance()->tiersData.Get(game.CurrentTierId), 1);
}

void UIRewardPage::Signal_OnNextMatchRelease() {
    UISound::Click();
    GameManager::Instance()->StartSpecialEventGame(tierData_->gameplayType == GameplayTypes::TargetRace);
}

// --- Leaving

void UIRewardPage::Signal_OnBackReleaseNew() {
    if (IsLevelUpPopupDue() || (extraLifeInTournament_ && !extraLifeInTournamentPopupShown_) || !Press()) return;
    if (!*GameManager::isInCareerMode && !*GameManager::wasInCareerModeBefore) {
        if (const std::string page = BackDestination(); !page.empty())
            InterstitialsUtils::ShowAdBreakOrGoToPage(page, true);
        return;
    }
    if (ServerConnection::Instance()->exceptionCatched) return ServerConnection::Instance()->LoginToServer();
    *GameManager::isInCareerMode = *UICareer3DPage::FromReward = true;
    InterstitialsUtils::ShowAdBreakOrGoToPage("Career3DPage", true);
}

std::string UIRewardPage::BackDestination() const {
    const auto event = MatchFacts::Event();
    if (!event) return "MainPage";
    const std::string& tag = event->thisEvent->customEventTag;
    std::string page;
    if (event->IsInOngoingState(true) || (event->IsInLastChanceState() && !event->IsInUIEndedState())) {
        if (won_ && IsEventProgressDue()) return "";
        *UISpecialEventProgressPage::AnimateEntrance = false;
        if (event->isPlaying) page = CustomViewManager::Get()->GetSpecialEventProgressPageName(tag);
    } else {
        page = CustomViewManager::Get()->GetSpecialEventBufferRewardPageName(tag);
    }
    return page.empty() ? "MainPage" : page;
}

bool UIRewardPage::CanUseHomeButton() const {
    if (IsLedHome() && feeDone_) return true;
    if (IsLevelUpPopupDue()) return feeDone_ && TimeManager::time() - enterTimer_ >= 5;
    return !IsEventProgressDue();
}

void UIRewardPage::Signal_OnHomeRelease() {
    if (CanUseHomeButton() && Press(IsLedHome() && feeDone_ ? Gate::None : Gate::Valid))
        InterstitialsUtils::ShowAdBreakOrGoToPage("MainPage", false);
}

void UIRewardPage::Signal_OnFriendRelease() {
    const bool isSocial = PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::facebook;
    if (!Press(Gate::Valid, isSocial ? "click" : "menu_click")) return;
    if (!isSocial) return UIRoot::Instance()->ShowFacebookInviteLoginPanel();
    InterstitialsUtils::ShowAdBreakOrGoToPage("PlayWithFriendsPage", false);
}

void UIRewardPage::Signal_OnCustomizeRelease() {
    if (!Press()) return;
    *UICustomizePage::prevPage = "RewardPage";
    InterstitialsUtils::ShowAdBreakOrGoToPage("HubPage", false);
}

void UIRewardPage::Signal_OnShopRelease() {
    *UIShopScrollerPage::shopOpenedFromFooter = true;
    InterstitialsUtils::ShowAdBreakOrGoToPage("ShopScrollerPage", false);
}

void UIRewardPage::OnSoftCurrencyPlusRelease() {
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

void UIRewardPage::GoToOpenBagPage(const std::shared_ptr<TimedBag>& bag) {
    isOpeningBagPage_ = *UIOpenBagPage::FromReward = true;
    UIOpenBagPage::SetOpenSingleBagMode();
    const BagCategory category = bag->data->Category;
    *UIShopPopup::SelectedBagCategory = category == BagCategory::tutorial ? BagCategory::timedCommon : category;
    GameManager::GoToPage("OpenBagPage");
}

// --- The footer

static void EndChallenge() {
    if (auto* friends = PlayWithFriendsManager::Instance()) friends->ChallengeActive = false;
}

void UIRewardPage::OnHomeClick(FooterBar* /*sender*/) {
    EndChallenge();
    Signal_OnHomeRelease();
}

void UIRewardPage::OnFriendClick(FooterBar* /*sender*/) {
    EndChallenge();
    if (!IsLevelUpPopupDue() && !IsEventProgressDue()) Signal_OnFriendRelease();
}

void UIRewardPage::OnCustomizeClick(FooterBar* /*sender*/) {
    EndChallenge();
    if (!IsLevelUpPopupDue() && !IsEventProgressDue()) Signal_OnCustomizeRelease();
}

void UIRewardPage::OnShopClick(FooterBar* /*sender*/) {
    EndChallenge();
    if (IsLevelUpPopupDue() || IsEventProgressDue()) return;
    DeclineRematch();
    Signal_OnShopRelease();
}

// --- The opponent, sharing and the chat

// Plays the click and returns true, or shows the network error and returns false.
static bool PressOnline() {
    if (engine::DeviceProfile::Current().reachability != engine::Reachability::None &&
        ServerConnection::Instance()->CanSendRequest())
        return Press(Gate::None);
    GameManager::Instance()->OnNetworkNotReachable();
    return false;
}

void UIRewardPage::Signal_OnOpponentProfileRelease() {
    if (*BotProfileCreator::enableOpponentProfile && IsLevelUpOver() && !IsEventProgressDue() && PressOnline())
        UIRoot::Instance()->ShowUserInfoPanelForOpponent(true);
}

void UIRewardPage::Signal_OnOpponentInfoRelease() {
    if (IsLevelUpOver()) PressOnline();
}

void UIRewardPage::Signal_OnFacebookShareRelease() {
    UISound::Click();
    const std::string message =
        engine::Replace(Translate("fb_share_victory"), "$n", TurnManager::Instance()->opponentName);
    shareOnFacebookBtn->interactable = false;
    ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (network && network->IsLoggedIn()) return network->SafeFeed(message, [](bool) {});

    UIRoot::Instance()->PrepareShareForFacebookAcquisition(true, message, "won_match");
    LoginManager::Instance()->LoginWithFacebook(
        ConnectionSituation::FacebookFromShare, [button = shareOnFacebookBtn](bool success) {
            if (button) button->interactable = true;
            if (!success) UIRoot::Instance()->PrepareShareForFacebookAcquisition(false, "", "won_match");
        });
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}

void UIRewardPage::Signal_OnTwitterShareRelease() {
    UISound::Click();
    shareOnTwitterBtn->interactable = false;
}

void UIRewardPage::Signal_OnChatScrollerItemChanged(int index) {
    chatMenu->UpdateChatPoints(index);
}

void UIRewardPage::OnShowingChat() {
    btBackCareer->interactable = continueCareerButton->interactable = false;
}

void UIRewardPage::OnHidingChat() {
    btBackCareer->interactable = continueCareerButton->interactable = true;
}

// --- Functions for other classes

void UIRewardPage::ToggleLoading(bool value) {
    Show(loadingBG, value);
}

void UIRewardPage::ResetComingBackFromShop() {
    returningFromShop_ = true;
    Show(flyerExp, false);
    Show(flyerLevelUp, false);
    coinsAnim->ResetAll();
}

void UIRewardPage::OnCollectLevelUpReward(int amount, bool isCash) {
    UICurrencyBar& bar = *CurrencyBarManager::Get()->CurrencyBar();
    if (isCash)
        bar.SetSoftCurrencyValue(cashOnEnter_ + (won_ ? cashPrize_ : 0) + amount);
    else
        bar.SetHardCurrencyValue(goldOnEnter_ + amount);
}
