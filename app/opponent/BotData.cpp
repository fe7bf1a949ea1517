#include "app/opponent/BotData.h"

#include "engine/base/EnumNames.h"

BotData::BotData(std::string name, int level, std::string_view difficulty)
    : Name(std::move(name)), Level(level), AiSkillLevel(SkillLevelOf(difficulty)) {}

AISkillLevel BotData::SkillLevelOf(std::string_view difficulty) {
    for (const auto& [name, level] : engine::EnumNames<AISkillLevel>::names)
        if (name == difficulty) return level;
    return AISkillLevel::medium;
}

std::string BotData::ToString() const {
    return engine::Str("Name: ", Name, ", Level: ", Level, ", Difficulty: ", engine::NameOf(AiSkillLevel));
}
