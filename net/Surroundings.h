#pragma once
// Short functions for what the sources of ServerConnection use of the rest of the game.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "protocol/create_session.h"
#include "protocol/req.h"

class CareerManager;
class ConfigurationManager;
class FakeServer;
class GameManager;
class GameplayManager;
class OtherUserDataStorage;
class PlayerData;
class StateData;
class TimeSource;
class TurnManager;
class UIIngamePage;
class UIManager;
class UIRoot;
class UIShopDailyOffersSection;
class UIWaitConnectionPanel;
enum class GameplayTypes;
struct WallData;

namespace net {

using Kind = vazizo::req::type_enum;
using Realm = vazizo::create_session::realm_enum;

vazizo::req Request(Kind kind);
// For a request with a payload: `Request(Kind::ping, &req::ping_data, ping)`.
template <class Record>
vazizo::req Request(Kind kind, vazizo::Nested<Record> vazizo::req::* field, std::type_identity_t<Record> payload) {
    vazizo::req request = Request(kind);
    request.*field = std::move(payload);
    return request;
}
vazizo::req QueueRequest(int tierId);  // with the player's equipment

template <class Record>
const Record* OrNone(const vazizo::Nested<Record>& record) {
    return record ? &*record : nullptr;
}
template <class Record>
Record OrEmpty(const vazizo::Nested<Record>& record) {
    return record ? *record : Record{};
}

// Adds a counter for each prize for which the server has sent none.
vazizo::cup_event_status_data WithCounters(vazizo::cup_event_status_data status);
WallData WallFrom(const vazizo::wall_configuration& walls);

// The game can't go on without these: if one is missing, the call throws, as a missing reference does.
template <class T>
T& Needed(T* part) {
    return *engine::Ref<T>(part);
}
GameManager& Game();
PlayerData& Player();
ConfigurationManager& Configuration();
CareerManager& Career();
UIManager& Pages();
UIRoot& Menus();
GameplayManager& Match();
StateData& MatchState();
TurnManager& MatchClock();
UIIngamePage& Display();
FakeServer& BotServer();
OtherUserDataStorage& Opponents();
TimeSource& MasterClock();

bool HasInternet();
double DeviceTime();  // seconds since the start; goes on while the app is paused
bool IsOfflineLogin();
bool IsSocialLogin();
bool IsPlaying(GameplayTypes gameplay);
bool IsAttacking();
bool IsDefending();
bool IsChallengeActive();
bool IsInTutorial();
bool IsInHardTutorial();
int CareerStageId();              // -1 outside the career
int EventStageId(int otherwise);  // stage of the special event that is being played; else `otherwise`

bool IsOnPage(std::string_view name);
template <class T>
T* ComponentOf(const engine::SceneObject* object) {
    return object ? object->Get<T>() : nullptr;
}
engine::SceneObject* ActivePageObject();
template <class T>
T* ActivePage() {  // nullptr if the page has another type
    return ComponentOf<T>(ActivePageObject());
}
void GoToPage(std::string_view name);  // also informs the game manager
void TellScreens(std::string_view method, const engine::Value& argument = {});
void ShowConnectionError(int networkErrorType);                // on the login page
std::vector<UIShopDailyOffersSection*> DailyOffersSections();  // of the shop, while it is open
UIWaitConnectionPanel* WaitPanel();                            // or nullptr

void LogInAgain(std::string_view motivation);

}  // namespace net
