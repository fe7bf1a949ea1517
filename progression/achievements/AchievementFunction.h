#pragma once
// The handler of one kind of event, by whose name the configuration groups achievements. All of them run the scripts;
// some also tell once, after the start, what the player has already.
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Json.h"

struct Achievement;

class AchievementFunction {
public:
    virtual ~AchievementFunction() = default;
    static std::vector<std::pair<std::string, std::shared_ptr<AchievementFunction>>>
    CreateAll();  // the game's, by name

    void Invoke(Achievement& achievement, const engine::JsonObject& data) { OnAchievementUpdate(achievement, data); }
    static void UpdateAchievement(const Achievement& achievement, int amount);

    virtual void OnAchievementUpdate(Achievement& achievement, const engine::JsonObject& data);
    virtual void ComputeStep(Achievement& achievement, const engine::JsonObject& data);
    virtual bool ThrowEventsForBackwardCompatibility() { return true; }  // false: not yet, ask again
};
