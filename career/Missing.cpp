// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "career/lives/CareerHealthBarHandler.h"
#include "career/lives/UICareerRefillPanel.h"
#include "career/skills/UISkillItem.h"
#include "career/tiers/UICareerUnlockedPopup.h"

MISSING auto CareerHealthBarHandler::Attach(engine::SceneObject* parent, float x, float y, float z) -> void {}
MISSING auto CareerHealthBarHandler::EnableHealthUpdate(bool enabled) -> void {}
MISSING auto UICareerRefillPanel::OnInfiniteMatchesProductPurchased() -> void {}
MISSING auto UICareerRefillPanel::OnRefillProductPurchased() -> void {}
MISSING auto UICareerUnlockedPopup::OnShowForCareer() -> void {}
MISSING auto UISkillItem::AnimateExpFromPrevToCurrent() -> void {}
MISSING auto UISkillItem::Setup(UISkillItemData skillItemData, bool usePrevExp) -> void {}
