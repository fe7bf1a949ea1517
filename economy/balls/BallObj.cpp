#include "economy/balls/BallObj.h"

#include <algorithm>

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "economy/balls/BallJsonData.h"
#include "economy/goods/ProductData.h"
#include "engine/base/Log.h"
#include "ui/shell/UIData.h"

template <class T>
static T NearestEntry(const std::vector<T>& table, int index) {
    return table.empty() ? T() : table[std::clamp(index, 0, static_cast<int>(table.size()) - 1)];
}

// ---- Upgrades

int BallObj::UpgradeCost() const {
    return NearestEntry(BallData->UpgradeCosts, Level - 1);
}

bool BallObj::CostType() const {
    return BallData->productData && NearestEntry(BallData->productData->currencyList, Level - 1) == "cash";
}

void BallObj::updateSkillValues() {
    SkillPower = NextUpgradePower(-1);
    SkillCurve = NextUpgradeCurve(-1);
    SkillAccuracy = NextUpgradeAccuracy(-1);
}

int BallObj::NextUpgradePower(int extra) const {
    return NearestEntry(BallData->PowerLevelString, Level + extra);
}

int BallObj::NextUpgradeCurve(int extra) const {
    return NearestEntry(BallData->CurveLevelString, Level + extra);
}

int BallObj::NextUpgradeAccuracy(int extra) const {
    return NearestEntry(BallData->AccuracyLevelString, Level + extra);
}

float BallObj::getStatsSum() const {
    return static_cast<float>(SkillPower + SkillCurve + SkillAccuracy) + (CanLevelUp() ? 0.5f : 0);
}

// ---- Cards

int BallObj::getLevelFromQuantity() const {
    const std::vector<int>& needed = BallData->levelValueList;
    return static_cast<int>(std::ranges::find_if(needed, [&](int cards) { return cards > Quantity; }) - needed.begin());
}

int BallObj::getQuantity(bool usePrev) const {
    int spent = Level > 1 ? NearestEntry(BallData->levelValueList, Level - 1) : 0;
    return (usePrev ? PrevQuantity : Quantity) - spent;
}

int BallObj::getQuantityForTheNextLevel(int plusExtra) const {
    if (!IsOwned() && plusExtra < 1) return 1;
    const std::vector<int>& needed = BallData->levelValueList;
    int next = Level + plusExtra;
    return (Level < BallData->MaxLevel() ? NearestEntry(needed, next) : 0) - NearestEntry(needed, next - 1);
}

int BallObj::getQuantityForLevel(int level) const {
    const std::vector<int>& needed = BallData->levelValueList;
    bool isBeyond = level >= BallData->MaxLevel();
    if (isBeyond) engine::Log::Error("[BALL] Skill Is MAXIMIZED");
    return (isBeyond ? -1 : NearestEntry(needed, level)) - (level >= 1 ? NearestEntry(needed, level - 1) : 0);
}

// ---- The ball's picture

static const BallCustomizationModelSO* OwnDesignOf(const BallJsonData& ball) {
    const auto* catalogue = CharacterCustomizationManager::Get();
    return catalogue ? catalogue->getBallCustomizationModel(ball.Tag) : nullptr;
}

bool BallObj::IsBallIconAvailable() const {
    return OwnDesignOf(*BallData) != nullptr;
}

std::shared_ptr<const engine::Sprite> BallObj::GetBallIconForUi() const {
    if (!BallData) return nullptr;
    if (auto design = OwnDesignOf(*BallData); design && design->HasIcon()) return design->EquipIcon();
    BallData->RequestPackage();
    const UIData* pictures = UIData::Get();
    return pictures ? pictures->GetBallCategoryData(BallData->category).disabledIcon : nullptr;
}
