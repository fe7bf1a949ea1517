#pragma once
// A stage's prize in a popup, and beside it what the VIP pass adds.
#include "events/progress/SpecialEventCupPrizeInfo.h"

class SpecialEventProgressVipPrizeUI;

class SpecialEventCupPrizeInfoVip : public SpecialEventCupPrizeInfo {
public:
    engine::Ref<SpecialEventProgressVipPrizeUI> goVipPrizes;
    engine::Ref<engine::Text> amount;  // of a VIP prize that is only money

    void Setup(const SpecialEventPrize& rewards, const CupSprite* cupTemplate, const engine::SceneObject* logoTemplate,
               int cupIndex, int winsCount, std::shared_ptr<SpecialEventDataSO> design, bool showCup,
               bool showWinsCount, bool showCoinsCountUnused, const SpecialEventPrize& vipRewards) override;
};
