#pragma once
// The achievements' event of the career.
#include <string>

class career {
public:
    static void SendCareerAchievementEvent(const std::string& updateType);  // with the career's counts
};
