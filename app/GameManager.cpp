#include "app/GameManager.h"

#include "app/GameAudioManager.h"
#include "career/tiers/TierData.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/weather/WeatherManager.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

DESCRIBE(GameManager) {
    FIELDS(IngameElementsOnOff, IngameElementsOffOnly);
    METHODS(ResetGameplay, PlayFreeKicks);
}

GameManager* GameManager::Instance() {
    return *engine::instanceOf<GameManager>;
}

void GameManager::OnCreate() {
    *engine::instanceOf<GameManager> = this;
}

void GameManager::StartGameplay(std::shared_ptr<const TierData> tierData, int /*roomId*/) {
    CurrentTierData = tierData;
    currentGameplay_ = tierData->gameplayType;
    currentRule_ = tierData->gameplayRuleType;
    GameplayManager* match = GameplayManager::Get();
    if (currentGameplay_ != GameplayTypes::Practice || !match) return;
    if (UIRoot::Instance() && UIRoot::Instance()->IngamePage)
        UIRoot::Instance()->IngamePage->SetupFramesForPracticeShots();
    match->StartGame(GameType::Targets, GameStartFlags::Practice, *tierData);
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlayIngameMusic();
}

void GameManager::ResetGameplay() {
    if (currentGameplay_ != GameplayTypes::Practice) return;
    auto tier = std::make_shared<TierData>();
    tier->gameplayType = GameplayTypes::Practice;
    tier->stadiumId = StadiumPersonalization::DefaultStadiumConfigId;
    StartGameplay(tier, 1);
}

void GameManager::PlayFreeKicks(std::string_view skillLevel) {
    GameplayManager& match = *GameplayManager::Get();
    if (!engine::ParseEnum(skillLevel, match.GetStateData().otherGoalkeeperAI->skillLevel))
        return engine::Log::Error(engine::Str("no bot is '", skillLevel, "'"));
    match.QuitGame(true);
    match.StartGame(GameType::PenaltyKicks, GameStartFlags::AgainstBot, TierData());
    if (UIManager* screens = UIManager::Get()) screens->GoToPage("IngamePage");
    if (!freeKicks_.IsRunning()) freeKicks_ = StartRoutine(GiveFreeKicks());
}

// Without a server that hands out the turns, each is the player's.
engine::Routine GameManager::GiveFreeKicks() {
    GameplayManager& match = *GameplayManager::Get();
    float waited = 0;
    for (; match.IsGameStarted() && match.GetStateData().HasKeepers(); co_await engine::NextFrame()) {
        waited =
            match.GetPlayerState() == GameplayManager::State::WaitEndTurnStriker ? waited + engine::Time::Delta() : 0;
        if (waited > 1.2f) match.SwitchToStriker(true);  // the keeper is on his feet again
    }
}

// --- Menus or match

void GameManager::OnChangeLanguage() {
    UIManager* screens = UIManager::Get();
    if (!screens) return;
    if (ServerConnection* connection = ServerConnection::Instance()) connection->ChangeLocaleRequest();
    if (UIPage* page = screens->ActivePage()) page->Owner().Send("OnChangeLanguage");
    if (UIPopup* popup = screens->FrontPopup()) popup->Owner().Send("OnChangeLanguage");
    if (const UIRoot* root = UIRoot::Instance()) {
        const auto panels = root->GetActivePanelList();
        for (const auto& panel : panels)
            if (panel) panel->Owner().Send("OnChangeLanguage");
    }
}

void GameManager::SetupForOffgame(bool menus, bool initialize) {
    isOffgame_ = menus;
    if (GameplayManager* match = menus ? GameplayManager::Get() : nullptr) {
        const StateData& data = match->GetStateData();
        if (data.ballPhysics && !initialize) data.ballPhysics->Owner().SetActive(false);
        for (const auto& ball : data.otherPlayerBalls) ball->Owner().SetActive(false);
    }
    if (StageGraphicManager* stage = StageGraphicManager::Instance()) {
        stage->SetStageActive(!menus);
        if (menus)
            stage->SetupOffgameAmbientLight();
        else
            stage->SetupIngameAmbientLight();
    }
    if (WeatherManager* weather = menus ? WeatherManager::Instance() : nullptr) weather->ResetWeather();
    if (GameAudioManager* audio = menus ? GameAudioManager::Instance() : nullptr) audio->PlayOffgameMusic();
    IngameElementsHandling(!menus);
}

void GameManager::IngameElementsHandling(bool isInGame) {
    for (const auto& object : IngameElementsOnOff) object->SetActive(isInGame);
    if (!isInGame)
        for (const auto& object : IngameElementsOffOnly) object->SetActive(false);
    if (GameplayManager* match = GameplayManager::Get()) match->IngameElementsHandling(isInGame);
}
