// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "analytics/TypedParameter.h"
#include "net/ClientTriggersManager.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "protocol/equipment_update.h"

MISSING auto ClientTriggersManager::Trigger(ClientTriggerEventType triggerEventType, bool isUnique, const std::vector<TypedParameter>& parameters) -> void {}
MISSING auto LoginManager::LoginWithFacebook(ConnectionSituation connectionSituation, std::function<void(bool)> callback) -> void {}
MISSING auto LoginManager::PreloaderLogin(std::string_view motivation, bool forceCheckConnection) -> void {}
MISSING auto ServerConnection::AskForTimedBag() -> void {}
MISSING auto ServerConnection::CanAiShotForExtraTime() const -> bool { return {}; }
MISSING auto ServerConnection::ChangeLocaleRequest() -> void {}
MISSING auto ServerConnection::DisableConnectionTimeout() -> void {}
MISSING auto ServerConnection::EnterGameQueueResultReceived(const vazizo::enter_game_queue_result& result, std::string_view rttLevel) -> void {}
MISSING auto ServerConnection::FindReferences() -> void {}
MISSING auto ServerConnection::GameStartedReceived(const vazizo::game_started& data) -> void {}
MISSING auto ServerConnection::GetConnectionRTTTotalSumMS() const -> float { return {}; }
MISSING auto ServerConnection::GetUserInfo() -> void {}
MISSING auto ServerConnection::IsConnected() const -> bool { return {}; }
MISSING auto ServerConnection::LuckyBallEventReceived(bool isForPlayer) -> void {}
MISSING auto ServerConnection::OnApplicationFocus(bool focused) -> void {}
MISSING auto ServerConnection::OnApplicationPause(bool paused) -> void {}
MISSING auto ServerConnection::OnApplicationQuit() -> void {}
MISSING auto ServerConnection::OnEnd() -> void {}
MISSING auto ServerConnection::OnFrame() -> void {}
MISSING auto ServerConnection::OnStart() -> void {}
MISSING auto ServerConnection::OnVideoAdsResponse(const vazizo::video_ads_response& data) -> void {}
MISSING auto ServerConnection::OnVideoAdsTokenResponse(const vazizo::video_ads_token_response& data) -> void {}
MISSING auto ServerConnection::OpponentPlunge(const vazizo::goalkeeper_outcome& data) -> void {}
MISSING auto ServerConnection::OpponentShotOutcome(const vazizo::shot_outcome& outcome, double rttOpp) -> void {}
MISSING auto ServerConnection::PurchaseOtherProduct(const std::string& productId, const std::string& data) -> void {}
MISSING auto ServerConnection::PurchaseProductTest(const std::string& type, int quantity, bool updatePlayerData) -> void {}
MISSING auto ServerConnection::RemovePendingMatch(PendingMatch matchType) -> void {}
MISSING auto ServerConnection::RequestDailyDealsUpdate() -> void {}
MISSING auto ServerConnection::RestartServer() -> void {}
MISSING auto ServerConnection::SendAllSlotsData(const std::string& selectedSlots, const std::vector<vazizo::equipment_update>& equipmentUpdates) -> void {}
MISSING auto ServerConnection::SendBotMatchEnded(int playerWin, int playerPoints, int opponentPoints, int playerPointsForBest, int opponentPointsForBest, bool quitRequested, int lastTierId, int careerStage) -> void {}
MISSING auto ServerConnection::SendCareerFriendsProgressRequest() -> void {}
MISSING auto ServerConnection::SendCareerInfiniteMatchesRequest() -> void {}
MISSING auto ServerConnection::SendCareerSPEnded(int playerWin, int careerStage) -> void {}
MISSING auto ServerConnection::SendCareerStatusRequest() -> void {}
MISSING auto ServerConnection::SendEndTurn(EndTurnReason reason, PlayerRole role, bool isBot) -> void {}
MISSING auto ServerConnection::SendGoalkeeperOutcome(bool ballSaved, const engine::Vector3& target, float time, int animationId, int hitboxId, engine::Vector2 deltaMovement, float speed, bool mirrored, bool isBot, StateData& stateData) -> void {}
MISSING auto ServerConnection::SendRefereeGolkeeperResponse(int result) -> void {}
MISSING auto ServerConnection::SendRefereeResponse(const engine::Vector3& result) -> void {}
MISSING auto ServerConnection::SendRequest(const vazizo::req& r, bool isBot, bool avoidFakeServer) -> void {}
MISSING auto ServerConnection::SendShotOutcome(bool inBasket, bool isFlawless, bool backboardBonusTaken, bool magicBallBonusTaken, bool isBot) -> void {}
MISSING auto ServerConnection::SendShotOutcome(bool inBasket, bool isFlawless, bool backboardBonusTaken, bool magicBallBonusTaken, const TargetHit& hitData, bool isBot) -> void {}
MISSING auto ServerConnection::SendShotTaken(const ShotData& data, float time, float inputLag, float timeMultiplier, int animId) -> void {}
MISSING auto ServerConnection::SendStartShotAnimation() -> void {}
MISSING auto ServerConnection::SendStartTimedBag(int SlotIndex) -> void {}
MISSING auto ServerConnection::SetPendingMatch(PendingMatch matchType) -> void {}
MISSING auto ServerConnection::SetupWalls() -> void {}
MISSING auto ServerConnection::SpecialEventStatusRequest() -> void {}
MISSING auto ServerConnection::SpinRequest() -> void {}
MISSING auto ServerConnection::StartTurnReceived(const vazizo::turn_start* data, double rttOpp, bool isBot) -> void {}
MISSING auto ServerConnection::StopBotBlockedCheck() -> void {}
MISSING auto ServerConnection::UserInfoReceived(const vazizo::user_info_result& data) -> void {}
