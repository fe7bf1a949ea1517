// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "screens/menu/options/UIOptionsPopup.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"

MISSING auto UIFreeCashPopup::ProgressiveRewardFail() -> void {}
MISSING auto UIFreeCashPopup::ProgressiveRewardSuccess() -> void {}
MISSING auto UIFreeCashPopup::RefreshProgressiveRewards() -> void {}
MISSING auto UIOptionsPopup::DisableElementsForFPS() -> void {}
MISSING auto UIOptionsPopup::ReEnableElementsForFPS() -> void {}
