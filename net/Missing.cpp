// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "analytics/TypedParameter.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"

MISSING auto ClientTriggersManager::Trigger(ClientTriggerEventType triggerEventType, bool isUnique, const std::vector<TypedParameter>& parameters) -> void {}
MISSING auto ServerConnection::ChangeLocaleRequest() -> void {}
MISSING auto ServerConnection::GetUserInfo() -> void {}
MISSING auto ServerConnection::IsConnected() const -> bool { return {}; }
MISSING auto ServerConnection::OnApplicationFocus(bool focused) -> void {}
MISSING auto ServerConnection::OnApplicationPause(bool paused) -> void {}
MISSING auto ServerConnection::OnApplicationQuit() -> void {}
MISSING auto ServerConnection::OnCreate() -> void {}
MISSING auto ServerConnection::OnEnd() -> void {}
MISSING auto ServerConnection::OnFrame() -> void {}
MISSING auto ServerConnection::OnStart() -> void {}
MISSING auto ServerConnection::RequestImage(const std::string& url, int textureSize, UrlRequest::ImageCallback callback, UrlRequest::ImageFailedCallback failedCallback) -> void {}
MISSING auto ServerConnection::SendGoalkeeperOutcome(bool ballSaved, const engine::Vector3& target, float time, int animationId, int hitboxId, engine::Vector2 deltaMovement, float speed, bool mirrored, bool isBot, StateData& stateData) -> void {}
MISSING auto ServerConnection::SendRequest(const vazizo::req& r, bool isBot, bool avoidFakeServer) -> void {}
