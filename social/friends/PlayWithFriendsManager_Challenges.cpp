#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/DownloadsManager.h"
#include "app/PlayerData.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/scene/Time.h"
#include "match/clock/TurnManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "protocol/decline_match_request.h"
#include "protocol/friend_challenge.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "services/notices/NotificationsManager.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PendingChallengesManager.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIFriendChallengeNotice.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using vazizo::match_request;
using vazizo::req;

std::string FriendsChallengesRequestData::ToString() const {
    return engine::Str("Accepting: ", accepting,
                       ", MatchRequestData: ", matchRequestData ? vazizo::ToText(*matchRequestData) : "",
                       ", DeclinedData: ", declinedData ? vazizo::ToText(*declinedData) : "",
                       ", OnlyOffgame: ", onlyOffgame, ", Postponed: ", postponed,
                       ", PostponedInsuffFounds: ", postponedInsuffFounds, ", ReceivedTime: ", receivedTime);
}

static void TellServer(const req& request) {
    ServerConnection::Instance()->SendRequest(request, false, true);
}

static void LeaveMatchMaking() {
    ServerConnection::Instance()->SendQuitGameFromMatchMaking();
    ServerConnection::Instance()->LeaveGameQueue("MainPage", false);
}

// --- The player's own

void PlayWithFriendsManager::SendMatchWithFriendsRequest(Id opponentId, int tierId) {
    vazizo::request_match challenge;
    challenge.opponent_id = opponentId;
    challenge.tier_id = tierId;
    TellServer(net::Request(net::Kind::request_match, &req::request_match_data, challenge));
    requestsSent_.push_back(challenge);
}

const vazizo::request_match* PlayWithFriendsManager::GetRequestDone(const match_request& request) const {
    const auto found = std::ranges::find_if(requestsSent_, [&](const vazizo::request_match& sent) {
        return sent.opponent_id == request.opponent_id && sent.tier_id == request.tier_id;
    });
    return found == requestsSent_.end() ? nullptr : &*found;
}

// --- What friends send

auto PlayWithFriendsManager::NewChallenge(const match_request& request) -> Challenge {
    auto challenge = std::make_shared<FriendsChallengesRequestData>();
    challenge->matchRequestData = request;
    challenge->AcceptCallback = [this](const match_request& accepted) { AcceptInviteFromFriend(accepted); };
    challenge->DeclineCallback = [this](const match_request& declined) { DeclineInviteFromFriend(&declined); };
    challenge->receivedTime = PlayerData::currentServerUnixTimestamp();
    return challenge;
}

void PlayWithFriendsManager::PlayWithFriendReceived(const match_request& request) {
    if (!social::TierOf(request) || !IsFriend(request.opponent_id.value_or(""))) return;
    const Challenge challenge = NewChallenge(request);
    if (const vazizo::request_match* answered = GetRequestDone(request)) {
        challenge->accepting = true;
        requestsSent_.erase(requestsSent_.begin() + (answered - requestsSent_.data()));
    }
    challenges_.push_back(challenge);
    PendingChallengesManager::Get()->OnChallengeReceived(challenge);
}

void PlayWithFriendsManager::PlayWithFriendReceived(const vazizo::friend_challenge& challenge) {
    PendingChallengesManager::Get()->OnChallengeReceived(
        NewChallenge(social::MatchRequest(challenge.user_id, "", static_cast<int>(challenge.tier_id))));
}

void PlayWithFriendsManager::DeclineInviteReceived(const vazizo::match_request_declined& data) {
    const std::string opponentId = data.opponent_id.value_or("");
    if (!IsFriend(opponentId)) return;
    const auto refusal = std::make_shared<FriendsChallengesRequestData>();
    refusal->declinedData = data;
    refusal->onlyOffgame = true;
    refusal->receivedTime = PlayerData::currentServerUnixTimestamp();
    challenges_.push_back(refusal);

    const auto sent = std::ranges::find(requestsSent_, data.opponent_id, &vazizo::request_match::opponent_id);
    if (sent != requestsSent_.end()) requestsSent_.erase(sent);
    ForgetChallengesFrom(opponentId);

    if (!ChallengeActive || !net::IsOnPage("MatchMakingPage") || !IsCurrentOpponent(opponentId)) return;
    LeaveMatchMaking();
    ChallengeActive = false;
    matchingWait_.Stop();
}

// Drops his waiting challenges, and closes the notice of one.
void PlayWithFriendsManager::ForgetChallengesFrom(Id opponentId) {
    auto isHis = [&](const Challenge& challenge) {
        return challenge->matchRequestData && challenge->matchRequestData->opponent_id == opponentId;
    };
    std::erase_if(challenges_, isHis);
    if (UIFriendChallengeNotice* notice = UIFriendChallengeNotice::Shown(); notice && isHis(notice->GetData()))
        notice->InvalidRequest();
}

// --- Notices

static bool IsWorthInterruptingMatch(const match_request& request) {
    return request.opponent_id != TurnManager::Instance()->RealOpponentId() && social::CanPayFee(request);
}

void PlayWithFriendsManager::UpdateChallengesRequests() {
    if (challenges_.empty() || challengeRequestPostponedFromIngame_) return;
    if (TimeManager::time() - lastChallengePass_ < 1 || !CanShowPlayWithFriendsPanel()) return;
    lastChallengePass_ = TimeManager::time();

    NotificationsManager& notices = *NotificationsManager::Instance();
    for (const Challenge& challenge : std::deque(challenges_)) {
        const std::optional<match_request>& request = challenge->matchRequestData;
        if (NotificationsManager::Reason reason; !notices.CanShowChallengeRequest(*challenge, reason)) {
            if (reason != NotificationsManager::Reason::TooOld) continue;
            std::erase(challenges_, challenge);
            if (challenge->DeclineCallback) challenge->DeclineCallback(*request);
        } else if (social::IsInMenusOrPractice() || (request && IsWorthInterruptingMatch(*request))) {
            std::erase(challenges_, challenge);
            notices.EnqueueNotification(std::make_shared<FriendChallangeNotifData>(challenge, 5, -1));
            CanShowFriendRecentlyOnlineNotice = false;
            if (request) RemoveFriendsOnlineToNotifyList(request->opponent_id.value_or(""));
            return;
        } else {
            challenge->onlyOffgame = true;
        }
    }
}

// --- Answering

static void AbandonRunningMatch() {
    if (ServerConnection::Instance()->CurrentState() != ClientState::Playing) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchAborted();
    if (*GameManager::BotEnabled)
        GameManager::Instance()->EndGameplay(false);
    else
        TellServer(net::Request(net::Kind::quit_game));
}

void PlayWithFriendsManager::AcceptInviteFromFriend(const match_request& request) {
    currentRequest_ = request;
    acceptedOpponentId_ = request.opponent_id.value_or("");
    ForgetChallengesFrom(acceptedOpponentId_);  // otherwise a waiting notice would show, and decline at its end
    AbandonRunningMatch();
    *GameManager::BotEnabled = false;
    stageWait_.Stop();
    stageWait_ = StartRoutine(WaitStageThenReply(request));
    PendingChallengesManager::Get()->OnChallengeAccepted(acceptedOpponentId_);
}

static void PreloadStage(const TierData& tier) {
    using Packages = AssetBundles2::AssetBundleManager2;
    const std::string manifest = DownloadsManager::kManifestName(), package = engine::Lower(tier.stageName);
    if (Packages::IsInitialized(manifest) && !Packages::IsAssetBundleDownloading(manifest, package))
        Packages::PreLoadAssetBundle(manifest, package);
}

static void ShowDownloadPopup(bool shown) {
    const UIScreen& popup = UIRoot::Instance()->WaitingDownloadPopup;
    Show(popup.Object(), shown);
}

engine::Routine PlayWithFriendsManager::WaitStageThenReply(match_request request) {
    const std::shared_ptr<const TierData> tier = social::TierOf(request);
    if (!tier) co_return;
    if (tier->package == StagePackage::Local) co_return SendReply(request);

    PreloadStage(*tier);
    const int patience = ConfigurationManager::Instance()->GetGeneralParameter("tierMaxDownloadTime", 30);
    for (float waited = 0; !tier->IsTierRedyOnDevice(); waited += engine::Time::UnscaledDelta()) {
        const bool givesUp = waited >= static_cast<float>(patience);
        ShowDownloadPopup(!givesUp);
        if (givesUp) co_return DeclineInviteFromFriend(&request);
        co_await engine::NextFrame();
    }
    co_await engine::NextFrame();
    ShowDownloadPopup(false);
    SendReply(request);
}

static void LeaveCareerForChallenge() {
    *UIMatchMakingPage::BackToCareer = *GameManager::isInCareerMode;
    if (!std::exchange(*GameManager::isInCareerMode, false)) return;
    UIRoot::Instance()->Career3DPage->backButtonPressed = true;
    *GameManager::wasInCareerModeBefore = true;
}

void PlayWithFriendsManager::SendReply(const match_request& request) {
    const std::shared_ptr<const TierData> tier = social::TierOf(request);
    LeaveCareerForChallenge();
    TellServer(net::Request(
        net::Kind::match_request, &req::match_request_data,
        social::MatchRequest(request.opponent_id.value_or(""), request.opponent_name.value_or(""), request.tier_id)));

    GameManager& game = *GameManager::Instance();
    *GameManager::BotEnabled = false;
    game.CurrentTierId = request.tier_id;
    UIManager::Get()->PopPopup();
    UIRoot::Instance()->RemoveAllPanelsForChallenge();
    *UIMatchMakingPage::StageToLoad = tier->stageName;
    *UIMatchMakingPage::StageIsExternal = tier->package != StagePackage::Local;
    ChallengeActive = true;
    game.StartGameplay(tier, request.tier_id);

    matchingWait_.Stop();
    matchingWait_ = StartRoutine(
        QuitFromMatchMaking(static_cast<float>(ConfigurationManager::Instance()->GetMaxWaitingForMatching())));
}

engine::Routine PlayWithFriendsManager::QuitFromMatchMaking(float timeout) {
    co_await engine::Seconds(timeout);
    if (ChallengeActive) DeclineInviteFromFriend(nullptr);
    ChallengeActive = false;
    UIRoot::Instance()->ShowFeedbackNegativeMessage("feedback_no_opponents_available");
    LeaveMatchMaking();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchMakingEnd("time_out", "");
}

void PlayWithFriendsManager::DeclineInviteFromFriend(const match_request* request) {
    if (!request) request = net::OrNone(currentRequest_);
    if (!request) return;
    matchingWait_.Stop();
    vazizo::decline_match_request refusal;
    refusal.opponent_id = request->opponent_id;
    TellServer(net::Request(net::Kind::decline_match_request, &req::decline_match_request_data, refusal));
}

// --- Matchmaking

void PlayWithFriendsManager::OnBackFromMatchMaking() {
    backFromMatchMakingTime_ = TimeManager::time();
}

// The server may have made the match before it heard that the player had left the queue.
void PlayWithFriendsManager::CheckIfMatchedForChallenge(Id opponentId) {
    const float underWay = ServerConnection::Instance()->GetConnectionRTTEstimation() + 2;
    if (opponentId == acceptedOpponentId_ && TimeManager::time() - backFromMatchMakingTime_ < underWay)
        ChallengeActive = true;
}

void PlayWithFriendsManager::OnConnectionLost() {
    matchingWait_.Stop();
    if (!stageWait_.IsRunning()) return;
    stageWait_.Stop();
    ShowDownloadPopup(false);
}
