#include "screens/match/results/UIRewardPage.h"

#include <algorithm>

#include "analytics/VazizoABTests.h"
#include "analytics/VazizoAdjust.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/PlayerData.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "app/StoredCredentials.h"
#include "career/CareerStageData.h"
#include "career/lives/CareerHealthBarHandler.h"
#include "career/map/Career3DManager.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/bags/BagData.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/SpecialEventsManager.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendService.h"
#include "match/ChatManager.h"
#include "match/GameplayManager.h"
#include "match/MiniGameData.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/offers/OfflinePromoManager.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/packs/PromoManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/user_data.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "screens/match/results/MedalAnimationHandler.h"
#include "screens/match/results/UIRewardBag.h"
#include "screens/match/results/UIRewardElements.h"
#include "screens/match/UIMatchCard.h"
#include "screens/match/UIMatchHeader.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/chat/UIChatMenu.h"
#include "stage/camera/CameraManager.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

DESCRIBE(UIRewardPage, UIMenuPage) {
    FIELDS(anim, header, playerCard, opponentCard, versusImg, opponentProfileButton, healthBarAnchor,
           progressPanelContainer, loadingBG, jackpotGo, coinsIco, tfJackpot, coinsAnim);
    FIELDS(winnerPlayerAnimation, winnerRaysPlayerAnimation, winnerMatchPlace, winnerMiniGamePlace,
           winnerOpponentAnimation, winnerRaysOpponentAnimation, winnerFx, expBar, expBarImage, expBarCurve, flyerExp,
           flyerLevelUp, timedBag);
    FIELDS(shareGo, playAgainGo, rematchGo, onwardGo, shareOnFacebookBtn, shareOnTwitterBtn, btBackStandard,
           FooterBarCareer, btBackCareer, continueCareerButton, balloonPlayerRematch, balloonOpponentRematch,
           balloonOpponentRefused, chatMenu);
    METHODS(Signal_OnRematchRelease, Signal_OnPlayAgainRelease, Signal_OnCareerTryAgainRelease,
            Signal_OnNextMatchRelease, Signal_OnBackReleaseNew, Signal_OnHomeRelease, Signal_OnFriendRelease,
            Signal_OnCustomizeRelease, Signal_OnShopRelease, Signal_OnOpponentProfileRelease,
            Signal_OnOpponentInfoRelease, Signal_OnFacebookShareRelease, Signal_OnTwitterShareRelease,
            Signal_OnChatScrollerItemChanged, Signal_OnBalloonChatRelease);
    METHODS(OnSoftCurrencyPlusRelease, OnHardCurrencyPlusRelease, OnPlayerDataReceived, LaunchGameplay, OnShowingChat,
            OnHidingChat, ResetComingBackFromShop, ForceClose, OnPopupOpened, OnPopupClosed, OnLevelUpCompleted,
            ToggleLoading, SetupElements, ShowBackBtn);
}

static float BallBonusPercent(BallBonusType type) {
    const BallsBonuses* bonuses = BallsBonuses::Get();
    return bonuses ? bonuses->GetBallBonusValueByType(type) : 0;
}

static bool KnowsTimedBags() {
    return MatchFacts::IsTutorialDone(TutorialStates::OpenTimedBagsTutorial);
}

// --- Showing

void UIRewardPage::Signal_OnShow() {
    const bool resumes = std::exchange(*justReturned, false);
    const CareerStageData* stage = MatchFacts::Stage();
    tierData_ = GameManager::Instance()->CurrentTierData;
    won_ = ServerConnection::Instance()->CurrentEndGameStatus.GetGameWon();
    isCareerSinglePlayer_ = stage && stage->stageType == CareerStageTypes::single;

    EnterMenus();
    SetupEventProgress();
    SetupCurrencyBar();
    SetupCards();
    SetupResult();
    header->Show(tierData_);
    if (resumes) return ResumePresentation();

    SettlePrize();
    ComputeExperience();
    BeginPresentation();
    ServerConnection& server = *ServerConnection::Instance();
    server.GetUserInfo();
    ReportMatch();
    DecideTimedBag();

    ChatManager::Get()->InitializeRewardChat();
    chatMenu->Setup(isCareerSinglePlayer_);
    chatMenu->SetChatButtonActive(!isCareerSinglePlayer_ && !server.OpponentDisconnect &&
                                  !GameplayManager::Get()->toTheBitterEndOngoing && KnowsTimedBags());
    server.CheckChatMsgOutsideReward();
}

void UIRewardPage::EnterMenus() {
    AppStateManager::Report(StateManagement::State::RewardPage);
    ChatManager::Get()->ChatActive = true;
    UIBackgroundController::Instance()->ResumeRendering();
    UIRoot::SetInputsEnabled(true);
    UIRoot::Instance()->RemoveWaitingMiniPanel();
    AssetBundleDownloadsManager::ResumeAssetBundles();
    GameManager::Instance()->SetupForOffgame(true, false);
    MatchFacts::State().cameraManager->cam()->SetEnabled(false);
    if (UIFader::IsActive()) UIFader::FadeToTransparent(0.3f);

    Setup();
    ShowFooters();
    TutorialManager* tutorial = TutorialManager::Get();
    if (tutorial && tutorial->IsFreeKicksNavBarTutorialActive()) tutorial->ShowNavBarHomeTutorial();

    *CanUnloadBundles = *UICareer3DPage::FromReward = true;
    isOpeningBagPage_ = careerButtonsShown_ = careerTriedAgain_ = false;
    canShowRematch_ = MatchFacts::IsChallenge() || KnowsTimedBags();
    startGameplayTimer_ = winnerFxTimer_ = -1;
    refusal_.Stop();
    Show(winnerFx, false);
    Show(continueCareerButton, false);
    Show(btBackCareer, false);
    shareOnFacebookBtn->interactable = shareOnTwitterBtn->interactable = true;

    const auto& stage = GameManager::Instance()->CurrentCareerStageData;
    if (!MatchFacts::Stage()) return;
    if (auto* map = Career3DManager::Instance()) map->UpdateCareerUpdateData(stage, won_, stage->starsWon);
    if (CareerHealthBarHandler* lives = UIRoot::Instance()->careerHealthUI) {
        lives->Attach(healthBarAnchor, 0, 0, 0);
        lives->EnableHealthUpdate(true);
    }
}

// Back from the shop, which has taken over footer and figures. The page's animator has started again.
void UIRewardPage::OnEnable() {
    if (!rewardElements_ || !rewardElements_->Owner().IsActiveSelf()) return;  // Signal_OnShow() is still to come
    ChatManager::Get()->ChatActive = true;
    Setup();
    ShowFooters();
    ShowFigures(figuresScene);
    if (winnerDone_) ShowMoods();
    anim->SetBool("showMatchPoints", feeDone_);
    if (feeDone_) Show(jackpotGo, false);
    if (showBagDone_) return;
    showBagStarted_ = false;  // the shop has interrupted the bag's animation, for which the buttons wait
    timedBag->Hide();
}

void UIRewardPage::ShowFooters() const {
    Show(FooterManager::Instance()->Footer, !*GameManager::isInCareerMode);
    Show(FooterBarCareer, *GameManager::isInCareerMode);
    Show(healthBarAnchor, *GameManager::isInCareerMode);

    // The way back from a lost match stands beside "Rematch", all others at the foot of the page.
    auto& bar = *engine::RectTransform::Of(*FooterBarCareer);
    const bool isBesideRematch = !won_ && !isCareerSinglePlayer_;
    const float rematchHeight = engine::RectTransform::Of(*rematchGo)->AnchoredPosition().y;
    bar.SetAnchoredPosition({0, isBesideRematch ? rematchHeight - bar.Height() / 2 : 0});
}

// The bar stands still from here on, until the page has counted the prize into it.
void UIRewardPage::SetupCurrencyBar() {
    const bool hasEventReward = std::exchange(*GameManager::receivedSpecialEventReward, false) && MatchFacts::Event();
    CurrencyBarManager& manager = *CurrencyBarManager::Get();
    manager.ShowCurrencyBar(currencyBarPlaceholder, false)
        .SetUpdateInterfaceEnabled(true)
        .SetLerpingActiveForBoth(false);
    UICurrencyBar& bar = *manager.CurrencyBar();
    bar.UpdateInterface(hasEventReward);
    manager.SetUpdateInterfaceEnabled(false).SetButtonActiveForBoth(false);
    bar.SetLerpingHardCurrencyEnabled(true);
    bar.StopSoftCurrencyAnim();
    bar.StopHardCurrencyAnim();
    currencyBarEnabled_ = false;

    const PlayerData::UserData& player = PlayerData::Instance()->userData;
    cashOnEnter_ = hasEventReward ? player.prevSoftCurrency : player.softCurrency;
    goldOnEnter_ = player.hardCurrency;
}

void UIRewardPage::EnableCurrencyBar() {
    if (!std::exchange(currencyBarEnabled_, true))
        CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true).SetLerpingActiveForBoth(true);
}

void UIRewardPage::SettlePrize() {
    PlayerData& player = *PlayerData::Instance();
    cashPrize_ = won_ ? MatchFacts::Prize(*tierData_) : MatchFacts::Fee(*tierData_);
    if (won_) {
        if (cashPrize_ != 0) player.AddSoftCurrency(cashPrize_);
        return GameManager::Instance()->SetPlayedInCurrentCompetition();
    }
    // Some balls give a part of the fee back. The local backend has counted that already.
    if (*ServerConnection::UseOfflineBackend && OfflineBackendService::Instance())
        OfflineBackendService::SynchronizeCurrencyBalances();
    else if (!MatchFacts::IsChallenge())
        player.AddSoftCurrency(
            OfflineCurrencyHelper::CalculateLossRefund(cashPrize_, BallBonusPercent(BallBonusType::loss)));
    CurrencyBarManager::Get()->CurrencyBar()->SetSoftCurrencyValue(player.userData.softCurrency);
}

// The profile still has the experience from before the match. The highest level needs none, and has no next one.
void UIRewardPage::ComputeExperience() {
    PlayerData& player = *PlayerData::Instance();
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const auto base = static_cast<float>(won_ ? tierData_->rewardXpWin : tierData_->rewardXpLoss);
    expPoints_ =
        isCareerSinglePlayer_ ? 0 : engine::RoundToInt(base + BallBonusPercent(BallBonusType::xp) / 100 * base);
    const int needed = configuration.GetXPToNextLevel();
    levelUp_ = expPoints_ > 0 && needed > 0 && player.userData.xp + expPoints_ >= needed;
    expOnEnter_ = ExperienceShare(0);
    expAfter_ = ExperienceShare(expPoints_);
    if (!levelUp_) return;

    levelUpValue_ = player.userData.Level() + 1;
    BagCategory category{};
    if (!engine::ParseEnum(engine::Lower(configuration.GetLevelUpBagPrize(player.userData.Level())), category)) return;
    if (const auto bag = category <= BagCategory::vip ? configuration.GetBagInfo(category) : nullptr)
        player.UpdateBagsOwned(bag->id, 1);
}

float UIRewardPage::ExperienceShare(int gained) {
    const int needed = ConfigurationManager::Instance()->GetXPToNextLevel();
    const int has = PlayerData::Instance()->userData.xp + gained;
    return needed > 0 ? engine::Clamp01(static_cast<float>(has) / static_cast<float>(needed)) : 1;
}

void UIRewardPage::SetupCards() {
    playerCard->ShowPlayer();
    opponentCard->ShowLastOpponent();
    SetupLevelVisibility(ConfigurationManager::Instance()->ShowPlayerLevelInMatchMaking());
    opponentProfileButton->interactable = false;
    for (engine::SceneObject* part : {&playerCard->Owner(), &opponentCard->Owner(), versusImg.Get(), jackpotGo.Get()})
        Show(part, !isCareerSinglePlayer_);
    winnerPlayerAnimation->Owner().SetParent(isCareerSinglePlayer_ ? winnerMiniGamePlace : winnerMatchPlace, false);
    tfJackpot->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(MatchFacts::Prize(*tierData_)));
    InitializeExpBar();
}

void UIRewardPage::SetupLevelVisibility(bool visible) {
    for (const Object& part : {expBar, playerCard->star, opponentCard->star}) Show(part, visible);
}

void UIRewardPage::OnPlayerDataReceived() {
    const PlayerData& player = *PlayerData::Instance();
    playerCard->tfName->SetText(player.GetLocalPlayerMatchLabel());
    if (!levelUp_) playerCard->SetLevel(player.userData.Level());
}

void UIRewardPage::OnOpponentInfoReceived(const vazizo::user_data& userData) {
    opponentCard->SetLevel(
        LevelPerceptionManager::Get()->GetVisiblePlayerLevel(userData.user_id.value_or(""), userData.level));
}

// --- Score and medals

void UIRewardPage::SetupResult() {
    rewardElements_ = UIBackgroundController::Instance()->rewardElementsGO->Get<UIRewardElements>();
    UIRewardElements& elements = *rewardElements_;
    multiplayerMedals_ = elements.multiplayerGo->GetBelow<MedalAnimationHandler>(true);
    singleplayerMedals_ = elements.Get<MedalAnimationHandler>();
    Show(&elements, true);
    multiplayerMedals_->Stop();
    singleplayerMedals_->Stop();
    elements.SetTitleTexts(won_);
    for (const Object& part : {elements.multiplayerGo, elements.matchPointsMultiGo}) Show(part, !isCareerSinglePlayer_);
    for (const Object& part : {elements.singleplayerGo, elements.matchPointsSingleGo})
        Show(part, isCareerSinglePlayer_);
    if (isCareerSinglePlayer_) return SetupMiniGameResult();

    ShowFigures(figuresScene = "RewardPage_multiPlayer");
    elements.tfTitleMultiplayer->SetKey(MatchFacts::TitleKey(*tierData_));
    const CareerStageData* stage = MatchFacts::Stage();
    const UIIngamePage& match = *UIRoot::Instance()->IngamePage;
    const EndGameResult& result = ServerConnection::Instance()->CurrentEndGameStatus;
    if (stage && !*GameManager::BotEnabled)
        ShowScore(result.playerPoints, result.opponentPoints);
    else
        ShowScore(match.PlayerHits(), match.OpponentHits());
    if (!stage) return;
    multiplayerMedals_->ShowMedals(true);
    multiplayerMedals_->PlayMedalsAnimation(stage->stars, stage->starsWon, 1);
}

void UIRewardPage::SetupMiniGameResult() {
    const CareerStageData& stage = *MatchFacts::Stage();
    const bool keptGoal = MatchFacts::State().miniGameType == MiniGameType::Goalkeeper;
    ShowFigures(figuresScene = keptGoal ? "RewardPage_singlePlayer_goalkeeper" : "RewardPage_singlePlayer");
    const MiniGameData& rules = MatchFacts::State().miniGameData;
    const bool countsLives = MedalsCountLives(rules);
    rewardElements_->tfPlayerPointsLabel->SetKey(countsLives ? "tries_left" : "your_score");
    ShowNumber(rewardElements_->tfSinglePlayerPoints,
               countsLives ? rules.lifesRemaining : GameManager::Instance()->PlayerHits);
    singleplayerMedals_->Initialize(stage.stars, stage.starsWon, &stage.StarsDataList);
    singleplayerMedals_->autoPlay = true;
    singleplayerMedals_->PlayBackgroundAnimation();
}

// Each number stands over its side in every language: the opponent's on the left.
void UIRewardPage::ShowScore(int player, int opponent) {
    engine::Text& score = *rewardElements_->tfPointsMulti;
    score.SetText(ReverseRange(engine::Str(player, " - ", opponent)));
    score.Set<&engine::TextStyle::rightToLeft>(false);
}

std::string UIRewardPage::ReverseRange(const std::string& range) {
    constexpr const char* digits = "0123456789";
    const size_t first = range.find_first_of(digits), middle = range.find_first_not_of(digits, first);
    const size_t second = range.find_first_of(digits, middle), end = range.find_first_not_of(digits, second);
    if (second == std::string::npos) return range;
    return range.substr(second, end - second) + range.substr(middle, second - middle) +
           range.substr(first, middle - first);
}

// --- The presentation

void UIRewardPage::BeginPresentation() {
    enterTimer_ = TimeManager::time();
    feeTimer_ = winnerAnimTimer_ = showLevelUpFlyerTime_ = showLevelUpPopupTime_ = -1;
    winnerDone_ = levelUpPopupShown_ = levelUpCompleted_ = showShareBtnsDone_ = returningFromShop_ = false;
    careerRetryRequested_ = rematchStartRequested_ = rematchPlayerRequested_ = rematchOpponentRefused_ = false;
    rematchInsufficientFounds_ = false;
    SetupEventFlags();

    HideEndButtons();
    for (const Object& part : {btBackStandard, onwardGo, balloonPlayerRematch, balloonOpponentRematch,
                               balloonOpponentRefused, flyerExp, flyerLevelUp})
        Show(part, false);
    for (engine::ClipPlayer* sign :
         {winnerPlayerAnimation, winnerRaysPlayerAnimation, winnerOpponentAnimation, winnerRaysOpponentAnimation})
        Show(sign, false);

    const bool hasPrize = tierData_->prize != 0;
    feeDone_ = isCareerSinglePlayer_ || !hasPrize;
    if (feeDone_) EnableCurrencyBar();  // there is nothing to be counted into it
    anim->SetBool("showMatchPoints", !hasPrize);
    anim->Play("RewardEnter", 0, 0);
    if (hasPrize) return;
    Show(jackpotGo, false);
    ScheduleLevelUp();
}

// The prize was settled before, and what was in the bag is already in the profile.
void UIRewardPage::ResumePresentation() {
    if (!feeDone_) {
        if (won_) cashOnEnter_ -= std::min<uint64_t>(cashOnEnter_, cashPrize_);
        return;
    }
    Show(jackpotGo, false);
    EnableCurrencyBar();
    showBagDone_ = showBagDone_ || showBagStarted_;  // its sequence has ended with the page
    timedBag->Hide();
    if (showShareBtnsDone_ && *GameManager::isInCareerMode) ShowCareerButton();
}

// In one A/B test group, players are told after each win without a bag that the next one is near.
bool UIRewardPage::ExpectsOneMoreVictory() const {
    const TimedBagManager* bags = TimedBagManager::Get();
    const VazizoABTests& tests = VazizoABTests::Instance();
    return bags && tests.IsAbTestActive("timed_bags_setup") && tests.GetGroupForAbTest("timed_bags_setup") == "A" &&
           !bags->HaveWonTimedBag && !bags->WhouldWonTimedBag && !MatchFacts::IsChallenge() && KnowsTimedBags();
}

void UIRewardPage::DecideTimedBag() {
    const TimedBagManager* bags = TimedBagManager::Get();
    const bool hasNews = bags && (bags->HaveWonTimedBag || bags->WhouldWonTimedBag) && !isCareerSinglePlayer_;
    showBagStarted_ = false;
    showBagDone_ = ExpectsOneMoreVictory() ? !won_ : !hasNews;
    timedBag->Hide();
}

// --- Reports to other managers

void UIRewardPage::ReportMatch() {
    if (auto* rating = ZororuVuruRu::Instance())
        rating->OnMatchFinished(won_ && !ServerConnection::Instance()->OpponentDisconnect);
    if (auto* videos = ZazivoDuradAri::Instance()) videos->OnMatchPlayed();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIRewardEnter();
    if (won_) PromptSocialNetwork();
    TriggerEndMatchPromotionEvents();
    if (auto* attribution = VazizoAdjust::Instance()) attribution->OnMatchPlayed();
}

// Sets flags, with which the main page later opens its prompts.
void UIRewardPage::PromptSocialNetwork() const {
    const GameManager& game = *GameManager::Instance();
    const PlayerData& player = *PlayerData::Instance();
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    if (player.loginData.realm == vazizo::create_session::realm_enum::guest) {
        const int level = levelUp_ ? levelUpValue_ : player.userData.Level();
        if (StoredCredentials::Get(ServerConnection::tokenFBID).empty() &&
            std::ranges::count(configuration.GetFacebookInviteLoginLevels(), level) > 0 &&
            !game.FacebookInviteLoginAlreadyShown(level))
            *GameManager::ShowFacebookInviteLogin = true;
        return;
    }
    const ZororuVuruRu* rating = ZororuVuruRu::Instance();
    if ((rating && rating->RateItWouldBeShow()) || !configuration.IsInviteFriendPopupEnabled() ||
        player.userData.Level() < configuration.GetInviteFriendPopupLevelMin())
        return;
    engine::DateTime last;
    if (!game.GetLastFacebookFriendsInviteDate(last) || GameUtils::ComputeDayPassed(engine::DateTime::Now(), last) >=
                                                            configuration.GetGeneralParameter("inviteFriendsDays", 1))
        *GameManager::ShowFacebookFriendsInvite = true;
}

void UIRewardPage::TriggerEndMatchPromotionEvents() const {
    const bool isLocal = *ServerConnection::UseOfflineBackend;
    if (won_ && !*GameManager::isInSpecialEventMode) {
        if (auto* offers = VazizoTierPromotions::Instance()) offers->OnMatchWon(tierData_->TierId);
        if (isLocal) OfflinePromoManager::HandleTierMatchWon(tierData_->TierId);
    }
    RaiseMatchEndPromotionEvents(won_, *tierData_);
    if (won_ && isLocal) OfflinePromoManager::HandleMatchWon(PlayerData::Instance()->userData.gamesWon);
}

// --- Hiding

void UIRewardPage::Signal_OnHide() {
    UIRoot::Instance()->RemoveUserInfoPanel(true);
    if (auto* events = SpecialEventsManager::Get()) events->OnVipPassBought.Remove(this);
    opponentProfileButton->interactable = false;
    PromoManager::RemoveAllPromoPanels();
    GameManager::Instance()->EndGameplay(true);
    DeclineRematch();

    multiplayerMedals_->Stop();
    singleplayerMedals_->Stop();
    Show(rewardElements_, false);
    timedBag->Hide();
    header->Hide();
    HideFigures();
    OnHide();
    if (!rematchStartRequested_ && !careerRetryRequested_ && *CanUnloadBundles && !isOpeningBagPage_) UnloadOutfits();
    GameManager::Instance()->CheckFirstSessionGift();
    CurrencyBarManager::Get()->CurrencyBar()->StopSoftCurrencyAnim();
    if (specialEventProgress_) specialEventProgress_->Owner().Destroy();
}

void UIRewardPage::UnloadOutfits() {
    if (auto* opponent = OpponentCustomizationDataManager::Get()) opponent->UnequipAll();
    if (auto* player = PlayerCustomizationDataManager::Get()) player->UnloadNonEquippedItemsAssetBundles(false);
    if (auto* unloader = ResourcesUnloaderManager::Get()) unloader->RequestUnloadUnusedAssets();
}

void UIRewardPage::DeclineRematch() const {
    ServerConnection& server = *ServerConnection::Instance();
    if (!careerTriedAgain_ && !isOpeningBagPage_ && server.state != ClientState::Playing && !server.OpponentDisconnect)
        server.DeclineRematchRequest();
}

void UIRewardPage::OnDisable() {
    expBarProgress_.Stop();
    if (CurrencyBarManager::Get()) EnableCurrencyBar();  // the shop shows what is spent
    if (ChatManager* chat = ChatManager::Get()) chat->ChatActive = false;
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->StopSound("menu_money_out");
}
