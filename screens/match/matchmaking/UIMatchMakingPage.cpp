#include "screens/match/matchmaking/UIMatchMakingPage.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerAvatars.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/DrawAhead.h"
#include "engine/draw/pictures/LoadAhead.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/progress/UISpecialEventProgressPage.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/UISpecialEventProgressPanelVip.h"
#include "localbackend/match/FakeServer.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/game_metadata.h"
#include "protocol/game_starting.h"
#include "protocol/req.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/MatchFacts.h"
#include "screens/match/UIMatchCard.h"
#include "screens/match/UIMatchHeader.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/personalization/StadiumSurroundings.h"
#include "ui/dialogs/UILoader.h"
#include "ui/effects/UIFloatingImageController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UIMatchMakingPage, UIMenuPage) {
    FIELDS(backButton, progressPanelContainer, header, playerCard, opponentCard, anim, opponentPanelAnim);
    FIELDS(tfError, tfJackpot, tfPlayerFee, tfOpponentFee, tfEligibleForLeaderboardWinnings);
    FIELDS(jackpotCoinsAnim, playerCoinsAnim, opponentCoinsAnim);
    METHODS(Signal_OnBackRelease, OnSoftCurrencyPlusRelease, OnHardCurrencyPlusRelease, OnPlayerAvatarReceived,
            AbortMatching, ForceClose);
}

static constexpr const char* kSlotLoop = "match_making_opponent_loop";
static constexpr const char* kSlotFlash = "match_making_opponent_flash";
static constexpr float kMaxOpponentAvatarRequestTime = 2, kMaxOutfitTime = 4;  // seconds

static void ShowCoins(engine::Text& text, float coins) {
    text.SetText(Vosk::Core::StringUtils::FormatGroupSeparator(engine::ToInt(coins)));
}

static void ReportMatchMakingEnd(const char* result, const std::string& matchId) {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchMakingEnd(result, matchId);
}

// --- Showing and hiding

void UIMatchMakingPage::Signal_OnShow() {
    AppStateManager::Report(StateManagement::State::MatchMakingPage, "WaitingForOpponent");
    UIBackgroundController& background = *UIBackgroundController::Instance();
    background.ResumeRendering();
    UIRoot::Instance()->RemoveAllPanels();
    UIManager::Get()->ClearPopups();
    if (MatchFacts::IsChallenge()) {
        if (std::exchange(*GameManager::isInCareerMode, false)) *GameManager::wasInCareerModeBefore = true;
        *GameManager::isInSpecialEventMode = false;
    }
    GameplayManager::Get()->QuitGame(false);
    *justExitFromMatchMaking = *MatchingAborted = false;
    GameManager& game = *GameManager::Instance();
    game.SetupForOffgame(true, false);

    CurrencyBarManager::Get()->SetLerpingActiveForBoth(false);
    UIMenuPage::Signal_OnShow();
    CurrencyBarManager::Get()->SetButtonActiveForBoth(false);
    coinsOnEnter_ = PlayerData::Instance()->userData.softCurrency;

    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    Show(backButton, true);
    Show(tfError, false);
    Show(tfEligibleForLeaderboardWinnings, false);
    for (const UIMatchCard* card : {playerCard, opponentCard})
        Show(card->star, configuration.ShowPlayerLevelInMatchMaking());
    playerCard->ShowPlayer();
    ResetTimeline();
    *matchedOpponent = false;
    SetupOpponentSlot();

    tierData_ = game.CurrentTierData;
    if (*GameManager::isInSpecialEventMode && !MatchFacts::Event())
        tierData_ = configuration.tiersData.Get(tierData_->TierId);
    Show(background.matchmakingElementsGO, true);
    SetupStakes();
    SetupEventProgress();
    anim->SetBool("matchMade", false);
    anim->SetBool("feeDone", false);
    anim->Play("MatchMakingEnter", 0, 0);
    if (!StageToLoad->empty()) StageGraphicManager::Instance()->PreloadStageIfNeverLoaded(*StageToLoad);
}

void UIMatchMakingPage::ResetTimeline() {
    feeStart_ = coinsAnimStarted_ = false;
    opponentAvatarRequestTime_ = opponentDataReceivedTime_ = coinsAnimStartTime_ = -1;
    loadStadiumCountdown_ = startMatchTimer_ = -1;
}

void UIMatchMakingPage::SetupOpponentSlot() {
    if (*isRematching) {
        opponentCard->ShowLastOpponent();
        return opponentPanelAnim->Sample(kSlotFlash, 1);
    }
    opponentCard->ShowNobody();
    opponentPanelAnim->Find(kSlotLoop)->speed = 3;
    opponentPanelAnim->Play(kSlotLoop);
    opponentPanelAnim->Sample();
    GameAudioManager::Instance()->PlaySound("menu_slot_opponent", 1, true);
}

void UIMatchMakingPage::SetupStakes() {
    const engine::SceneObject& elements = *UIBackgroundController::Instance()->matchmakingElementsGO;
    elements.FindChild("title/tfTitle")->Get<engine::Text>()->SetKey(MatchFacts::TitleKey(*tierData_));
    header->Show(tierData_);
    const int fee = MatchFacts::Fee(*tierData_);
    ShowCoins(*tfJackpot, 0);
    for (engine::Text* text : {tfPlayerFee, tfOpponentFee}) {
        ShowCoins(*text, static_cast<float>(fee));
        text->Set<&engine::TextStyle::size>(fee >= 10'000 ? 32 : 50);
    }
}

void UIMatchMakingPage::SetupEventProgress() {
    progressPanelContainer->Get<engine::CanvasGroup>()->SetAlpha(0);  // until the button in its place has gone
    UISpecialEventProgressPanel* panel = MatchFacts::CreateEventProgress(*progressPanelContainer);
    if (!panel) return;
    specialProgressPanel_ = &panel->Owner();
    panel->Setup(false, false);
    if (auto* vip = panel->Get<UISpecialEventProgressPanelVip>()) vip->SetForMatchmaking();
    SpecialEventsManager::Get()->SaveRemainingLifes();
}

void UIMatchMakingPage::Signal_OnHide() {
    *BackToCareer = *isRematching = *MatchingAborted = false;
    GameAudioManager::Instance()->StopSound("menu_slot_opponent");
    StopCoins();
    ResetTimeline();
    Show(UIBackgroundController::Instance()->matchmakingElementsGO, false);
    UIMenuPage::Signal_OnHide();
    header->Hide();
    if (specialProgressPanel_) specialProgressPanel_->Destroy();
}

void UIMatchMakingPage::ForceClose() {
    header->HideEventParticles();
}

void UIMatchMakingPage::GoToPageInternal(const std::string& pageName) {
    GameManager::GoToPage(pageName);
}

void UIMatchMakingPage::OnSoftCurrencyPlusRelease() {
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

void UIMatchMakingPage::SetErrorText(const std::string& text, const engine::Color& color, bool /*loadingVisible*/) {
    Show(tfEligibleForLeaderboardWinnings, false);
    Show(tfError, true);
    tfError->SetText(text);
    tfError->SetColor(color);
}

// --- The opponent

void UIMatchMakingPage::OnOpponentChoosen(const vazizo::game_starting& data) {
    AppStateManager::Report(StateManagement::State::MatchMakingPage, "OpponentFound");
    *matchedOpponent = false;
    ReportMatchMakingEnd("success", data.match_id.value_or(""));

    const OtherUserDataStorage& opponent = *OtherUserDataStorage::Get();
    opponentCard->ShowOpponent(opponent.GetOpponentDisplayName(),
                               LevelPerceptionManager::Get()->GetVisiblePlayerLevel(opponent.GetRealOpponentId(),
                                                                                    opponent.GetOpponentLevel()));
    Show(backButton, false);
    progressPanelContainer->Get<engine::CanvasGroup>()->SetAlpha(1);
    FetchOpponentAvatar();

    pendingTierId_ = data.game_metadata ? data.game_metadata->tier_id : tierData_->id;
    const auto tier = ConfigurationManager::Instance()->tiersData.Get(pendingTierId_);
    if (tier && pendingTierId_ != tierData_->id) {
        GameManager::Instance()->CurrentTierId = pendingTierId_;
        tierData_ = tier;
        SetupStakes();
    }
    PlayerData::Instance()->SpendSoftCurrency(MatchFacts::Fee(*tierData_));
    loadStadiumCountdown_ = -1;
}

void UIMatchMakingPage::FetchOpponentAvatar() {
    const OtherUserDataStorage& storage = *OtherUserDataStorage::Get();
    const OtherUserRepresentation* opponent = storage.GetCurrentOpponent();
    if (const Picture own = opponent && opponent->isBot ? PlayerAvatars::Get(opponent->BotAvatarIndex) : nullptr)
        return OnOpponentImageReceived(own, "");

    const bool isReachable = engine::DeviceProfile::Current().reachability != engine::Reachability::None;
    if (!isReachable) *GameManager::BotEnabled = true;
    if (*isRematching || !isReachable) {
        opponentDataReceivedTime_ = TimeManager::time();
        return;
    }
    opponentAvatarRequestTime_ = TimeManager::time();
    const std::string id = storage.GetOpponentIdForImage();
    if (id.empty()) return OnOpponentImageFailedReceived("");
    int size = 0;
    const std::string url =
        ServerConnection::Instance()->GetAvatarUrl(id, size, ServerConnection::AvatarUrlSizeTier::Default);
    RequestOpponentAvatar(url, false, size);
}

void UIMatchMakingPage::RequestOpponentAvatar(const std::string& url, bool permanent, int textureSize) {
    const engine::Ref<UIMatchMakingPage> page = this;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        url, permanent ? SpriteCacheManager::PERMANENT_CATEGORY : SpriteCacheManager::TEMPORARY_CATEGORY, textureSize,
        [page](const Picture& picture, const std::string& id) {
            if (page) page->OnOpponentImageReceived(picture, id);
        },
        [page](const std::string& id) {
            if (page) page->OnOpponentImageFailedReceived(id);
        });
}

void UIMatchMakingPage::OnOpponentImageReceived(const Picture& picture, const std::string& /*url*/) {
    SetupOpponentAvatarImage(picture);
    TurnManager::Instance()->opponentAvatarSprite = picture;
    if (opponentDataReceivedTime_ < 0 && !*MatchingAborted) opponentDataReceivedTime_ = TimeManager::time();
    opponentAvatarRequestTime_ = -1;
}

void UIMatchMakingPage::OnOpponentImageReceived(const std::shared_ptr<engine::Texture>& texture,
                                                const std::string& url) {
    OnOpponentImageReceived(engine::Sprite::Whole(texture, {0.5f, 0.5f}), url);
}

// When the default picture fails as well, the time-out takes the one that is built in.
void UIMatchMakingPage::OnOpponentImageFailedReceived(const std::string& url) {
    const std::string fallback = ServerConnection::GetDefaultAvatarUrl();
    if (url != fallback)
        RequestOpponentAvatar(fallback, true,
                              ServerConnection::GetTextureSize(ServerConnection::AvatarUrlSizeTier::Default));
}

void UIMatchMakingPage::OnPlayerAvatarReceived() {
    SetupAvatarImage(PlayerData::Instance()->userData.avatar);
}

void UIMatchMakingPage::SetupAvatarImage(const Picture& picture) {
    playerCard->SetAvatar(picture);
}

void UIMatchMakingPage::SetupOpponentAvatarImage(const Picture& picture) {
    opponentCard->SetAvatar(picture);
}

// --- The timeline

void UIMatchMakingPage::OnFrame() {
    UpdateAvatarTimeout();
    UpdateReveal();
    UpdateStadium();
    if (*isRematching && HasFinished("MatchMakingEnter")) StartFee();
    UpdateCoins();
    if (startMatchTimer_ < 0 || TimeManager::time() <= startMatchTimer_) return;
    if (!*matchedOpponent || loadStadiumCountdown_ > 0 || !StageGraphicManager::Instance()->IsLoaded()) return;
    startMatchTimer_ = -1;
    StartMatch();
}

bool UIMatchMakingPage::HasFinished(const char* state) const {
    return anim->Current().Is(state) && anim->Current().time >= 1;
}

void UIMatchMakingPage::UpdateAvatarTimeout() {
    if (opponentAvatarRequestTime_ >= 0 &&
        TimeManager::time() - opponentAvatarRequestTime_ > kMaxOpponentAvatarRequestTime)
        OnOpponentImageReceived(UIData::Get()->DefaultAvatarSprite, "");
}

// Once the opponent's picture and outfit are loaded, the slot machine slows down and stops at him.
void UIMatchMakingPage::UpdateReveal() {
    if (*matchedOpponent || opponentDataReceivedTime_ < 0) return;
    const float waited = TimeManager::time() - opponentDataReceivedTime_;
    const float configured = ConfigurationManager::Instance()->GetMaxTimeToWaitForLoadInRamOfItems();
    const auto* outfits = OpponentCustomizationDataManager::Get();
    if (outfits && !outfits->AreAllEquippedItemsLoaded() && waited <= (configured > 0 ? configured : kMaxOutfitTime))
        return;
    const float progress = waited * 1.5f;
    opponentPanelAnim->Find(kSlotLoop)->speed = 3 - 2 * std::min(progress, 1.0f);
    if (progress <= 1) return;

    *matchedOpponent = true;
    opponentDataReceivedTime_ = -1;
    GameAudioManager::Instance()->StopSound("menu_slot_opponent");
    GameAudioManager::Instance()->PlaySound("menu_selected_opponent");
    opponentPanelAnim->Play(kSlotFlash);
    opponentCard->SetupOpponentKitLogo();
    UI3DManager::Get()->PlayAnimation("otherstriker_enter");
    StartFee();
    loadStadiumCountdown_ = 0.25f;
}

// Loads what the hidden stadium needs to be drawn, with the league's flag, banners and pitch: in the match's first
// frame that would take too long. Called once the stadium is loaded.
static void DrawStadiumAhead(const TierData& tier) {
    const StadiumPersonalization* looks = StadiumPersonalization::Get();
    const auto dressing = looks && !MatchFacts::Stage() ? looks->GetStadiumConfiguration(tier.stadiumId) : nullptr;
    const engine::SceneObject* stage = StageGraphicManager::Instance()->LoadedStage();
    if (!dressing || !stage || stage->IsActive()) return;
    for (const auto& picture : {dressing->bigFlagTexture, dressing->bannerTexture, dressing->FieldTexture})
        engine::LoadAhead(picture);
    if (auto* surroundings = stage->GetBelow<StadiumSurroundings>(true)) surroundings->Prepare(dressing->configName);
    engine::DrawAhead(*stage);
}

void UIMatchMakingPage::UpdateStadium() {
    if (loadStadiumCountdown_ <= 0 || (loadStadiumCountdown_ -= TimeManager::deltaTime()) > 0) return;
    loadStadiumCountdown_ = -1;
    StageGraphicManager::Instance()->LoadStage(
        MatchFacts::Event() ? *StageToLoad : ConfigurationManager::Instance()->GetTierName(pendingTierId_), false,
        false, true, [tier = tierData_] { DrawStadiumAhead(*tier); });
}

void UIMatchMakingPage::StartFee() {
    if (std::exchange(feeStart_, true)) return;
    if (tierData_->entryFee != 0)
        anim->SetBool("matchMade", true);
    else
        startMatchTimer_ = TimeManager::time() + 3.6f;  // no coins fly
}

void UIMatchMakingPage::UpdateCoins() {
    if (feeStart_ && !coinsAnimStarted_ && HasFinished("MatchMakingFee")) StartCoins();
    if (coinsAnimStartTime_ < 0) return;
    const float time = TimeManager::time() - coinsAnimStartTime_;
    if (time > 0.5f && !jackpotCoinsAnim->IsPlaying()) jackpotCoinsAnim->Play();
    ShowFeePaid(engine::Clamp01((time - 0.25f) / 1.25f));
    if (time <= 1.5f) return;
    StopCoins();
    anim->SetBool("feeDone", true);
    startMatchTimer_ = TimeManager::time() + 1.6f;
}

void UIMatchMakingPage::StartCoins() {
    coinsAnimStarted_ = true;
    coinsAnimStartTime_ = TimeManager::time();
    GameAudioManager::Instance()->PlaySound("menu_money_out", 1, true);
    auto start = [&](UIFloatingImageController& coins, const char* from) {
        coins.startPos = Owner().FindChild(from)->Position();
        coins.endPos = Owner().FindChild("content/Jackpot/coinsIco")->Position();
        coins.StartSpawn();
    };
    start(*playerCoinsAnim, "content/FeePlayer/coinIco");
    start(*opponentCoinsAnim, "content/FeeOpponent/coinIco");
}

void UIMatchMakingPage::StopCoins() {
    if (std::exchange(coinsAnimStartTime_, -1.0f) < 0) return;
    playerCoinsAnim->StopSpawn();
    opponentCoinsAnim->StopSpawn();
    GameAudioManager::Instance()->StopSound("menu_money_out");
}

void UIMatchMakingPage::ShowFeePaid(float share) {
    const auto fee = static_cast<float>(MatchFacts::Fee(*tierData_));
    ShowCoins(*tfJackpot, share * static_cast<float>(MatchFacts::Prize(*tierData_)));
    ShowCoins(*tfPlayerFee, (1 - share) * fee);
    ShowCoins(*tfOpponentFee, (1 - share) * fee);
    const uint64_t paid = std::min<uint64_t>(coinsOnEnter_, engine::ToInt(share * fee));
    CurrencyBarManager::Get()->CurrencyBar()->SetSoftCurrencyValue(coinsOnEnter_ - paid);
}

void UIMatchMakingPage::StartMatch() {
    PlayerData::Instance()->CacheExpData();
    const bool isForBot = *GameManager::BotEnabled || FakeServer::Instance()->firstMatchAfterTutorial;
    vazizo::req request;
    request.type = vazizo::req::type_enum::field_ready;
    ServerConnection::Instance()->SendRequest(request, false, !isForBot);
}

// --- Leaving before the match

void UIMatchMakingPage::Signal_OnBackRelease() {
    if (!Press(Gate::None)) return;
    ServerConnection& server = *ServerConnection::Instance();
    Show(backButton, false);
    server.SendLeaveGameQueue();
    ReportMatchMakingEnd("back_button", "");
    StartRoutine(Signal_OnBackReleaseDelayed(
        std::min(server.lastRTT_LERP * 0.001f, ConfigurationManager::Instance()->GetMaxExitTierTime())));
}

// The server may have found an opponent while the request was on its way.
engine::Routine UIMatchMakingPage::Signal_OnBackReleaseDelayed(float delay) {
    co_await engine::Seconds(delay);
    if (ServerConnection::Instance()->state == ClientState::Playing) co_return;
    const bool wasChallenge = MatchFacts::IsChallenge();
    if (wasChallenge) {
        PlayWithFriendsManager::Instance()->OnMatchAcceptedOrDeclined();
        PlayWithFriendsManager::Instance()->ChallengeActive = false;
    }
    ServerConnection::Instance()->LeaveGameQueue(BackDestination(wasChallenge), true);
}

std::string UIMatchMakingPage::BackDestination(bool wasChallenge) {
    if (*GameManager::isInCareerMode || *BackToCareer) {
        if (wasChallenge) UILoader::Get()->LoadingStart(false, true);
        return "Career3DPage";
    }
    if (const auto event = MatchFacts::Event()) {
        *UISpecialEventProgressPage::AnimateEntrance = false;
        const CustomViewManager& views = *CustomViewManager::Get();
        const std::string& tag = event->thisEvent->customEventTag;
        const std::string page = event->IsInOngoingState(true) ? views.GetSpecialEventProgressPageName(tag)
                                 : event->IsInUIEndedState()   ? views.GetSpecialEventBufferRewardPageName(tag)
                                                               : "";
        return page.empty() ? "MainPage" : page;
    }
    const bool isTutorial = MatchFacts::IsInTutorial(TutorialStates::MatchWithBotShootingRace) ||
                            MatchFacts::IsInTutorial(TutorialStates::MatchWithBotFreeKicks);
    return wasChallenge || isTutorial ? "MainPage" : "TiersPage";
}

void UIMatchMakingPage::AbortMatching() {
    ServerConnection& server = *ServerConnection::Instance();
    server.CurrentEndGameStatus.SetMatchWon(0, 0);
    server.OpponentDisconnect = *MatchingAborted = true;
    GameManager::Instance()->PlayerHits = GameManager::Instance()->OpponentHits = 0;
    UIRoot::Instance()->IngamePage->SetupIngamePage();  // or the results would show the last match's score
    ShowFeePaid(1);
    StopCoins();
    ResetTimeline();
    *isRematching = false;

    *UIRoot::AvoidChallenges = true;
    UIRoot::Instance()->ShowFeedbackMessage(Translate("gameend_opponent_left_title"),
                                            Translate("gameend_opponent_left_descr"), 0.58f,
                                            [this] { AbortMatchingCallback(); });
}

void UIMatchMakingPage::AbortMatchingCallback() {
    *UIRoot::AvoidChallenges = false;
    ServerConnection::Instance()->LeaveGameQueue("RewardPage", false);
}
