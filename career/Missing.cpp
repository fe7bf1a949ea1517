// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "career/map/UIFriendsGroup.h"
#include "career/skills/UISkillItem.h"
#include "protocol/friend_progress.h"

MISSING auto UIFriendsGroup::CollapseImediate() -> void {}
MISSING auto UIFriendsGroup::ForceCollapse() -> void {}
MISSING auto UIFriendsGroup::MoveOutside(bool value) -> void {}
MISSING auto UIFriendsGroup::Setup(const std::vector<vazizo::friend_progress>& friends, int id, int outsideLeft) -> void {}
MISSING auto UISkillItem::AnimateExpFromPrevToCurrent() -> void {}
MISSING auto UISkillItem::Setup(UISkillItemData skillItemData, bool usePrevExp) -> void {}
