// Tuning of the match.
#include "config/ConfigurationManager.h"
#include "match/TargetData.h"

void ConfigurationManager::ParseSkills() {}

void ConfigurationManager::ParseTargets() {}

void ConfigurationManager::ParseAISkills() {}

void ConfigurationManager::ParseWalls() {}

int ConfigurationManager::GetTargetPoints(TargetType type, TargetPart part) const {
    std::shared_ptr<TargetData> target = targetsDictionary.Get(type);
    if (!target) {
        ReportMissing("target '" + engine::NameOf(type) + "'");
        return 0;
    }
    return part == TargetPart::Inner ? target->innerPoints : target->outerPoints;
}

float ConfigurationManager::GetParsedHeightForDirectShot(GameType gameType) const {
    return gameType == GameType::PenaltyKicks ? heightForDirectShotFK : heightForDirectShotSR;
}
