#include "events/CustomViewManager.h"

#include "engine/base/Log.h"
#include "events/ActiveEventState.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"

using SpecialEventUI = CustomViewManager::SpecialEventUI;

DESCRIBE_RECORD(SpecialEventUI) {
    FIELDS(tag, enterBadge, progressPage, enterPopup, enterPage, startPopup, bufferRewardPage, endRewardPage,
           collectPopup, pageToGoAfterGoldCup);
}

DESCRIBE(CustomViewManager) {
    FIELDS(specialEventsUI);
}

void CustomViewManager::OnCreate() {
    specialEventUIDictionary_.clear();
    for (const SpecialEventUI& views : specialEventsUI)
        if (!specialEventUIDictionary_.emplace(views.tag, views).second)
            engine::Log::Error("The event tag " + views.tag + " has two sets of screens");
}

const SpecialEventUI* CustomViewManager::GetByTag(std::string_view tag) const {
    const auto find = [&](std::string_view name) -> const SpecialEventUI* {
        const auto found = specialEventUIDictionary_.find(name);
        return name.empty() || found == specialEventUIDictionary_.end() ? nullptr : &found->second;
    };
    if (const SpecialEventUI* views = find(tag)) return views;
    SpecialEventsManager* events = SpecialEventsManager::Get();
    const auto active = events ? events->GetActiveEvent() : nullptr;
    return active && active->thisEvent ? find(active->thisEvent->customEventTagFallback) : nullptr;
}

UISpecialEventBadgeBase* CustomViewManager::GetSpecialEventBadge(std::string_view tag) const {
    const SpecialEventUI* views = GetByTag(tag);
    return views ? views->enterBadge.Get() : nullptr;
}

std::string CustomViewManager::NameOf(std::string_view tag, Slot slot) const {
    const SpecialEventUI* views = GetByTag(tag);
    return views && views->*slot ? (views->*slot)->Name() : "";
}

std::vector<std::string> CustomViewManager::NamesOf(std::string_view tag, std::initializer_list<Slot> slots) const {
    std::vector<std::string> names;
    for (Slot slot : slots)
        if (std::string name = NameOf(tag, slot); !name.empty()) names.push_back(name);
    return names;
}

std::string CustomViewManager::GetSpecialEventProgressPageName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::progressPage);
}

std::string CustomViewManager::GetSpecialEventEnterPageName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::enterPage);
}

std::string CustomViewManager::GetSpecialEventEnterPopupName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::enterPopup);
}

std::string CustomViewManager::GetSpecialEventStartPopupName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::startPopup);
}

std::string CustomViewManager::GetSpecialEventBufferRewardPageName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::bufferRewardPage);
}

std::string CustomViewManager::GetSpecialEventEndRewardPageName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::endRewardPage);
}

std::string CustomViewManager::GetSpecialEventCollectPopupName(std::string_view tag) const {
    return NameOf(tag, &SpecialEventUI::collectPopup);
}

std::string CustomViewManager::GetPageToGoAfterGoldCup(std::string_view tag) const {
    const SpecialEventUI* views = GetByTag(tag);
    return views && !views->pageToGoAfterGoldCup.empty() ? views->pageToGoAfterGoldCup : "MainPage";
}

std::vector<std::string> CustomViewManager::GetAllPagesNames(std::string_view tag) const {
    return NamesOf(tag, {&SpecialEventUI::bufferRewardPage, &SpecialEventUI::endRewardPage, &SpecialEventUI::enterPage,
                         &SpecialEventUI::progressPage});
}

std::vector<std::string> CustomViewManager::GetAllPopupNames(std::string_view tag) const {
    return NamesOf(tag, {&SpecialEventUI::collectPopup, &SpecialEventUI::enterPopup, &SpecialEventUI::startPopup});
}
