#pragma once
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "match/MiniGameData.h"

// The record with which a stage's mini-game is started.
inline std::shared_ptr<TierData> MiniGameTier(const CareerStageData& stage) {
    auto tier = std::make_shared<TierData>();
    tier->gameplayType = GameplayTypes::MiniGame;
    tier->miniGameData = stage.minigameData;
    tier->miniGameType = stage.minigameData->minigameType;
    return tier;
}
