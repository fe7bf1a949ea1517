// What the menus remember, over several runs of the game.
#include <gtest/gtest.h>

#include "app/PlayerData.h"
#include "app/types.h"
#include "app/UserInfoUpdateHelper.h"
#include "app/UserPlayerPrefsHandler.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "protocol/user_info_update.h"

using namespace engine;

namespace {

class UserPlayerPrefs : public ::testing::Test {
protected:
    UserPlayerPrefs() {
        player = World::Create("player")->AddComponent<PlayerData>();
        player->userData.id = "7";
        NextRun();
    }
    void NextRun() {
        if (stored) stored->Owner().DestroyNow();
        stored = World::Create("stored")->AddComponent<UserPlayerPrefsHandler>();
    }

    TemporaryData data;
    TestWorld world;
    PlayerData* player;
    Ref<UserPlayerPrefsHandler> stored;
};

}  // namespace

TEST_F(UserPlayerPrefs, NewItemsBelongToAPlayer) {
    for (int id : {12, 40, 12}) stored->AddNewItem(id);
    stored->RemoveNewItem(12);
    NextRun();
    EXPECT_EQ(stored->GetNewItemsList(), (std::vector{40, 12}));
    player->userData.id = "8";
    stored->ReloadNewItemsList();
    EXPECT_EQ(stored->GetNewItemsCount(), 0);
    player->userData.id = "7";
    stored->ReloadNewItemsList();
    EXPECT_TRUE(stored->ItemIsInList(40));
    Settings::Shared().SetInt("7_nic", 2'000'000'000);  // a damaged file
    stored->ReloadNewItemsList();
    EXPECT_EQ(stored->GetNewItemsList(), (std::vector{40, 12}));
    stored->FreeNewItemsList();
    NextRun();
    EXPECT_EQ(stored->GetNewItemsCount(), 0);
}

TEST_F(UserPlayerPrefs, TheGuestsBadgeComesBackAfterSomeRuns) {
    EXPECT_FALSE(stored->GuestFriendBadgeShown());
    for (int level : {1, 5}) {
        player->userData.SetLevel(level);
        stored->SetGuestFriendBadgeShown(true);
        int runs = 0;
        for (; stored->GuestFriendBadgeShown(); ++runs) NextRun();
        EXPECT_EQ(runs, level < 5 ? 2 : 5);
    }
}

TEST_F(UserPlayerPrefs, KitsLeaguesAndPopups) {
    Settings::Shared().SetText("noki", "12,,kit,۴۰");
    NextRun();
    stored->SetNewOfficialKitsIdsShown({-3, 40, 5, 5});
    EXPECT_EQ(Settings::Shared().GetText("noki"), "12,40,5");

    stored->SetLastTierId(GameplayTypes::Penaltykick, 3);
    stored->SetLastTierId(GameplayTypes::TargetRace, 4);
    EXPECT_EQ(stored->GetLastTierId(GameplayTypes::Penaltykick), 3);
    EXPECT_EQ(stored->GetLastTierId(GameplayTypes::Practice), 4);

    EXPECT_TRUE(stored->GetSpecialEventAutoOpenPopup());
    stored->SetSpecialEventAutoOpenPopup();
    EXPECT_FALSE(stored->GetSpecialEventAutoOpenPopup());
    EXPECT_TRUE(stored->GetWorldChampionshipAutoOpenPopup());
    stored->SetWorldChampionshipSawFireworks(7);
    EXPECT_TRUE(stored->GetWorldChampionshipSawFireworks(7));
    EXPECT_FALSE(stored->GetWorldChampionshipSawFireworks(8));
}

TEST(UserInfoUpdates, ReachEachListenerOnce) {
    struct Listener : UserInfoUpdateListener {
        int heard = 0;
        void OnUserInfoUpdateReceived(const vazizo::user_info_update&) override { ++heard; }
    } listener;
    {
        Listener gone;
        for (UserInfoUpdateListener* added : {&listener, &gone, &listener}) UserInfoUpdateHelper::AddListener(added);
    }
    UserInfoUpdateHelper::OnUserInfoUpdateReceived({});
    UserInfoUpdateHelper::RemoveListener(&listener);
    UserInfoUpdateHelper::OnUserInfoUpdateReceived({});
    EXPECT_EQ(listener.heard, 1);
}
