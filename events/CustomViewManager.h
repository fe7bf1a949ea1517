#pragma once
// Special events may have pages and popups of their own; their tag says which. The sets are listed in
// content/screens/events/Managers.xml. A tag without a set gets the one of the active event's fallback tag.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"

class UISpecialEventBadgeBase;

class CustomViewManager : public Manager<CustomViewManager> {
public:
    using Screen = engine::Ref<engine::SceneObject>;
    struct SpecialEventUI {  // each screen is optional
        std::string tag;
        engine::Ref<UISpecialEventBadgeBase> enterBadge;  // a template
        Screen progressPage, enterPopup, enterPage, startPopup, bufferRewardPage, endRewardPage, collectPopup;
        std::string pageToGoAfterGoldCup;
    };

    std::vector<SpecialEventUI> specialEventsUI;

    const SpecialEventUI* GetByTag(std::string_view tag) const;  // or nullptr
    UISpecialEventBadgeBase* GetSpecialEventBadge(std::string_view tag) const;

    // Empty: the event has no such screen.
    std::string GetSpecialEventProgressPageName(std::string_view tag) const;
    std::string GetSpecialEventEnterPageName(std::string_view tag) const;
    std::string GetSpecialEventEnterPopupName(std::string_view tag) const;
    std::string GetSpecialEventStartPopupName(std::string_view tag) const;
    std::string GetSpecialEventBufferRewardPageName(std::string_view tag) const;
    std::string GetSpecialEventEndRewardPageName(std::string_view tag) const;
    std::string GetSpecialEventCollectPopupName(std::string_view tag) const;

    std::string GetPageToGoAfterGoldCup(std::string_view tag) const;  // the main page, unless the set names one
    std::vector<std::string> GetAllPagesNames(std::string_view tag) const;
    std::vector<std::string> GetAllPopupNames(std::string_view tag) const;

    void OnCreate() override;

private:
    using Slot = Screen SpecialEventUI::*;
    std::string NameOf(std::string_view tag, Slot slot) const;
    std::vector<std::string> NamesOf(std::string_view tag, std::initializer_list<Slot> slots) const;

    std::map<std::string, SpecialEventUI, std::less<>> specialEventUIDictionary_;
};
