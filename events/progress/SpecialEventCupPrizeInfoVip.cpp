#include "events/progress/SpecialEventCupPrizeInfoVip.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "events/progress/SpecialEventProgressVipPrizeUI.h"
#include "ui/Show.h"

DESCRIBE(SpecialEventCupPrizeInfoVip, SpecialEventCupPrizeInfo) {
    FIELDS(goVipPrizes, amount);
}

void SpecialEventCupPrizeInfoVip::Setup(const SpecialEventPrize& rewards, const CupSprite* cupTemplate,
                                        const engine::SceneObject* logoTemplate, int cupIndex, int winsCount,
                                        std::shared_ptr<SpecialEventDataSO> design, bool showCup, bool showWinsCount,
                                        bool showCoinsCountUnused, const SpecialEventPrize& vipRewards) {
    SpecialEventCupPrizeInfo::Setup(rewards, cupTemplate, logoTemplate, cupIndex, winsCount, std::move(design), showCup,
                                    showWinsCount, showCoinsCountUnused, vipRewards);
    goVipPrizes->Setup(vipRewards, false, false);
    ShowText(amount, PrizeParts::AmountOfMoneyAlone(vipRewards));
}
