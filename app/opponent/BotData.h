#pragma once
#include <string>
#include <string_view>

#include "match/types.h"

// Who a bot is, and how well he plays.
struct BotData {
    std::string Name;
    int Level = 0;
    AISkillLevel AiSkillLevel{};

    BotData(std::string name, int level, std::string_view difficulty);
    static AISkillLevel SkillLevelOf(std::string_view difficulty);  // medium for an unknown name
    std::string ToString() const;
};
