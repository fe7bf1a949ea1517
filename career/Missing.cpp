// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "career/lives/UICareerRefillPanel.h"
#include "career/map/Career3DManager.h"

MISSING auto Career3DManager::Instance() -> Career3DManager* { return {}; }
MISSING auto Career3DManager::PlaceFriends(const CareerManager::FriendsByStage& friendsProgressData) -> void {}
MISSING auto Career3DManager::RefreshCareerStadiumVisuals() -> void {}
MISSING auto UICareerRefillPanel::OnInfiniteMatchesProductPurchased() -> void {}
