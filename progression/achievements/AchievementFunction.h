#pragma once
// Handles one kind of event: it runs the scripts of the achievements whose configuration names it. Some handlers also
// send one event after the start, with what the player has already.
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
    CreateAll();  // all handlers, by name

    void Invoke(Achievement& achievement, const engine::JsonObject& data) { OnAchievementUpdate(achievement, data); }
    static void UpdateAchievement(const Achievement& achievement, int amount);

    virtual void OnAchievementUpdate(Achievement& achievement, const engine::JsonObject& data);
    virtual void ComputeStep(Achievement& achievement, const engine::JsonObject& data);
    virtual bool ThrowEventsForBackwardCompatibility() { return true; }  // false: not possible yet, call it again
};
