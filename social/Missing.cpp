// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/VazizoGifts.h"
#include "social/network/ZireriZadoruzi.h"

MISSING auto PlayWithFriendsManager::GetFriendsOnlineNumber() const -> int { return {}; }
MISSING auto PlayWithFriendsManager::Instance() -> PlayWithFriendsManager* { return {}; }
MISSING auto VazizoGifts::Instance() -> VazizoGifts* { return {}; }
MISSING auto VazizoGifts::ReceivedGiftsCount() const -> int { return {}; }
MISSING auto VazizoGifts::ReceivedRequestsCount() const -> int { return {}; }
MISSING auto ZireriZadoruzi::HideFBLikeButton() -> void {}
MISSING auto ZireriZadoruzi::Instance() -> ZireriZadoruzi* { return {}; }
MISSING auto ZireriZadoruzi::SafeFeed(const std::string& message, std::function<void(bool)> onDone) -> void {}
