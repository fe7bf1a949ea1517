// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "economy/bags/BagsProduct.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsManager.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "events/entry/SpecialEventTicketItem.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/league/CustomViewManager.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/league/WclManager.h"
#include "events/entry/SpecialEventExtraLifePopup.h"
#include "events/progress/UISpecialEventProgressPanel.h"
#include "events/vip/UISpecialEventProgressPanelVip.h"
#include "protocol/user_info_update.h"

MISSING auto ActiveEventState::FireOnEventEnd() -> void {}
MISSING auto ActiveEventState::IsCompleted() const -> bool { return {}; }
MISSING auto ActiveEventState::IsInLastChanceState() const -> bool { return {}; }
MISSING auto ActiveEventState::IsInOngoingState(bool checkUiEnd) const -> bool { return {}; }
MISSING auto ActiveEventState::IsInUIEndedState() const -> bool { return {}; }
MISSING auto ActiveEventState::StageHasAnyPrize(int position, bool usePrev) const -> bool { return {}; }
MISSING auto CustomViewManager::GetAllPagesNames(std::string_view tag) const -> std::vector<std::string> { return {}; }
MISSING auto CustomViewManager::GetAllPopupNames(std::string_view tag) const -> std::vector<std::string> { return {}; }
MISSING auto CustomViewManager::GetSpecialEventBadge(std::string_view tag) const -> UISpecialEventBadgeBase* { return {}; }
MISSING auto CustomViewManager::GetSpecialEventBufferRewardPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEndRewardPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEnterPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEnterPopupName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventProgressPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto SpecialEventDescription::GetStageById(int stageId) const -> std::shared_ptr<SpecialEventStageDescription> { return {}; }
MISSING auto SpecialEventExtraLifePopup::ExtraLifeFail() -> void {}
MISSING auto SpecialEventExtraLifePopup::ExtraLifeRewardSuccess() -> void {}
MISSING auto SpecialEventTicketItem::InitPos(engine::SceneObject* dest, const engine::Vector3& startDir) -> void {}
MISSING auto SpecialEventTicketItem::OnShow() -> void {}
MISSING auto SpecialEventTicketItem::OnTicketClick() -> void {}
MISSING auto SpecialEventsManager::GetActiveEvent(bool includeNonVisible) const -> std::shared_ptr<ActiveEventState> { return {}; }
MISSING auto SpecialEventsManager::GetEventRamData(int eventId) const -> std::shared_ptr<SpecialEventDataSO> { return {}; }
MISSING auto SpecialEventsManager::GetEventRamData(int eventId, ISpecialEventStateListener* listener) -> RamDataResponse<SpecialEventDataSO> { return {}; }
MISSING auto SpecialEventsManager::GetProgressPanelPrefabForCurrentEvent() const -> UISpecialEventProgressPanel* { return {}; }
MISSING auto SpecialEventsManager::GetShownEventExtraData() const -> std::shared_ptr<const SpecialEventExtraDataSO> { return {}; }
MISSING auto SpecialEventsManager::HasActiveEvent() const -> bool { return {}; }
MISSING auto SpecialEventsManager::HasVipPass(int eventId) const -> bool { return {}; }
MISSING auto SpecialEventsManager::HasVisibleEvent() const -> bool { return {}; }
MISSING auto SpecialEventsManager::ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& response) -> void {}
MISSING auto SpecialEventsManager::RemoveEventRamData(int eventId, ISpecialEventStateListener* listener) -> void {}
MISSING auto SpecialEventsManager::SaveRemainingLifes() -> void {}
MISSING auto SpecialEventsManager::SetActiveEvent(const vazizo::cup_event_status_data& status) -> void {}
MISSING auto SpecialEventsManager::SetCupReward(const std::vector<BagsProduct>& cards) -> void {}
MISSING auto SpecialEventsManager::SetNextEvent(const vazizo::cup_event_status_data& status) -> void {}
MISSING auto SpecialEventsManager::SetOwnedCupsAsDownlodable() -> void {}
MISSING auto SpecialEventsManager::SetVipReward(const std::vector<vazizo::user_info_update>& goods) -> void {}
MISSING auto SpecialEventsManager::SetVisibleEvent(int id, int64_t seconds) -> void {}
MISSING auto SpecialEventsManager::SpecialEventCanBeVip(int eventId) const -> bool { return {}; }
MISSING auto SpecialEventsManager::UnsetActiveEvent() -> void {}
MISSING auto SpecialEventsManager::UnsetNextEvent() -> void {}
MISSING auto SpecialEventsManager::UnsetVisibleEvent() -> void {}
MISSING auto SpecialEventsManager::UpdateActiveEvent(const vazizo::cup_event_status_data& status) -> void {}
MISSING auto SpecialEventsManager::VipPassBought() -> void {}
MISSING auto TimedSpecialEventDescription::HasBeenVisibleForUsers() const -> bool { return {}; }
MISSING auto UISpecialEventBadgeBase::OnChangeLanguage() -> void {}
MISSING auto UISpecialEventBadgeBase::OnHide() -> void {}
MISSING auto UISpecialEventBadgeBase::OnShow() -> void {}
MISSING auto UISpecialEventCupRewardPage::EnableCurrencyBar(CurrencyType costType) -> void {}
MISSING auto UISpecialEventCupRewardPage::EquipTokens() const -> std::vector<EquipToken*> { return {}; }
MISSING auto UISpecialEventCupRewardPage::OnBackFromShop() -> void {}
MISSING auto UISpecialEventCupRewardPage::OnEquipItem(EquipToken& equipToken) -> void {}
MISSING auto UISpecialEventCupRewardPage::OnEquipTokenShown(EquipToken& equipToken) -> void {}
MISSING auto UISpecialEventProgressPanel::AnimateProgressToState(const ActiveEventProgress& progress, float delay) -> void {}
MISSING auto UISpecialEventProgressPanel::PlayAnimation(const std::string& name) -> void {}
MISSING auto UISpecialEventProgressPanel::RemoveLastLife() -> void {}
MISSING auto UISpecialEventProgressPanel::Setup(bool usePrevProgress, bool interactable) -> void {}
MISSING auto UISpecialEventProgressPanel::ToggleParticle(bool on) -> void {}
MISSING auto UISpecialEventProgressPanelVip::AnimateVipBt() -> void {}
MISSING auto UISpecialEventProgressPanelVip::SetForMatchmaking() -> void {}
MISSING auto UISpecialEventProgressPanelVip::TriggerVipAnimation() -> void {}
MISSING auto UIWCEndRewardPage::OnRewardResponse(const vazizo::seasonal_leaderboard_result& result) -> void {}
MISSING auto WclManager::GetTicketsQuantity() const -> int { return {}; }
MISSING auto WclManager::OnCountryLeaderboardReceived(const vazizo::seasonal_leaderboard_country_result& result) -> void {}
MISSING auto WclManager::OnLeaderboardReceived(const vazizo::seasonal_leaderboard_response& response) -> void {}
MISSING auto WclManager::OnLeaderboardsEnded(const vazizo::seasonal_leaderboard_result& result) -> void {}
MISSING auto WclManager::OnRewardReceived(const vazizo::seasonal_leaderboard_result& result) -> void {}
