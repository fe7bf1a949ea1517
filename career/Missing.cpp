// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "career/lives/CareerHealthBarHandler.h"
#include "career/lives/UICareerRefillPanel.h"
#include "career/map/Career3DManager.h"
#include "career/map/CareerSnapsHandler.h"
#include "career/map/UICareer3DPage.h"
#include "career/skills/UISkillItem.h"
#include "career/tiers/UICareerUnlockedPopup.h"

MISSING auto Career3DManager::AbortLoading() -> void {}
MISSING auto Career3DManager::EndCareer(bool unload) -> void {}
MISSING auto Career3DManager::Instance() -> Career3DManager* { return {}; }
MISSING auto Career3DManager::OnLinkPrizePopupClosed() -> void {}
MISSING auto Career3DManager::PlaceFriends(const CareerManager::FriendsByStage& friendsProgressData) -> void {}
MISSING auto Career3DManager::RefreshCareerStadiumVisuals() -> void {}
MISSING auto Career3DManager::UpdateCareerUpdateData(CareerManager::Stage stage, bool won, int stars) -> void {}
MISSING auto CareerHealthBarHandler::Attach(engine::SceneObject* parent, float x, float y, float z) -> void {}
MISSING auto CareerHealthBarHandler::EnableHealthUpdate(bool enabled) -> void {}
MISSING auto CareerSnapsHandler::Instance() -> CareerSnapsHandler* { return {}; }
MISSING auto CareerSnapsHandler::LoadSpecific(const std::string& pckName, UITierItem* caller) -> void {}
MISSING auto UICareer3DPage::GetCurrentVisualizedChapter() const -> std::shared_ptr<CareerChapterUiData> { return {}; }
MISSING auto UICareerRefillPanel::OnInfiniteMatchesProductPurchased() -> void {}
MISSING auto UICareerRefillPanel::OnRefillProductPurchased() -> void {}
MISSING auto UICareerUnlockedPopup::OnShowForCareer() -> void {}
MISSING auto UISkillItem::AnimateExpFromPrevToCurrent() -> void {}
MISSING auto UISkillItem::Setup(UISkillItemData skillItemData, bool usePrevExp) -> void {}
