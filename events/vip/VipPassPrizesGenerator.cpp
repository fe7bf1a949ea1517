#include "events/vip/VipPassPrizesGenerator.h"

#include <algorithm>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Scrollbar.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipPassPrizesEventData.h"
#include "ui/Show.h"

DESCRIBE(VipPassPrizesGenerator, UIWindow) {
    FIELDS(rowTemplate, scrollerContent, scrollRect, scrollSection, maxSize);
}

void VipPassPrizesGenerator::SetupPrizes(bool hasPass) {
    using Row = VipPassPrizesEventData;
    ClearRows();
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const std::vector<int> eventIds = events.GetAllEventIdsWithSameVipPassAsActive();
    if (eventIds.empty()) return;

    AddRow()->Setup({});
    float height = Row::kAttemptsHeight;
    for (int eventId : eventIds) {
        auto rewards = events.GetVipRewardForEvent(eventId);
        if (!rewards.empty() && AddRow()->Setup({Row::SetupData::Type::Prizes, hasPass, std::move(rewards), eventId}))
            height += Row::kPrizesHeight;
    }
    scrollSection->SetHeight(std::min(height, maxSize));
    scrollRect->vertical = height > maxSize;
    Show(scrollRect->verticalBar, height > maxSize);
    scrollRect->SetVerticalPosition(1);
}

VipPassPrizesEventData* VipPassPrizesGenerator::AddRow() const {
    engine::SceneObject& row = *engine::World::Clone(*rowTemplate, scrollerContent);
    row.SetName(engine::Str(rowTemplate->Name(), "_", row.SiblingIndex()));
    return row.Get<VipPassPrizesEventData>();
}

void VipPassPrizesGenerator::ClearRows() const {
    if (!scrollerContent) return;
    for (engine::SceneObject* row : std::vector(scrollerContent->Children())) {
        row->SetActive(false);
        row->Destroy();
    }
}
