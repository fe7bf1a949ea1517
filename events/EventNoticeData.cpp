#include "events/EventNoticeData.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "engine/base/Text.h"
#include "ui/UIManager.h"

bool EventNoticeData::canBeShown() const {
    const int level = PlayerData::Instance()->userData.Level();
    if (level < minLevel || level > maxLevel) return false;
    if (std::ranges::all_of(pages, &std::string::empty)) return true;
    const UIManager* screens = UIManager::Get();
    return screens && std::ranges::count(pages, screens->ActivePageName()) > 0;
}

std::string EventNoticeData::ToString() const {
    return engine::Str("EventNoticeData (", id, ", event=", eventId, ", titleId=", titleId,
                       ", descriptionId=", descriptionId, ", timeQuantity=", timeQuantity, ")");
}
