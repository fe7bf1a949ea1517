#include "events/progress/SpecialEventColletVipPrizes.h"

#include "app/PlayerData.h"
#include "core/text/StringUtils.h"
#include "engine/base/Log.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/progress/PrizeParts.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "ui/Show.h"

DESCRIBE_RECORD(SpecialEventColletVipPrizes::SpecialEventColletVipPrize) {
    FIELDS(root, tfAmount, icon);
}
DESCRIBE(SpecialEventColletVipPrizes) {
    FIELDS(prizes);
}

static void ReportMissingExtraData() {
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    if (events.GetShownEventExtraData()) return;
    const auto event = events.ShownDescription();
    engine::Log::Error(engine::Str("Extra data package :", event ? event->extraDataPackageName : "", " not loaded."));
}

void SpecialEventColletVipPrizes::Setup(const SpecialEventPrize& rewards) {
    for (size_t i = 0; i < prizes.size(); ++i) {
        const bool isUsed = rewards && i < rewards->size();
        Show(prizes[i].root, isUsed);
        if (!isUsed) continue;
        const SpecialEventReward& reward = (*rewards)[i];
        ShowText(prizes[i].tfAmount,
                 reward.quantity > 1 ? Vosk::Core::StringUtils::FormatGroupSeparator(reward.quantity) : "");
        if (auto icon = PrizeParts::IconOfProduct(reward.id))
            prizes[i].icon->SetSprite(icon);
        else if (PlayerData::ProductIsCustomizationItem(reward.id))
            ReportMissingExtraData();
    }
}
