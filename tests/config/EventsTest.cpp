// Special events.
#include "events/CupTypeDescription.h"
#include "events/EventNoticeData.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventLoopPrizeConfigurationInformations.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipPassData.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Events : public SectionsTest {};

}  // namespace

TEST_F(Events, HaveStagesInTheirOrder) {
    auto* manager = World::Create("Events")->AddComponent<SpecialEventsManager>();
    Read(
        R"({"cupEventsList": [{"id": 6, "myCupItemId": 50006, "startDate": 25570, "beforeEndMaxPrevSecs": -5}, {"id": 7},
                              {"id": 8, "clientMinVersion": 1}],
             "cupEventsListSpecial": [{"id": 7, "isEndless": 1}],
             "cupEventsStagesList": [{"chapterId": 6, "id": 1, "position": 3}, {"chapterId": 8, "id": 2},
                                     {"chapterId": 6, "id": 3, "position": 1, "cup": "silver"},
                                     {"chapterId": 6, "id": 4, "position": 1, "cup": "SILVER"}],
             "cupEventsCupTypes": [{"cupTypeName": "world", "cupVariantName": "a", "assetBundlePackageName": "first"},
                                   {"cupTypeName": "world", "cupVariantName": "b", "assetBundlePackageName": "second"}]})");
    ParseSpecialEvents();
    ASSERT_EQ(eventsData.size(), 2u);
    auto* event = dynamic_cast<TimedSpecialEventDescription*>(eventsData.Get(6).get());
    ASSERT_TRUE(event);
    EXPECT_EQ(event->startDate, DateTime::UnixEpoch() + TimeSpan::FromSeconds(86400));
    EXPECT_EQ(event->startNotifCustomDate, std::nullopt);
    EXPECT_EQ(event->beforeEndMaxPrevSecs, 0);
    EXPECT_EQ(event->beforeEndNotifHours, 13);
    std::string stages;
    for (const auto& stage : event->stages) stages += Str(stage->stageId, " ", NameOf(stage->cup), ", ");
    EXPECT_EQ(stages, "3 Silver, 4 None, 1 None, ");
    EXPECT_TRUE(dynamic_cast<CustomSpecialEventDescription*>(eventsData.Get(7).get()));
    EXPECT_TRUE(eventsData.Get(7)->isEndless);

    auto world = cupTypesData.Get("world");
    EXPECT_EQ(world->assetBundlePackageName, "first");
    EXPECT_EQ(world->variants.size(), 2u);
    EXPECT_EQ(manager->GetEventFromCupItemId(50006)->id, 6);

    Read(R"({"cupEventsList": []})");  // without the other sections nothing changes
    ParseSpecialEvents();
    EXPECT_EQ(eventsData.size(), 2u);
}

TEST_F(Events, PrizesNoticesAndPasses) {
    EXPECT_TRUE(GetSpecialEventsNotices(6).empty());
    Read(R"({"cupEventsStagePrizes": [{"rewardId": "a", "coins": 5}, {"rewardId": "b"}, {"rewardId": "a", "coins": 7}],
             "cupEventsNotices": [{"eventId": 6, "id": 1, "timeAnchor": "afterstart"},
                                  {"eventId": 6, "id": 2, "timeAnchor": "BeforeEnd", "visibileInPages": "Main,Shop"}],
             "cupEventsNoticesExtra": [{"eventId": 6, "id": 3, "timeAnchor": "AfterStart", "toLevel": 9}, {"eventId": 7}],
             "vipPassList": [{"vipId": "v", "groupId": "g"}, {"vipId": "v", "groupId": "h"}]})");
    auto prizes = GetAllPossibleSpecialEventLoopPrizes("a");
    ASSERT_EQ(prizes.size(), 2u);
    EXPECT_EQ(prizes[1].coins, 7);
    auto notices = GetSpecialEventsNotices(6);
    ASSERT_EQ(notices.size(), 2u);
    EXPECT_EQ(notices[0]->pages, (std::vector<std::string>{"Main", "Shop"}));
    EXPECT_EQ(notices[0]->maxLevel, std::numeric_limits<int>::max());
    EXPECT_EQ(notices[1]->maxLevel, 9);
    EXPECT_EQ(GetVipPassData().Get("v")->group, "g");
}
