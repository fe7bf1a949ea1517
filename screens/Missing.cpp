// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "screens/menu/main/UIMainPage.h"

MISSING auto UIMainPage::GoToOpenBagPage(int slot) -> void {}
MISSING auto UIMainPage::GoToPageInternal(const std::string& pageName) -> void {}
MISSING auto UIMainPage::IsPageEnterAnimDone() const -> bool { return {}; }
MISSING auto UIMainPage::OnFrame() -> void {}
MISSING auto UIMainPage::PlayWithFriendsClick() -> void {}
MISSING auto UIMainPage::Setup() -> void {}
MISSING auto UIMainPage::Signal_OnCustomizeRelease() -> void {}
MISSING auto UIMainPage::Signal_OnHide() -> void {}
MISSING auto UIMainPage::Signal_OnShopRelease() -> void {}
MISSING auto UIMainPage::ToggleLoading(bool value) -> void {}
