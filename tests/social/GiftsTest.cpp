#include "core/storage/TimeRecords.h"
#include "net/ServerConnection.h"
#include "protocol/gift_action.h"
#include "protocol/gifting_exchange.h"
#include "protocol/gifting_exchange_party.h"
#include "protocol/session_state.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/gifts/GiftSuggestions.h"
#include "social/gifts/OnGiftAction.h"
#include "social/gifts/UIGiftButton.h"
#include "social/gifts/UIGiftPanel.h"
#include "social/gifts/UIPlayWithFriendsInboxSection.h"
#include "social/gifts/VazizoGifts.h"
#include "tests/support/GameTest.h"

namespace {

class Gifts : public GameTest {
protected:
    static VazizoGifts& Manager() { return *VazizoGifts::Instance(); }

    static vazizo::gifting_exchange With(const std::string& id, const std::string& name, uint32_t amount = 0,
                                         uint32_t seconds = 0) {
        return {.other_party = vazizo::gifting_exchange_party{.user_id = id, .display_name = name},
                .ttl_next = seconds,
                .amount = amount};
    }
    static void Push(vazizo::gift_action_type type, const std::string& id, uint32_t amount) {
        OnGiftAction::OnGiftActionRequestReceived(
            {.type = type, .other_party = With(id, id).other_party, .amount = amount});
    }
    // "a", "b" …, with the names "Friend a" …
    static void Befriend(int count) {
        std::vector<vazizo::friend_info> friends;
        for (int i = 0; i < count; i++) {
            const std::string id(1, static_cast<char>('a' + i));
            friends.push_back({.user_id = id, .facebook_id = "fb" + id, .display_name = "Friend " + id});
        }
        PlayWithFriendsManager::Instance()->FriendsResponseReceived(friends);
    }
    static std::string Whose(const std::vector<GiftData>& list) {
        std::string ids;
        for (const GiftData& gift : list) ids += gift.CoreDetails.Id;
        return ids;
    }
    static std::string Inbox() {
        return Whose(Manager().GetAllReceivedGifts()) + "|" + Whose(Manager().GetAllFulfillableGiftRequests());
    }
    void Skip(double seconds) { world.Run(seconds, seconds); }
    void EndFlow() {
        ASSERT_TRUE(RunUntil([] { return !Manager().FlowIsInProgress(); }, 1));
    }

    vazizo::session_state session;
};

TEST_F(Gifts, AGiftSupersedesARequestAndIncompleteOnesWaitForTheFriends) {
    session.last_received_gifts = {With("a", "Ana", 25), With("b", "", 25), With("c", "Cy", 0)};
    session.last_received_gift_requests = {With("a", "Ana"), With("d", "Di"), With("e", "")};
    Manager().OnSessionStateReceived(session, false);
    EXPECT_EQ(Inbox(), "a|d");
    EXPECT_EQ(Manager().GetInboxCount(), 0);

    Befriend(6);
    EXPECT_EQ(Inbox(), "ab|de");
    EXPECT_EQ(Manager().GetInboxCount(), 4);

    Manager().OnPendingApprequestsResponse({{"fbf", "Fay"}}, {{"fbf", "Fay"}, {"stranger", "X"}});
    Push(vazizo::gift_action_type::send_gift, "d", 10);
    Push(vazizo::gift_action_type::send_gift_request, "b", 0);
    Push(vazizo::gift_action_type::consume_gift, "z", 10);
    EXPECT_EQ(Inbox(), "abd|ef");
}

TEST_F(Gifts, CooldownsOutlastARestartButNotAnotherUser) {
    session.last_sent_gifts = {With("a", "", 0, 600)};
    Manager().OnSessionStateReceived(session, false);
    Manager().RequestGifts({"b"});
    EndFlow();
    Restart();
    EXPECT_FALSE(Manager().CanSendGiftToUser("a"));
    EXPECT_TRUE(Manager().CanSendGiftRequestToUser("a"));
    EXPECT_TRUE(Manager().CanSendGiftToUser("b"));
    EXPECT_FALSE(Manager().CanSendGiftRequestToUser("b"));

    Manager().OnSessionStateReceived({}, true);
    EXPECT_TRUE(Manager().CanSendGiftToUser("a"));
    EXPECT_TRUE(Manager().CanSendGiftRequestToUser("b"));
}

TEST_F(Gifts, ARequestComesBackAfterTheCooldownUnlessItWasFulfilled) {
    session.last_received_gift_requests = {With("a", "Ana"), With("b", "Ben")};
    Manager().OnSessionStateReceived(session, false);
    Manager().SendGifts({"a"});
    EndFlow();
    Manager().AcceptGiftRequest("b");
    EndFlow();
    EXPECT_EQ(Inbox(), "|");

    Skip(Manager().CooldownSeconds() + 1);
    Manager().OnPendingApprequestsResponse({}, {});
    EXPECT_EQ(Inbox(), "|a");
}

TEST_F(Gifts, TakingAllLeavesOnlyWhatHasComeMeanwhile) {
    session.last_received_gifts = {With("a", "Ana", 25), With("b", "Ben", 25)};
    Manager().OnSessionStateReceived(session, false);
    Manager().AcceptAll();  // the local backend says that they were taken before
    Push(vazizo::gift_action_type::send_gift, "c", 10);
    EndFlow();
    EXPECT_EQ(Inbox(), "c|");
}

TEST_F(Gifts, CoinsThatArriveDuringAFlowAreNotLost) {
    const uint64_t before = Player().userData.softCurrency;
    Manager().SendGifts({"a"});
    *ServerConnection::UseOfflineBackend = false;  // else the update would get the local backend's balance
    ServerConnection::Instance()->UserInfoUpdated(
        {.type = vazizo::user_info_update::type_enum::coins, .delta_amount = 1, .final_amount = 4321});
    *ServerConnection::UseOfflineBackend = true;
    EXPECT_EQ(Player().userData.softCurrency, before);
    EndFlow();
    EXPECT_EQ(Player().userData.softCurrency, 4321u);
}

TEST_F(Gifts, TheNetworkHearsOfNoMoreThanItsLimit) {
    GenericParameters bag;
    bag.AddParameter(GiftFlow::PARAM_RECIPIENT_FACEBOOK_IDS_LIST, gifts::UserIds(60, "x"));
    GiftFlow::LimitFacebookRecipientsToMaxAllowed(bag);
    EXPECT_EQ(bag.TryGetParamterValue(GiftFlow::PARAM_RECIPIENT_FACEBOOK_IDS_LIST, gifts::UserIds{}).size(), 50u);
}

TEST_F(Gifts, AnExpiredSuggestionIsReplacedAndAFriendInHisCooldownWaitsForItsEnd) {
    session.last_received_gifts = {With("b", "Ben", 25)};
    session.last_sent_gifts = {With("c", "", 0, 600)};
    Manager().OnSessionStateReceived(session, false);
    Befriend(4);
    TimeRecords created("gift_suggestions_creation");
    created.UpdateRecord("a", gifts::Now() - 10081 * 60);
    created.UpdateRecord("d", gifts::Now() - 10000 * 60);
    created.PersistRecords();

    GiftSuggestions suggestions(Manager());
    suggestions.LoadSuggestions();
    EXPECT_EQ(Whose(suggestions.GetAllFulfillableGiftSuggestedRequests()), "d");
    Skip(601);
    suggestions.LoadSuggestions();
    EXPECT_EQ(Whose(suggestions.GetAllFulfillableGiftSuggestedRequests()), "cd");
}

TEST_F(Gifts, TheButtonCountsTheInboxOnlyForAPlayerOfTheNetwork) {
    session.last_received_gifts = {With("a", "Ana", 25)};
    Manager().OnSessionStateReceived(session, false);
    Befriend(1);
    UIGiftButton& button = *engine::World::Clone("social/gifts/GiftButton", &Screen("MainPage"))->Get<UIGiftButton>();
    button.Setup();
    EXPECT_FALSE(button.badgeGo->IsActive());
    Player().loginData.realm = vazizo::create_session::realm_enum::facebook;
    button.Setup();
    EXPECT_TRUE(button.badgeGo->IsActive());
}

TEST_F(Gifts, TheInboxsStreamOfCoinsEndsByItself) {
    *UIPlayWithFriendsPage::requestedSection = UIPlayWithFriendsPage::Sections::inboxSection;
    GameManager::GoToPage("PlayWithFriendsPage");
    world.Run(1);
    UIPlayWithFriendsInboxSection& inbox = *Root().PlayWithFriendsPage->inboxSection;
    inbox.StartCoinsAnim(inbox.Owner().Position());
    world.Run(0.5);
    EXPECT_TRUE(inbox.IsCoinsAnimActive());
    world.Run(0.6);
    EXPECT_FALSE(inbox.IsCoinsAnimActive());
}

TEST_F(Gifts, ThePanelHandsItsProductOverOnceWhenItHasLeft) {
    std::string collected;
    UIGiftPanel& panel = *Screen("GiftPanel").Get<UIGiftPanel>();
    panel.OnShow("Title", "Text", "Take", std::string("77"), [&](const std::string& id) { collected += id; });
    world.Run(1);
    panel.Signal_OnContinueRelease();
    panel.OnBackButtonAction();
    world.Run(0.9);
    EXPECT_EQ(collected, "");
    world.Run(1);
    EXPECT_EQ(collected, "77");
    EXPECT_FALSE(Screen("GiftPanel").IsActive());
}

}  // namespace
