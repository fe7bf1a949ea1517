#pragma once
// One of the prizes for videos in the free-coins popup: collected, next, or still locked.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "protocol/forward.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class ProgressiveRewardAdContent : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> icon;
    engine::Ref<engine::Text> tfAmount;
    engine::Ref<engine::SceneObject> collected, collectButton, locked, sparks;

    // `prizePosition`: the next prize, counted from 1. `positionIdx`: this prize, counted from 0.
    void Setup(int prizePosition, int positionIdx, const vazizo::prize_item& thisItemData, int thisPrizeTypeOccurrence,
               bool showResetParticles);
    void Animate(int prizePosition, int positionIdx, const std::vector<vazizo::item_won>& wonItems);  // after a video
    void Signal_OnCollectRelease();

private:
    void ShowState(int stepsAhead);
    engine::Routine CollectMoney();
    void OpenBag(const std::vector<vazizo::item_won>& wonItems) const;
    bool IsMoney() const { return type_ == "coins" || type_ == "cash"; }

    std::string type_;
};
