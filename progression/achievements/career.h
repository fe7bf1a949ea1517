#pragma once
// The achievements' event of the career.
#include <string>

#include "progression/achievements/AchievementFunction.h"

class career : public AchievementFunction {
public:
    static void SendCareerAchievementEvent(const std::string& updateType);  // with the career's counts
};
