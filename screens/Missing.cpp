// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "screens/match/ingame/LevelManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/match/results/UIRewardPickerPage.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "screens/menu/options/UIOptionsPopup.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"

MISSING auto LevelManager::ResetPositions() -> void {}
MISSING auto UIFreeCashPopup::ProgressiveRewardFail() -> void {}
MISSING auto UIFreeCashPopup::ProgressiveRewardSuccess() -> void {}
MISSING auto UIFreeCashPopup::RefreshProgressiveRewards() -> void {}
MISSING auto UIIngamePage::HideExtraTimeNotice() -> void {}
MISSING auto UIIngamePage::HideTimeoutNotice() -> void {}
MISSING auto UIIngamePage::SetupUiForRedBlueMiniGame(StateData& state) -> void {}
MISSING auto UIIngamePage::SetupUiForTargetShootingMiniGame(StateData& state) -> void {}
MISSING auto UIIngamePage::ShowExtraTimeNotice() -> void {}
MISSING auto UIIngamePage::ShowOpponentNotificationArea(const std::string& textKey) -> void {}
MISSING auto UIIngamePage::ShowTimeCountdownForExtraTime(double matchTime) -> void {}
MISSING auto UIIngamePage::ShowTimeoutNotice() -> void {}
MISSING auto UIIngamePage::UpdateLifes(int number) -> void {}
MISSING auto UIIngamePage::UpdateShotCount(int number) -> void {}
MISSING auto UIIngamePage::UpdateShotCountGfx(int number) -> void {}
MISSING auto UIIngamePage::UpdateTime_AttackerDefender(float amount) -> void {}
MISSING auto UILuckyShotIngame::SetTouchSpeed(const PlayerShots* lastShot, bool visible) -> void {}
MISSING auto UIMatchMakingPage::OnOpponentChoosen(const vazizo::game_starting& data) -> void {}
MISSING auto UIOptionsPopup::DisableElementsForFPS() -> void {}
MISSING auto UIOptionsPopup::ReEnableElementsForFPS() -> void {}
MISSING auto UIRewardPage::ExtraLifeRewardSuccess() -> void {}
MISSING auto UIRewardPage::GoToOpenBagPage(const std::shared_ptr<TimedBag>& bag) -> void {}
MISSING auto UIRewardPage::OnOpponentInfoReceived(const vazizo::user_data& userData) -> void {}
MISSING auto UIRewardPage::OnRematchOpponentRefused() -> void {}
MISSING auto UIRewardPage::OnRematchOpponentRequested() -> void {}
MISSING auto UIRewardPage::ToggleLoading(bool value) -> void {}
MISSING auto UIRewardPickerPage::OnBagDataResponse() -> void {}
MISSING auto UIWaitConnectionPanel::OnClientDisconnectReceived(vazizo::disconnect::reason_enum reason) -> void {}
MISSING auto UIWaitConnectionPanel::OnConnectionFailed() -> void {}
MISSING auto UIWaitConnectionPanel::OnConnectionToServerDone() -> void {}
MISSING auto UIWaitConnectionPanel::SetExtraWaitTime(float seconds) -> void {}
