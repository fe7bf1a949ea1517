// Pings measure the round trip to the server, and show when the connection has stalled.
#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Time.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "protocol/pang.h"
#include "protocol/ping.h"
#include "ui/UIRoot.h"

// Milliseconds on a clock that can't be set. The server only sends them back.
static double PingClock() {
    return engine::Time::SinceStartup() * 1000;
}

// Milliseconds. By then the connection counts as lost, so a longer round trip means that the device slept.
static constexpr double kLongestRoundTrip = 10'000;

static float Smoothed(float smoothed, float latest, float factor) {
    return smoothed + (latest - smoothed) * std::clamp(factor, 0.0f, 1.0f);
}

void ServerConnection::SendPingToServer() {
    if (state == ClientState::Offline) return;
    vazizo::req request = net::Request(net::Kind::ping);
    vazizo::ping& ping = request.ping_data.Make();
    ping.id = pingId_RTT++;
    ping.player_rtt = request.rtt_data = lastRTT_Raw;
    ping.timestamp = PingClock();
    Ask(request);
}

void ServerConnection::UpdateRTT(const vazizo::pang& pangData) {
    if (pangData.id >= pingId_RTT) return;
    pingResponseNotArrived = 0;
    SmoothOpponentRTT(pangData.opponent_rtt);
    if (!(pangData.timestamp >= 0 && pangData.timestamp <= PingClock())) return;  // not a time stamp of ours
    const double roundTrip = PingClock() - pangData.timestamp;
    if (roundTrip > kLongestRoundTrip) return;  // else the start of a match would be delayed by as much
    lastRTT_Raw = static_cast<float>(roundTrip);
    lastRTT_LERP = Smoothed(lastRTT_LERP, lastRTT_Raw, lerpRTTFactor);
}

void ServerConnection::SmoothOpponentRTT(double milliseconds) {
    if (!std::isfinite(static_cast<float>(milliseconds))) return;  // would make the smoothed value invalid for good
    lastOpponentRTT_Raw = static_cast<float>(milliseconds);
    lastOpponentRTT_LERP = Smoothed(lastOpponentRTT_LERP, lastOpponentRTT_Raw, lerpRTTFactor);
}

void ServerConnection::RestartPingLoop() {
    pingLoop_.Stop();
    pingLoop_ = StartRoutine(ComputeRTTLoop());
}

engine::Routine ServerConnection::ComputeRTTLoop() {
    constexpr float kSlowMotion = 0.2f;
    for (;;) {
        while (state == ClientState::Offline || exceptionCatched || net::IsOfflineLogin() || net::IsOnPage("LoginPage"))
            co_await engine::NextFrame();

        if (isInterstitialActive || IsAdsPlaybackGraceActive()) {
            pingResponseNotArrived = 0;
        } else {
            if (net::IsInHardTutorial() && !IsConnected()) {
                if (net::HasInternet()) LoginToServer();
                co_await engine::NextFrame();
            }
            ++pingResponseNotArrived;
            SendPingToServer();
            lastPingSent = PingClock();
            if (engine::Time::Scale() < kSlowMotion) pingResponseNotArrived = 0;

            WatchForStall();
            if (pingResponseNotArrived > net::Configuration().GetMaxPingInactivityTime()) {
                if (!net::Game().IsInPracticeGameplay())
                    CatchExceptionEvent(engine::Str("PING : ", pingResponseNotArrived), "ping timeout");
                else if (net::Game().IsOffgame())
                    ForceReconnection();  // in the menus, which count as practice until the first match
                pingResponseNotArrived = 0;
            }
        }
        co_await engine::RealSeconds(frequencyRTTTime);
    }
}

// While the connection stalls, a notice is shown, and the bot pauses.
void ServerConnection::WatchForStall() {
    if (state != ClientState::Playing) {
        problemsWithNetwork = false;
        return;
    }
    const bool againstBot = *GameManager::BotEnabled;
    bool stalls = pingResponseNotArrived > net::Configuration().GetMinPingInactivityTime() + (againstBot ? 2 : 0);
    if (extraTimeWindow || stalls == problemsWithNetwork) return;

    problemsWithNetwork = stalls;
    std::string notice = Translate("feedback_connection_problems");
    if (stalls)
        net::Menus().ShowWaitingMiniPanel(notice, 100);
    else
        net::Menus().RemoveWaitingMiniPanel(notice);
    if (!againstBot) return;

    PlayerAI& bot = *net::MatchState().otherPlayerAI;
    if (stalls)
        bot.FreezeBot();
    else if (net::Match().IsGameStarted())
        bot.RestartBot(static_cast<float>(pingResponseNotArrived));
    else
        bot.UnfreezeBot();
}

float ServerConnection::GetConnectionRTT_RAW() const {
    return multiplayerMatchActive ? (lastRTT_Raw + lastOpponentRTT_Raw) * 0.5f : 0;
}

float ServerConnection::GetConnectionRTTEstimation() const {
    return multiplayerMatchActive ? (lastRTT_LERP + lastOpponentRTT_LERP) * 0.5f : 0;
}

float ServerConnection::GetConnectionRTTEstimationMS() const {
    return GetConnectionRTTEstimation() * 0.001f;
}

float ServerConnection::GetConnectionRTTTotalSumMS() const {
    if (!multiplayerMatchActive) return 0;
    return (std::max(lastRTT_LERP, lastRTT_Raw) + std::max(lastOpponentRTT_LERP, lastOpponentRTT_Raw)) * 0.001f;
}

float ServerConnection::GetConnectionRTTTotalSumMSLerp() const {
    return multiplayerMatchActive ? (lastRTT_LERP + lastOpponentRTT_LERP) * 0.001f : 0;
}
