// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "protocol/friend_info.h"
#include "social/friends/FriendsRemoteNotifications.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/network/ZireriZadoruzi.h"

MISSING auto FriendsRemoteNotifications::Analyze() -> void {}
MISSING auto FriendsRemoteNotifications::InvalidateData() -> void {}
MISSING auto FriendsRemoteNotifications::IsFriendsGiftNotificationAvailable() -> bool { return {}; }
MISSING auto PlayWithFriendsManager::CanInteractWithFriend(const std::string& friendId) const -> bool { return {}; }
MISSING auto PlayWithFriendsManager::CheckForFriendRecentlyOnlineNotif() -> void {}
MISSING auto PlayWithFriendsManager::CheckIfMatchedForChallenge(const std::string& oppId) -> void {}
MISSING auto PlayWithFriendsManager::ClearFriendsList() -> void {}
MISSING auto PlayWithFriendsManager::DeclineInviteFromFriend(const vazizo::match_request* request) -> void {}
MISSING auto PlayWithFriendsManager::DeclineInviteReceived(const vazizo::match_request_declined& data) -> void {}
MISSING auto PlayWithFriendsManager::FriendOnline(const vazizo::friend_online& data, bool recentlyOnline) -> void {}
MISSING auto PlayWithFriendsManager::FriendsResponseReceived(const std::vector<vazizo::friend_info>& friends) -> void {}
MISSING auto PlayWithFriendsManager::GetFriend(const std::string& id) const -> const vazizo::friend_info* { return {}; }
MISSING auto PlayWithFriendsManager::GetFriendsList() const -> const std::vector<vazizo::friend_info>& { static const std::vector<vazizo::friend_info> none{}; return none; }
MISSING auto PlayWithFriendsManager::GetFriendsOnlineNumber() const -> int { return {}; }
MISSING auto PlayWithFriendsManager::Instance() -> PlayWithFriendsManager* { return {}; }
MISSING auto PlayWithFriendsManager::IsCurrentOpponent(const std::string& userId) const -> bool { return {}; }
MISSING auto PlayWithFriendsManager::IsFriend(const std::string& userId) const -> bool { return {}; }
MISSING auto PlayWithFriendsManager::OnConfigDataParsed() -> void {}
MISSING auto PlayWithFriendsManager::OnConnectionLost() -> void {}
MISSING auto PlayWithFriendsManager::OnMatchAcceptedOrDeclined() -> void {}
MISSING auto PlayWithFriendsManager::PlayWithFriendReceived(const vazizo::friend_challenge& challenge) -> void {}
MISSING auto PlayWithFriendsManager::PlayWithFriendReceived(const vazizo::match_request& request) -> void {}
MISSING auto PlayWithFriendsManager::RemoveAllFriendOnlineNotices() -> void {}
MISSING auto PlayWithFriendsManager::ResetPlayWithFriendsData() -> void {}
MISSING auto PlayWithFriendsManager::SaveFriendsRecentlyOnlineByPlayerPrefs() -> void {}
MISSING auto PlayWithFriendsManager::SendFriendsRequest() -> void {}
MISSING auto PlayWithFriendsManager::SendMatchWithFriendsRequest(const std::string& opponentId, int tierId) -> void {}
MISSING auto PlayWithFriendsManager::SetFriendCooldown(const std::string& friendId, engine::DateTime end) -> void {}
MISSING auto PlayWithFriendsManager::WasFriendRecentlyOnline(const std::string& userId) const -> bool { return {}; }
MISSING auto ZireriZadoruzi::ConditionsAreMet() const -> bool { return {}; }
MISSING auto ZireriZadoruzi::DisableLikeForFirstSessionAfterFirstLogin() -> void {}
MISSING auto ZireriZadoruzi::GiftObjectId() -> std::string { return {}; }
MISSING auto ZireriZadoruzi::HideFBLikeButton() -> void {}
MISSING auto ZireriZadoruzi::IncrementNumberOfMatches() -> void {}
MISSING auto ZireriZadoruzi::Initialize() -> void {}
MISSING auto ZireriZadoruzi::Instance() -> ZireriZadoruzi* { return {}; }
MISSING auto ZireriZadoruzi::LogIn(std::function<void(bool)> callback) -> void {}
MISSING auto ZireriZadoruzi::LogPurchase(const std::string& productId, double price, const std::string& currency) -> void {}
MISSING auto ZireriZadoruzi::OnConfigDataParsed() -> void {}
MISSING auto ZireriZadoruzi::RequestPermission(const std::string& permission, std::function<void(bool)> callback) -> void {}
MISSING auto ZireriZadoruzi::SafeFeed(const std::string& message, std::function<void(bool)> onDone) -> void {}
