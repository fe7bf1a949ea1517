// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "career/skills/UISkillItem.h"

MISSING auto UISkillItem::AnimateExpFromPrevToCurrent() -> void {}
MISSING auto UISkillItem::Setup(UISkillItemData skillItemData, bool usePrevExp) -> void {}
