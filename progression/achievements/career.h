#pragma once
// The handler of the achievements' event "career".
#include <string>

#include "progression/achievements/AchievementFunction.h"

class career : public AchievementFunction {
public:
    static void SendCareerAchievementEvent(const std::string& updateType);  // with the career's counts
};
