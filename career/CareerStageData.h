#pragma once
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "career/types.h"
#include "engine/base/Math.h"
#include "match/types.h"

struct MiniGameData;

// A stage of the career map.
struct CareerStageData {
    int internalFee = 0;  // above 0: instead of the tier's fee and prize
    int internalPrize = 0;
    AISkillLevel AiSkillLevel = AISkillLevel::medium;
    CareerPrizeTypes specialPrizeType = CareerPrizeTypes::none;
    std::string specialPrizeID;
    int specialPrizeAmount = 0;
    int requiredLevel = 0;
    int friendLabeAngle = 0;  // where friends are shown around the stage
    float friendLabelDistance = 1;
    std::string gameplayConfigJson;
    int multiPlayerTierId = -1;
    std::shared_ptr<const MiniGameData> minigameData;
    float tryAgainValue = 0;  // seconds, lives or shots that a paid continue gives after a lost mini-game
    float tryAgainCost = 0;
    std::vector<CareerStarsData> StarsDataList;  // bronze, silver, gold
    std::string infoImageId, infoTitleId, infoDescrId;
    std::string packageName;
    int fromClientVersion = 0;
    int toClientVersion = std::numeric_limits<int>::max();
    int ID = 0;
    int chapterID = 0;
    int stageIndexOfChapter = 0;  // from 0
    int numIdx = 0;               // position in the whole career, from 1
    engine::Vector3 position, scale;
    std::string stageName;
    std::string customTitleId;
    CareerStageTypes stageType = CareerStageTypes::single;
    int stars = -1;  // -1: never played
    int starsWon = 0;

    bool AlreadyPlayed() const { return stars >= 0; }
    int MedalGoal(size_t medal) const { return medal < StarsDataList.size() ? StarsDataList[medal].value : 0; }
    bool IsCompleted() const { return false; }  // any stage can be played again
    bool IsStageUnlocked() const;               // the player has the level, and the stars for its chapter
    bool IsStagePlayable() const;               // and the player has reached it
    const engine::Vector3& worldPosition() const { return position; }

    int entryFee() const;  // the stage's own fee, else its tier's
    int winPrize() const;
    engine::Vector3 GetFriendLabelPos() const;

    void ParseStarsConfiguration(const std::vector<int>& scoresList);
    // Reads the tier of a match, or the rules of a mini-game, from `gameplayConfigJson`. An error is logged, and what
    // was read before it is kept.
    void parseGameplayConfiguration();
};
