#include "gallery/GalleryLuckyShot.h"

#include "app/PlayerData.h"
#include "app/startup/UIPreloader.h"
#include "engine/program/Program.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(GalleryLuckyShot) {
    FIELDS(page);
    METHODS(Play);
}

void GalleryLuckyShot::Play() {
    if (!engine::Program::IsDriven()) static const engine::TemporaryData untilTheLastSave;
    engine::Settings::Shared().SetInt(UIRoot::ChangeUsernameShownPrefsKey, 1);
    *TutorialManager::TUTORIAL = false;
    engine::World::Keep(Owner());
    page->Destroy();
    engine::World::Create("Preloader")->AddComponent<UIPreloader>();
    StartRoutine(Enter());
}

engine::Routine GalleryLuckyShot::Enter() {
    constexpr int kCashForShots = 300;
    while (!UIManager::Get() || UIManager::Get()->ActivePageName() != "MainPage") co_await engine::NextFrame();
    PlayerData::Instance()->AddHardCurrency(kCashForShots);
    ServerConnection::Instance()->PurchaseProductTest("cash", kCashForShots, true);
    co_await engine::NextFrame();
    LuckyShotManager::Instance()->Setup();
}
