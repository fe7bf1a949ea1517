#include <set>

#include "app/HeldMoney.h"
#include "engine/base/Text.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PendingChallengesManager.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIFriendChallengeNotice.h"
#include "social/friends/UIFriendsList.h"
#include "social/network/UIFacebookInviteRewardPanel.h"
#include "social/network/ZireriZadoruzi.h"
#include "tests/support/GameTest.h"

namespace {

using engine::DateTime;
using engine::TimeSpan;

class Friends : public GameTest {
protected:
    static PlayWithFriendsManager& Manager() { return *PlayWithFriendsManager::Get(); }
    static vazizo::friend_info Friend(const std::string& id, const std::string& facebookId = "") {
        vazizo::friend_info info;
        info.user_id = info.display_name = id;
        info.facebook_id = facebookId;
        info.challengeable = true;
        return info;
    }
};

TEST(FriendsList, CallsToInviteFollowTheIntervalsButNeverTheLastOrASearch) {
    std::vector<FacebookUser> people;
    for (int i = 0; i < 13; ++i) people.push_back({"", engine::Str("Émile ", i), "", {}});
    auto kinds = [&](const std::string& search, const std::vector<int>& intervals) {
        std::string text;
        for (const UIFriendData& entry : UIFriendsList::Entries({}, people, search, intervals))
            text += entry.isFbSpamInvite ? '!' : 'o';
        return text;
    };
    EXPECT_EQ(kinds("", {3, 5}), "ooo!ooooo!ooooo");
    EXPECT_EQ(kinds("", {}), "ooooooooooooo");
    EXPECT_EQ(kinds("éMILE 1", {1}), "oooo");
}

TEST(FriendsList, NamesFollowTheirAlphabet) {
    std::vector<FacebookUser> people;
    for (const char* name :
         {"یاسر", "Zoe", "پرویز", "Émile", "adam", "Emil", "هادی", "علی‌رضا", "وحید", "علیار", "علي"})
        people.push_back({"", name, "", {}});
    social::SortByName(people);
    std::string names;
    for (const FacebookUser& user : people) names += user.name + " ";
    EXPECT_EQ(names, "adam Emil Émile Zoe پرویز علي علیار علی‌رضا وحید هادی یاسر ");
}

TEST_F(Friends, WithoutANetworkALoginFailsAndLeavesNoPanel) {
    UIRoot::SetInputsEnabled(false);
    menus::LoginForPrize();
    world.Run(1.5);
    EXPECT_FALSE(UIRoot::Instance()->waitConnectionPanelGo.IsActive());
    EXPECT_TRUE(UIRoot::InputsEnabled());
    EXPECT_FALSE(ZireriZadoruzi::Instance()->IsLoggedIn());

    int failures = 0;
    Manager().SendInviteRequest("somebody", [&](bool success, const auto&) { failures += !success; });
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(ServerConnection::Instance()->isInterstitialActive);
}

TEST_F(Friends, AreKnownByUserIdOrElseByTheNetworks) {
    Manager().FriendsResponseReceived({Friend("a", "fa"), Friend("", "fb"), Friend("", "")});
    EXPECT_TRUE(Manager().IsFriend("a") && Manager().IsFriend("fb"));
    EXPECT_FALSE(Manager().IsFriend("fa") || Manager().IsFriend(""));
    EXPECT_EQ(Manager().GetUserIdFromFbId("fa"), "a");
    EXPECT_EQ(Manager().GetFbIdFromUserId("a"), "fa");
}

TEST_F(Friends, ACooldownOutlastsARestartButNotAChangeOfPlayer) {
    Manager().SetFriendCooldown("a", DateTime::Now() + TimeSpan::FromSeconds(600));
    Manager().SetFriendCooldown("b", DateTime::Now() - TimeSpan::FromSeconds(600));
    engine::Settings::Shared().Save();
    Restart();
    EXPECT_FALSE(Manager().CanInteractWithFriend("a"));
    EXPECT_TRUE(Manager().CanInteractWithFriend("b"));

    PlayerData::Instance()->userData.id = "another";
    Manager().ResetPlayWithFriendsData();
    EXPECT_TRUE(Manager().CanInteractWithFriend("a"));
}

TEST_F(Friends, AChallengeWaitsOnHisRowForAMinuteAndAnAnswerDoesNot) {
    Manager().FriendsResponseReceived({Friend("a"), Friend("b")});
    PendingChallengesManager& pending = *PendingChallengesManager::Get();
    Manager().SendMatchWithFriendsRequest("b", 5);
    for (const char* id : {"a", "b"}) Manager().PlayWithFriendReceived(social::MatchRequest(id, id, 5));
    EXPECT_FALSE(pending.HasPendingChallenge("b"));
    world.Run(59);
    EXPECT_TRUE(pending.HasPendingChallenge("a"));
    world.Run(2);
    EXPECT_FALSE(pending.AcceptPendingChallenge("a"));
}

TEST_F(Friends, AChallengeAcceptedOnHisRowGetsNoNoticeAfterwards) {
    Manager().FriendsResponseReceived({Friend("a")});
    Manager().PlayWithFriendReceived(social::MatchRequest("a", "a", 5));
    ASSERT_TRUE(PendingChallengesManager::Get()->AcceptPendingChallenge("a"));
    Screen("MatchMakingPage").Call("Signal_OnBackRelease");
    ASSERT_TRUE(WaitForPage("MainPage"));
    EXPECT_FALSE(RunUntil([] { return UIFriendChallengeNotice::Shown() != nullptr; }, 3));
}

TEST_F(Friends, ARandomInvitationGoesToFiftyAtMostAndSparesThoseWhoRest) {
    for (int i = 0; i < 52; ++i) {
        const std::string id = engine::Str("guest", i);
        ZireriZadoruzi::Instance()->InvitableFriendsById[id] = {id, id, "", {}};
    }
    Manager().FriendsResponseReceived({});
    Manager().SetFriendCooldown("guest7", DateTime::Now() + TimeSpan::FromSeconds(600));
    Manager().SendRandomInviteRequest({});
    const std::set invited(Manager().GetFbIdsSpamInviteSent().begin(), Manager().GetFbIdsSpamInviteSent().end());
    EXPECT_EQ(invited.size(), 50u);
    EXPECT_FALSE(invited.contains("guest7"));
}

TEST_F(Friends, ThePagesOwnWayBackLeadsToTheMainPage) {
    GameManager::GoToPage("PlayWithFriendsPage");
    world.Run(1);
    Screen("PlayWithFriendsPage").Call("Signal_OnBackRelease");
    EXPECT_TRUE(WaitForPage("MainPage", 2));
}

TEST_F(Friends, TheInviteRewardIsPaidOnceAlsoWhenThePanelIsTakenAway) {
    vazizo::referral_reward_info reward;
    reward.referred_display_name = "$2";
    reward.coins = 700;
    EXPECT_NE(UIFacebookInviteRewardPanel::Description({reward, reward}).find("$2"), std::string::npos);
    const auto before = PlayerData::Instance()->userData.softCurrency;
    *GameManager::FacebookInvitePrizes = {std::make_shared<HeldMoney>(false, 1400)};
    UIRoot::Instance()->ShowFacebookInviteRewardPanel({reward, reward});
    for (int time = 0; time < 2; ++time) Screen("FacebookInviteRewardPanel").Call("OnForcedRemove");
    EXPECT_EQ(PlayerData::Instance()->userData.softCurrency, before + 1400);
}

}  // namespace
