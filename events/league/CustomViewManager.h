#pragma once
// Special events may have pages and popups of their own; their tag says which.
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"

class UISpecialEventBadgeBase;

class CustomViewManager : public Manager<CustomViewManager> {
public:
    std::string GetSpecialEventEndRewardPageName(std::string_view tag) const;  // empty: none
    std::vector<std::string> GetAllPagesNames(std::string_view tag) const;
    std::vector<std::string> GetAllPopupNames(std::string_view tag) const;
    UISpecialEventBadgeBase* GetSpecialEventBadge(std::string_view tag) const;  // a template, or none

    std::string GetSpecialEventProgressPageName(std::string_view tag) const;  // empty: none
    std::string GetSpecialEventBufferRewardPageName(std::string_view tag) const;
    std::string GetSpecialEventEnterPageName(std::string_view tag) const;
    std::string GetSpecialEventCollectPopupName(std::string_view tag) const;
    std::string GetSpecialEventEnterPopupName(std::string_view tag) const;
    std::string GetSpecialEventStartPopupName(std::string_view tag) const;
};
