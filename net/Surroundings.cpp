#include "net/Surroundings.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "core/TimeManager.h"
#include "core/TimeSource.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "economy/shop/sections/UIShopDailyOffersSection.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/device/DeviceProfile.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventsManager.h"
#include "localbackend/match/FakeServer.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/LoginManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/cup_event_status_data.h"
#include "protocol/enter_game_queue_request.h"
#include "protocol/player_customization.h"
#include "protocol/wall_configuration.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

namespace net {

vazizo::req Request(Kind kind) {
    vazizo::req request;
    request.type = kind;
    return request;
}

vazizo::req QueueRequest(int tierId) {
    vazizo::req request = Request(Kind::enter_game_queue_request);
    vazizo::enter_game_queue_request& entry = request.enter_game_queue_request_data.Make();
    entry.tier_id = tierId;
    if (const auto* equipment = PlayerCustomizationDataHolder::Get()) {
        equipment->FillInPlayerCustomization(entry.player_customization.Make());
        equipment->FillInPlayerBackwriting(entry.player_back_writing.Make());
    }
    return request;
}

WallData WallFrom(const vazizo::wall_configuration& walls) {
    WallData wall;
    wall.position = static_cast<WallPosition>(std::clamp(walls.position, 0, static_cast<int>(WallPosition::Count)));
    wall.configuration = walls.configuration;
    wall.spawnTime = static_cast<float>(walls.spawn_time);
    wall.speed = static_cast<float>(walls.speed);
    wall.displacement = static_cast<float>(walls.displacement);
    return wall;
}

vazizo::cup_event_status_data WithCounters(vazizo::cup_event_status_data status) {
    for (std::vector<int>* counters : {&status.winnings_count, &status.vip_winnings_count})
        if (counters->empty()) counters->resize(3);
    return status;
}

GameManager& Game() {
    return Needed(GameManager::Instance());
}

PlayerData& Player() {
    return Needed(PlayerData::Instance());
}

ConfigurationManager& Configuration() {
    return Needed(ConfigurationManager::Instance());
}

CareerManager& Career() {
    return Needed(CareerManager::Instance());
}

UIManager& Pages() {
    return Needed(UIManager::Get());
}

UIRoot& Menus() {
    return Needed(UIRoot::Instance());
}

GameplayManager& Match() {
    return Needed(GameplayManager::Get());
}

StateData& MatchState() {
    return Match().GetStateData();
}

TurnManager& MatchClock() {
    return Needed(TurnManager::Instance());
}

UIIngamePage& Display() {
    return Needed(Menus().IngamePage.Get());
}

FakeServer& BotServer() {
    return Needed(FakeServer::Instance());
}

OtherUserDataStorage& Opponents() {
    return Needed(OtherUserDataStorage::Get());
}

TimeSource& MasterClock() {
    return *Needed(TimeManager::Get()).MasterSource();
}

bool HasInternet() {
    return engine::DeviceProfile::Current().reachability != engine::Reachability::None;
}

double DeviceTime() {
    return PluginsUtils::GetNativeRealtimeSinceStartup();
}

bool IsOfflineLogin() {
    const PlayerData* player = PlayerData::Instance();
    return player && player->loginData.offlineMode;
}

bool IsSocialLogin() {
    return Player().loginData.realm == Realm::facebook;
}

bool IsPlaying(GameplayTypes gameplay) {
    return Game().CurrentGameplay() == gameplay;
}

bool IsAttacking() {
    return Game().PlayerAttackerDefenderRole == GameManager::AttackerDefenderRoleType::Attacker;
}

bool IsDefending() {
    return Game().PlayerAttackerDefenderRole == GameManager::AttackerDefenderRoleType::Defender;
}

bool IsChallengeActive() {
    return GameManager::IsFriendChallenge();
}

bool IsInTutorial() {
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && tutorial->IsInTutorial();
}

bool IsInHardTutorial() {
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && tutorial->IsInHardTutorial();
}

int CareerStageId() {
    const auto& stage = Game().CurrentCareerStageData;
    return *GameManager::isInCareerMode && stage ? stage->ID : -1;
}

int EventStageId(int otherwise) {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (*GameManager::isInCareerMode || !*GameManager::isInSpecialEventMode || !events) return otherwise;
    std::shared_ptr<ActiveEventState> event = events->GetActiveEvent();
    return event && event->isPlaying ? event->currentProgress.currentStageId : otherwise;
}

bool IsOnPage(std::string_view name) {
    const UIManager* pages = UIManager::Get();
    return pages && pages->ActivePageName() == name;
}

engine::SceneObject* ActivePageObject() {
    const UIManager* pages = UIManager::Get();
    return pages && pages->ActivePage() ? &pages->ActivePage()->Owner() : nullptr;
}

void GoToPage(std::string_view name) {
    UIManager* pages = UIManager::Get();
    if (!pages) return;
    pages->GoToPage(name);
    if (GameManager* game = GameManager::Instance()) game->OnChangingToPage(name, false);
}

void TellScreens(std::string_view method, const engine::Value& argument) {
    if (UIManager* pages = UIManager::Get()) pages->Owner().Broadcast(method, argument);
}

void ShowConnectionError(int networkErrorType) {
    if (UIRoot* menus = UIRoot::Instance()) menus->ShowNetworkError(networkErrorType);
    GoToPage("LoginPage");
}

std::vector<UIShopDailyOffersSection*> DailyOffersSections() {
    std::vector<UIShopDailyOffersSection*> sections;
    const UIShopScrollerPage* shop = Menus().ShopScrollerPage;
    if (!shop || !shop->Owner().IsActive() || !shop->shopScroller) return sections;
    for (UIScrollableArea* area : shop->shopScroller->GetScrollableAreas())
        if (auto* section = dynamic_cast<UIShopDailyOffersSection*>(area)) sections.push_back(section);
    return sections;
}

UIWaitConnectionPanel* WaitPanel() {
    const UIRoot* menus = UIRoot::Instance();
    return menus ? menus->waitConnectionPanelGo.Get() : nullptr;
}

void LogInAgain(std::string_view motivation) {
    Needed(LoginManager::Instance()).PreloaderLogin(motivation, false);
}

}  // namespace net
