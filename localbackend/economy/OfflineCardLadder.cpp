#include "localbackend/economy/OfflineCardLadder.h"

#include <algorithm>

#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "localbackend/economy/OfflineBallSkillInventoryHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "match/skills/Skill.h"

OfflineCardLadder::OfflineCardLadder(const BallObj& ball)
    : id(ball.ID), cardsId(ball.BallData->QuantityId), thresholds(ball.BallData->levelValueList) {}

OfflineCardLadder::OfflineCardLadder(const Skill& skill)
    : id(skill.ID), cardsId(skill.skillData->QuantityId), thresholds(skill.skillData->getLevelValueList()) {}

int OfflineCardLadder::Threshold(int level) const {
    return level < 1 || thresholds.empty() ? 0 : thresholds[std::min(level, MaxLevel()) - 1];
}

OfflineCardLadder::Standing OfflineCardLadder::Completed(Standing standing) const {
    int level = std::max(std::clamp(standing.level, 0, MaxLevel()), standing.cards > 0 ? 1 : 0);
    return {level, standing.cards > 0 ? standing.cards : Threshold(level)};
}

OfflineCardLadder::Standing OfflineCardLadder::Read(const OfflineBackendState& state) const {
    return Completed({state.GetProductQuantity(id), state.GetProductQuantity(cardsId)});
}

void OfflineCardLadder::Write(OfflineBackendState& state, Standing standing) const {
    standing = Completed(standing);
    OfflineBallSkillInventoryHelper::SetStoredQuantity(state, cardsId, standing.cards);
    OfflineBallSkillInventoryHelper::SetStoredQuantity(state, id, standing.level);
}

void OfflineCardLadder::AddCards(OfflineBackendState& state, int count) const {
    auto [level, cards] = Read(state);
    Write(state, {level, SaturatedInt(int64_t{cards} + count)});
}

void OfflineCardLadder::SetLevel(OfflineBackendState& state, int level) const {
    Write(state, {level, std::max(state.GetProductQuantity(cardsId), Threshold(level))});
}
