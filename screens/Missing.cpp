// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/options/UIOptionsPopup.h"

MISSING auto UIIngamePage::SetupUiForRedBlueMiniGame(StateData& state) -> void {}
MISSING auto UIIngamePage::SetupUiForTargetShootingMiniGame(StateData& state) -> void {}
MISSING auto UIIngamePage::ShowOpponentNotificationArea(const std::string& textKey) -> void {}
MISSING auto UIIngamePage::UpdateLifes(int number) -> void {}
MISSING auto UIIngamePage::UpdateShotCount(int number) -> void {}
MISSING auto UIIngamePage::UpdateShotCountGfx(int number) -> void {}
MISSING auto UILuckyShotIngame::SetTouchSpeed(const PlayerShots* lastShot, bool visible) -> void {}
MISSING auto UIOptionsPopup::DisableElementsForFPS() -> void {}
MISSING auto UIOptionsPopup::ReEnableElementsForFPS() -> void {}
MISSING auto UIRewardPage::GoToOpenBagPage(const std::shared_ptr<TimedBag>& bag) -> void {}
MISSING auto UIRewardPage::ToggleLoading(bool value) -> void {}
