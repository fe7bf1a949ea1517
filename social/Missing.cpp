// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "social/gifts/UIPlayWithFriendsInboxSection.h"

MISSING auto UIPlayWithFriendsInboxSection::GetUserIdsOfEveryScrollerEntry() const -> gifts::UserIds { return {}; }
MISSING auto UIPlayWithFriendsInboxSection::LockScroller() -> void {}
MISSING auto UIPlayWithFriendsInboxSection::OnGiftFlowBegin(gifts::Flow flow, const gifts::UserIds& userIds) -> void {}
MISSING auto UIPlayWithFriendsInboxSection::OnGiftFlowEnd(gifts::Flow flow, const gifts::UserIds& userIds) -> void {}
MISSING auto UIPlayWithFriendsInboxSection::RefillScroller() -> void {}
MISSING auto UIPlayWithFriendsInboxSection::UnlockScroller() -> void {}
