#include "app/UIPreloader.h"

#include "app/GameManager.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/GameplayManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/UIManager.h"

DESCRIBE(UIPreloader) {}

static bool IsConfigured() {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration && configuration->dataReady;
}

engine::Routine UIPreloader::LoadLevel() {
    while (!IsConfigured()) co_await engine::NextFrame();
    auto load = engine::World::LoadScene("main");
    while (!load->done) co_await engine::NextFrame();
    if (StageGraphicManager* stage = StageGraphicManager::Instance()) {
        stage->SetupIngameAmbientLight();
        stage->LoadStage("Stage_02", true, false, false);
    }
    if (GameManager* game = GameManager::Instance()) game->ResetGameplay();
    if (UIManager* screens = UIManager::Get()) screens->GoToPage(GameplayManager::Get() ? "IngamePage" : "MainPage");
    Owner().Destroy();
}
