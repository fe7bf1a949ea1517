// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "protocol/friend_info.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/VazizoGifts.h"
#include "social/network/ZireriZadoruzi.h"

MISSING auto PlayWithFriendsManager::GetFriendsList() const -> const std::vector<vazizo::friend_info>& { static const std::vector<vazizo::friend_info> none{}; return none; }
MISSING auto PlayWithFriendsManager::GetFriendsOnlineNumber() const -> int { return {}; }
MISSING auto PlayWithFriendsManager::Instance() -> PlayWithFriendsManager* { return {}; }
MISSING auto PlayWithFriendsManager::IsFriend(const std::string& userId) const -> bool { return {}; }
MISSING auto PlayWithFriendsManager::SendMatchWithFriendsRequest(const std::string& opponentId, int tierId) -> void {}
MISSING auto PlayWithFriendsManager::SetFriendCooldown(const std::string& friendId, engine::DateTime end) -> void {}
MISSING auto VazizoGifts::GetInboxCount() const -> int { return {}; }
MISSING auto VazizoGifts::Instance() -> VazizoGifts* { return {}; }
MISSING auto VazizoGifts::ReceivedGiftsCount() const -> int { return {}; }
MISSING auto VazizoGifts::ReceivedRequestsCount() const -> int { return {}; }
MISSING auto ZireriZadoruzi::ConditionsAreMet() const -> bool { return {}; }
MISSING auto ZireriZadoruzi::HideFBLikeButton() -> void {}
MISSING auto ZireriZadoruzi::Instance() -> ZireriZadoruzi* { return {}; }
MISSING auto ZireriZadoruzi::LogPurchase(const std::string& productId, double price, const std::string& currency) -> void {}
MISSING auto ZireriZadoruzi::RequestPermission(const std::string& permission, std::function<void(bool)> callback) -> void {}
MISSING auto ZireriZadoruzi::SafeFeed(const std::string& message, std::function<void(bool)> onDone) -> void {}
