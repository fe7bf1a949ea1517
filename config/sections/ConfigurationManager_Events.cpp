// Special events.
#include <algorithm>

#include "config/ConfigurationManager.h"
#include "events/CupTypeDescription.h"
#include "events/EventNoticeData.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventLoopPrizeConfigurationInformations.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipPassData.h"

using namespace engine;

void ConfigurationManager::ParseSpecialEvents() {
    for (const char* section : {"cupEventsList", "cupEventsListSpecial", "cupEventsStagesList", "cupEventsCupTypes"})
        if (!HasSection(section)) return;

    eventsData.clear();
    ParseEvents<TimedSpecialEventDescription>("cupEventsList");
    ParseEvents<CustomSpecialEventDescription>("cupEventsListSpecial");
    ForEachEntry("cupEventsStagesList", [&](const Json& entry) {
        auto event = eventsData.Get(ExtractIntFromDictionary("chapterId", entry, 0));
        if (!event) return;
        auto stage = std::make_shared<SpecialEventStageDescription>();
        stage->stageId = ExtractIntFromDictionary("id", entry, 0);
        stage->stagePosition = ExtractIntFromDictionary("position", entry, 0);
        stage->cup = ExtractEnumFromDictionary("cup", entry, stage->cup, StringFormatExtraction::ForceCapitalize);
        stage->prizeId = ExtractNullableString("prizeId", entry);
        stage->rewardId = ExtractStringFromDictionary("rewardId", entry, "");
        stage->vipRewardId = ExtractStringFromDictionary("vipRewardId", entry, "");
        auto place = std::find_if(event->stages.begin(), event->stages.end(),
                                  [&](const auto& other) { return other->stagePosition > stage->stagePosition; });
        event->stages.insert(place, stage);
    });

    cupTypesData.clear();
    ForEachEntry("cupEventsCupTypes", [&](const Json& entry) {
        std::string name = ExtractNullableString("cupTypeName", entry);
        if (name.empty()) throw ConfigError("is missing", "cupTypeName");
        auto cupType = cupTypesData.Get(name);
        if (!cupType) {
            cupType = std::make_shared<CupTypeDescription>();
            cupType->name = name;
            cupType->assetBundlePackageName = ExtractNullableString("assetBundlePackageName", entry);
            cupTypesData.Add(name, cupType);
        }
        cupType->variants.push_back({ExtractNullableString("cupVariantName", entry)});
    });

    if (auto* manager = SpecialEventsManager::Get()) manager->Initialize(eventsData, cupTypesData);
}

// If ids repeat, the last event is used.
template <class Event>
void ConfigurationManager::ParseEvents(Key section) {
    ForEachEntry(section, [&](const Json& entry) {
        if (!IsNewEnough(entry, "clientMinVersion")) return;
        auto event = std::make_shared<Event>();
        auto text = [&](Key key, std::string& field) { field = ExtractNullableString(key, entry); };
        auto number = [&](Key key, int& field) { field = ExtractIntFromDictionary(key, entry, field); };
        auto notNegative = [&](Key key, int& field) { field = std::max(ExtractIntFromDictionary(key, entry, 0), 0); };

        number("id", event->id);
        text("nameId", event->nameId);
        text("otherNameId", event->otherNameId);
        text("assetBundlePackageName", event->assetBundlePackageName);
        text("cupTypeName", event->cupTypeName);
        number("myCupItemId", event->myCupItemId);
        number("numberOfLifes", event->numberOfLifes);
        text("ticketProductId", event->ticketProductId);
        number("clientMinLevel", event->minEntryLevel);
        text("customEventTag", event->customEventTag);
        text("customEventTagFallback", event->customEventTagFallback);
        text("extraDataPackageName", event->extraDataPackageName);
        text("customEventTitle", event->customEventTitle);
        text("scoreboardID", event->scoreboardId);
        event->isEndless = ExtractIntFromDictionary("isEndless", entry, 0) > 0;
        event->hasFixedLength = ExtractIntFromDictionary("hasFixedLength", entry, 0) > 0;
        number("minRand", event->waitingResultsMinRandomTime);
        number("maxRand", event->waitingResultsMaxRandomTime);
        text("enterPopupDescription", event->enterPopupDescription);
        text("customEnterLabel", event->customEnterLabel);
        event->vipId = ExtractStringFromDictionary("vipId", entry, "");

        text("endPushTextId", event->endPushTextId);
        text("afterEndPushTextId", event->afterEndPushTextId);
        number("beforeEndNotifHours", event->beforeEndNotifHours);
        notNegative("beforeEndMaxPrevSecs", event->beforeEndMaxPrevSecs);
        notNegative("afterEndNotifHours", event->afterEndNotifHours);
        notNegative("afterEndDelaySecs", event->afterEndDelaySecs);
        if constexpr (std::is_same_v<Event, TimedSpecialEventDescription>) {
            text("startPushTextId", event->startPushTextId);
            event->startNotifCustomDate = ExtractGDateFromDictionary("startNotifCustomDate", entry);
            event->startNotifTime = ExtractStringFromDictionary("startNotifTime", entry, "");
            event->startDate = ExtractGDateFromDictionary("startDate", entry);
            number("hoursBeforeBotCanDisplayCup", event->hoursBeforeBotCanDisplayCup);
            number("maxDelaySec", event->startNotifMaxDelaySec);
        }
        eventsData.Set(event->id, event);
    });
}

// ---- Getters that read the configuration at every call

std::vector<SpecialEventLoopPrizeConfigurationInformations> ConfigurationManager::GetAllPossibleSpecialEventLoopPrizes(
    Key rewardId) const {
    std::vector<SpecialEventLoopPrizeConfigurationInformations> prizes;
    for (const Json& entry : latestConfiguration["cupEventsStagePrizes"].List()) {
        auto text = [&](Key key) { return ExtractStringFromDictionary(key, entry, ""); };
        auto number = [&](Key key) { return ExtractIntFromDictionary(key, entry, 0); };
        if (text("rewardId") != rewardId) continue;
        SpecialEventLoopPrizeConfigurationInformations& prize = prizes.emplace_back();
        prize.rewardId = rewardId;
        prize.fromLevel = number("fromLevel");
        prize.toLevel = number("toLevel");
        prize.fromAttempt = number("fromAttempt");
        prize.toAttempt = number("toAttempt");
        prize.prizeId = text("prizeId");
        prize.coins = number("coins");
        prize.cash = number("cash");
        prize.commonCards = number("commonCards");
        prize.premiumCards = number("premiumCards");
        prize.vipCards = number("vipCards");
        prize.randomCards = number("randomCards");
        prize.extraItemId = number("extraItemId");
        prize.extraItemQuantity = number("extraItemQuantity");
        prize.infoPopupTextId = text("infoPopupTextId");
    }
    return prizes;
}

std::vector<std::shared_ptr<EventNoticeData>> ConfigurationManager::GetSpecialEventsNotices(int eventId) const {
    std::vector<std::shared_ptr<EventNoticeData>> notices;
    if (!HasSection("cupEventsNotices")) return notices;
    for (const char* section : {"cupEventsNotices", "cupEventsNoticesExtra"}) {
        for (const Json& entry : latestConfiguration[section].List()) {
            auto notice = std::make_shared<EventNoticeData>();
            notice->eventId = ExtractIntFromDictionary("eventId", entry, 0);
            if (notice->eventId != eventId ||
                !ParseEnum(ExtractNullableString("timeAnchor", entry), notice->timeAnchor))
                continue;
            notice->id = ExtractIntFromDictionary("id", entry, 0);
            notice->descriptionId = ExtractNullableString("descriptionId", entry);
            notice->titleId = ExtractNullableString("titleId", entry);
            notice->timeQuantity = ExtractFloatFromDictionary("timeQuantity", entry, 0);
            notice->minLevel = ExtractIntFromDictionary("fromLevel", entry, notice->minLevel);
            notice->maxLevel = ExtractIntFromDictionary("toLevel", entry, notice->maxLevel);
            notice->pages = Split(ExtractStringFromDictionary("visibileInPages", entry, ""), ',');
            notices.push_back(notice);
        }
    }
    return notices;
}

ConfigTable<std::string, VipPassData> ConfigurationManager::GetVipPassData() const {
    ConfigTable<std::string, VipPassData> passes;
    for (const Json& entry : latestConfiguration["vipPassList"].List()) {
        auto text = [&](Key key) { return ExtractStringFromDictionary(key, entry, ""); };
        VipPassData pass{text("vipId"), text("purchase_id"), ExtractIntFromDictionary("vipProduct", entry, 0),
                         text("descriptionId"), text("groupId")};
        if (!passes.contains(pass.vipId)) passes.Set(pass.vipId, std::make_shared<VipPassData>(pass));
    }
    return passes;
}
