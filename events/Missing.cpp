// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "events/ActiveEventState.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/league/CustomViewManager.h"

MISSING auto ActiveEventState::IsCompleted() const -> bool { return {}; }
MISSING auto ActiveEventState::IsInLastChanceState() const -> bool { return {}; }
MISSING auto ActiveEventState::StageHasAnyPrize(int position, bool usePrev) const -> bool { return {}; }
MISSING auto CustomViewManager::GetAllPagesNames(std::string_view tag) const -> std::vector<std::string> { return {}; }
MISSING auto CustomViewManager::GetAllPopupNames(std::string_view tag) const -> std::vector<std::string> { return {}; }
MISSING auto CustomViewManager::GetSpecialEventBadge(std::string_view tag) const -> UISpecialEventBadgeBase* { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEndRewardPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto SpecialEventsManager::GetActiveEvent(bool includeNonVisible) const -> std::shared_ptr<ActiveEventState> { return {}; }
MISSING auto SpecialEventsManager::GetShownEventExtraData() const -> std::shared_ptr<const SpecialEventExtraDataSO> { return {}; }
MISSING auto SpecialEventsManager::HasActiveEvent() const -> bool { return {}; }
MISSING auto SpecialEventsManager::HasVisibleEvent() const -> bool { return {}; }
MISSING auto SpecialEventsManager::SetOwnedCupsAsDownlodable() -> void {}
MISSING auto SpecialEventsManager::VipPassBought() -> void {}
MISSING auto UISpecialEventBadgeBase::OnChangeLanguage() -> void {}
MISSING auto UISpecialEventBadgeBase::OnHide() -> void {}
MISSING auto UISpecialEventBadgeBase::OnShow() -> void {}
