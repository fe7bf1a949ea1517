// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "economy/bags/BagsProduct.h"
#include "events/SpecialEventReward.h"
#include "events/SpecialEventsManager.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "events/league/CustomViewManager.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/league/WclManager.h"
#include "events/vip/UISpecialEventProgressPanelVip.h"
#include "events/vip/VipTournamentHandler.h"
#include "protocol/user_info_update.h"

MISSING auto CustomViewManager::GetAllPagesNames(std::string_view tag) const -> std::vector<std::string> { return {}; }
MISSING auto CustomViewManager::GetAllPopupNames(std::string_view tag) const -> std::vector<std::string> { return {}; }
MISSING auto CustomViewManager::GetSpecialEventBadge(std::string_view tag) const -> UISpecialEventBadgeBase* { return {}; }
MISSING auto CustomViewManager::GetSpecialEventBufferRewardPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventCollectPopupName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEndRewardPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEnterPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventEnterPopupName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventProgressPageName(std::string_view tag) const -> std::string { return {}; }
MISSING auto CustomViewManager::GetSpecialEventStartPopupName(std::string_view tag) const -> std::string { return {}; }
MISSING auto SpecialEventsManager::GetProgressPanelTemplateForCurrentEvent() const -> UISpecialEventProgressPanel* { return {}; }
MISSING auto SpecialEventsManager::HasVipPass(int eventId) const -> bool { return {}; }
MISSING auto SpecialEventsManager::ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& response) -> void {}
MISSING auto SpecialEventsManager::SpecialEventCanBeVip(int eventId) const -> bool { return {}; }
MISSING auto SpecialEventsManager::VipPassBought() -> void {}
MISSING auto UISpecialEventCupRewardPage::EnableCurrencyBar(CurrencyType costType) -> void {}
MISSING auto UISpecialEventCupRewardPage::EquipTokens() const -> std::vector<EquipToken*> { return {}; }
MISSING auto UISpecialEventCupRewardPage::OnBackFromShop() -> void {}
MISSING auto UISpecialEventCupRewardPage::OnEquipItem(EquipToken& equipToken) -> void {}
MISSING auto UISpecialEventCupRewardPage::OnEquipTokenShown(EquipToken& equipToken) -> void {}
MISSING auto UISpecialEventCupRewardPage::SetData(const std::vector<BagsProduct>& recivedList, SpecialEventCup cup, bool shouldShowCupAnimation, const std::vector<SpecialEventReward>& eventRewards, const std::vector<vazizo::user_info_update>& vipRewards) -> void {}
MISSING auto UISpecialEventProgressPanelVip::AnimateVipBt() -> void {}
MISSING auto UISpecialEventProgressPanelVip::SetForMatchmaking() -> void {}
MISSING auto UISpecialEventProgressPanelVip::TriggerVipAnimation() -> void {}
MISSING auto UIWCEndRewardPage::OnRewardResponse(const vazizo::seasonal_leaderboard_result& result) -> void {}
MISSING auto VipTournamentHandler::Initialize() -> void {}
MISSING auto WclManager::GetTicketsQuantity() const -> int { return {}; }
MISSING auto WclManager::OnCountryLeaderboardReceived(const vazizo::seasonal_leaderboard_country_result& result) -> void {}
MISSING auto WclManager::OnLeaderboardReceived(const vazizo::seasonal_leaderboard_response& response) -> void {}
MISSING auto WclManager::OnLeaderboardsEnded(const vazizo::seasonal_leaderboard_result& result) -> void {}
MISSING auto WclManager::OnRewardReceived(const vazizo::seasonal_leaderboard_result& result) -> void {}
MISSING auto WclManager::RemoveUserCountryScore() -> void {}
