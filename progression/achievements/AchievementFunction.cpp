#include "progression/achievements/AchievementFunction.h"

#include "economy/balls/BallsManager.h"
#include "match/skills/SkillsManager.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/career.h"

void AchievementFunction::OnAchievementUpdate(Achievement& achievement, const engine::JsonObject& data) {
    ComputeStep(achievement, data);
}

void AchievementFunction::ComputeStep(Achievement& achievement, const engine::JsonObject& data) {
    achievement.Compute(data);
}

void AchievementFunction::UpdateAchievement(const Achievement& achievement, int amount) {
    AchievementsManager::Instance()->AchievementUpdate(achievement.ID, amount);
}

namespace {

const BallsManager* KnownBalls() {
    const BallsManager* balls = BallsManager::Get();
    return balls && balls->IsInitialized() ? balls : nullptr;
}

class ball_collected : public AchievementFunction {
    bool ThrowEventsForBackwardCompatibility() override {
        const BallsManager* balls = KnownBalls();
        if (!balls) return false;
        AchievementsManager::Instance()->AchievementEvent("ball_collected",
                                                          {{"collectedBallCount", balls->GetCollectedBallsCount()}});
        return true;
    }
};

class ball_upgrade : public AchievementFunction {
    bool ThrowEventsForBackwardCompatibility() override {
        const BallsManager* balls = KnownBalls();
        if (!balls) return false;
        balls->SendBallUpgradeAchievementEvent(nullptr);
        return true;
    }
};

class stat_upgrade : public AchievementFunction {
    bool ThrowEventsForBackwardCompatibility() override {
        using enum SkillTypes;
        const SkillsManager* skills = SkillsManager::Get();
        if (!skills || !skills->GetSkillByType(POWER)) return false;
        const int power = skills->Upgrades(POWER), accuracy = skills->Upgrades(ACCURACY);
        const int curve = skills->Upgrades(CURVE), gloves = skills->Upgrades(GLOVES);
        AchievementsManager::Instance()->AchievementEvent(
            "stat_upgrade", {{"powerUpgradeCount", power},
                             {"accuracyUpgradeCount", accuracy},
                             {"curveUpgradeCount", curve},
                             {"glovesUpgradeCount", gloves},
                             {"totalStatUpgradeCount", power + accuracy + curve + gloves}});
        return true;
    }
};

}  // namespace

std::vector<std::pair<std::string, std::shared_ptr<AchievementFunction>>> AchievementFunction::CreateAll() {
    std::vector<std::pair<std::string, std::shared_ptr<AchievementFunction>>> all = {
        {"ball_collected", std::make_shared<ball_collected>()},
        {"ball_upgrade", std::make_shared<ball_upgrade>()},
        {"career", std::make_shared<career>()},
        {"stat_upgrade", std::make_shared<stat_upgrade>()}};
    for (const char* name :
         {"free_coins", "gift", "invite", "lucky_shot_event", "match_end", "match_start", "open_bag", "shot", "spin"})
        all.emplace_back(name, std::make_shared<AchievementFunction>());
    return all;
}
