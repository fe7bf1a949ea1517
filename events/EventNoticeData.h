#pragma once
// When and where a notice about a special event appears.
#include <limits>
#include <string>
#include <vector>

#include "events/types.h"

struct EventNoticeData {
    int id = 0;
    int eventId = 0;
    std::string titleId, descriptionId;  // text keys
    float timeQuantity = 0;              // seconds after the event's start, or before its end
    EventNoticeTimeAnchor timeAnchor = EventNoticeTimeAnchor::AfterStart;
    int minLevel = 0;
    int maxLevel = std::numeric_limits<int>::max();
    std::vector<std::string> pages;  // where it may appear; if it names no page: everywhere
    bool shown = false;              // it was due, and was shown or skipped

    bool canBeShown() const;  // to this player, on the active page
    std::string ToString() const;
};
