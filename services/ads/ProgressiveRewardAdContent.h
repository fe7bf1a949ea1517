#pragma once
// One rung of the ladder of video prizes.
#include <vector>

#include "engine/scene/Component.h"
#include "protocol/forward.h"

class ProgressiveRewardAdContent : public engine::Component {
public:
    // `prizePosition` is the next prize, from 1; `positionIdx` this rung, from 0.
    void Setup(int prizePosition, int positionIdx, const vazizo::prize_item& thisItemData, int thisPrizeTypeOccurrence,
               bool showResetParticles);
    void Animate(int prizePosition, int positionIdx, const std::vector<vazizo::item_won>& wonItems);
};
