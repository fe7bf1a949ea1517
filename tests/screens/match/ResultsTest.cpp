// The results page pays, shows what was won, and leads to the next page; the pause menu; the chat.
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "customization/figure/FigurePiece.h"
#include "customization/figure/Grief.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/draw/Camera.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"
#include "match/ChatManager.h"
#include "match/MiniGameData.h"
#include "net/ServerConnection.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/match/results/UIRewardBag.h"
#include "screens/match/results/UIRewardElements.h"
#include "screens/match/UIMatchCard.h"
#include "social/chat/BotChatAI.h"
#include "social/chat/UIChat.h"
#include "social/chat/UIChatBaloon.h"
#include "social/chat/UIChatMenu.h"
#include "tests/screens/match/PlayedMatchTest.h"
#include "ui/shell/FooterManager.h"
#include "ui/UIPopup.h"

namespace {

class ResultsTest : public PlayedMatchTest {
protected:
    static std::string Popup() {
        const UIPopup* front = UIManager::Get()->FrontPopup();
        return front ? front->Owner().Name() : "";
    }
    void Press(const char* handler) {
        UIManager::Get()->FrontPopup()->Owner().Send(handler, {}, true);
        world.Run(0.5);
    }
    bool WaitForButtons() {
        return RunUntil([] { return Results().btBackStandard->IsActive(); });
    }
};

static bool LooksSad(const engine::SceneObject& figure) {
    const auto& head = *figure.GetBelow<Grief>(true)->Get<FigurePiece>();
    return head.properties.Find("_Print")->texture != head.Print();
}

TEST_F(ResultsTest, TheLastSceneIsSeenFromNearbyAndWhoeverLosesIsSad) {
    StartRace();
    UIRoot::Instance()->IngamePage->SetPlayerHits(99);
    ASSERT_TRUE(RunUntil([] { return GameManager::Instance()->IsInCutScene; }, 80));
    world.Run(2);
    LevelManager& level = *LevelManager::Instance();
    EXPECT_LT(Distance(level.Camera()->Owner().Position(), level.PlayerStriker->Position()), 10);
    EXPECT_TRUE(LooksSad(*level.OpponentStriker) && !LooksSad(*level.PlayerStriker));
}

TEST_F(ResultsTest, AWinIsPaidOnceEvenAfterAVisitToTheBags) {
    PlayRace(true);
    EXPECT_EQ(ShownCoins(), "950");
    EXPECT_TRUE(engine::World::FindFirst<UIRewardElements>()->tfPointsMulti->GetText().ends_with(" - 99"));
    ASSERT_TRUE(WaitForButtons());
    EXPECT_EQ(ShownCoins(), "1,070");

    UIManager::Get()->GoToPage("");
    *UIRewardPage::justReturned = true;
    UIManager::Get()->GoToPage("RewardPage");
    world.Run(3);
    EXPECT_EQ(Coins(), 1070u);
    EXPECT_EQ(ShownCoins(), "1,070");
    Results().Signal_OnBackReleaseNew();
    EXPECT_TRUE(WaitForPage("MainPage"));
}

TEST_F(ResultsTest, ALossCostsTheFeeAndTheBotRefusesARematch) {
    PlayRace(false);
    ASSERT_TRUE(WaitForButtons());
    EXPECT_EQ(ShownCoins(), "950");
    PlayerData::Instance()->userData.softCurrency = 10;  // he isn't sent to the shop for nothing
    Results().Signal_OnRematchRelease();
    world.Run(0.45);
    EXPECT_TRUE(Results().balloonPlayerRematch->IsActive() && !Results().balloonOpponentRefused->IsActive());
    world.Run(1);
    EXPECT_TRUE(Results().balloonOpponentRefused->IsActive() && !Results().rematchGo->IsActive());
    EXPECT_TRUE(Results().onwardGo->IsActive() && !Results().btBackStandard->IsActive());
    EXPECT_EQ(Coins(), 10u);
    world.Run(3);
    EXPECT_FALSE(Results().balloonPlayerRematch->IsActive() || Results().balloonOpponentRefused->IsActive());
}

TEST_F(ResultsTest, TheNewLevelComesBeforeTheBagAndTheButtons) {
    PlayRace(true);
    UIManager::Get()->GoToPage("MainPage");
    PlayRace(true);
    const uint64_t cash = PlayerData::Instance()->userData.hardCurrency;
    world.Run(3);
    Results().Signal_OnBackReleaseNew();  // does nothing until the new level has been shown
    ASSERT_TRUE(RunUntil([] { return Popup() == "LevelUpPopup"; }));
    world.Run(5);
    EXPECT_EQ(Results().playerCard->tfLevel->GetText(), "1");
    EXPECT_FALSE(Results().btBackStandard->IsActive());

    Press("OnBackButtonAction");  // collects
    EXPECT_TRUE(RunUntil([] { return engine::World::Find("RewardPage/Bag/Won"); }));
    ASSERT_TRUE(WaitForButtons());
    EXPECT_EQ(Results().playerCard->tfLevel->GetText(), "2");
    EXPECT_EQ(PlayerData::Instance()->userData.hardCurrency,
              cash + ConfigurationManager::Instance()->GetLevelUpGoldPrize(1));
}

TEST_F(ResultsTest, ABagThatFliesHomeLeavesNoLargeHouseInTheShopsFooter) {
    StartRace();
    UIManager::Get()->GoToPage("RewardPage");
    const engine::SceneObject& house = FooterManager::Instance()->Footer->HomeIcon->Owner();
    Results().timedBag->ShowBagAnim(BagCategory::timedCommon, 0, [] {});
    ASSERT_TRUE(RunUntil([&] { return house.LocalScale().x > 1.2f; }));
    Results().Signal_OnShopRelease();
    world.Run(0.5);
    ASSERT_EQ(Popup(), "ShopScrollerPage");
    EXPECT_EQ(house.LocalScale().x, 1);
}

TEST_F(ResultsTest, ANewLevelWaitsUntilTheLivesAreClosed) {
    StartRace();
    PlayerData::Instance()->userData.xp = ConfigurationManager::Instance()->GetXPToNextLevel() - 1;
    UIManager::Get()->GoToPage("RewardPage");
    Root().ShowCareerRefillPanel(true);
    world.Run(8);
    EXPECT_EQ(Popup(), "");
    Root().RemoveCareerRefillPanel();
    world.Run(0.5);
    EXPECT_EQ(Popup(), "");  // "Level up!" comes first
    EXPECT_TRUE(Results().flyerLevelUp->IsActive());
    EXPECT_TRUE(RunUntil([] { return Popup() == "LevelUpPopup"; }));
}

TEST_F(ResultsTest, ABagIsRevealedWhenTheOpponentsProfileIsClosed) {
    StartRace();
    UIManager::Get()->GoToPage("RewardPage");
    Results().timedBag->ShowBagAnim(BagCategory::timedCommon, 0.75f, [] {});
    world.Run(0.5);
    Results().Signal_OnOpponentProfileRelease();
    world.Run(5);
    EXPECT_FALSE(engine::World::Find("RewardPage/Bag/Won"));
    Root().RemoveUserInfoPanel(false);
    EXPECT_TRUE(RunUntil([] { return engine::World::Find("RewardPage/Bag/Won"); }));
}

TEST_F(ResultsTest, AShopOverTheNewsOfABagLeavesAWayOn) {
    StartRace();
    TimedBagManager::Get()->WhouldWonTimedBag = true;
    UIManager::Get()->GoToPage("RewardPage");
    ASSERT_TRUE(RunUntil([] { return engine::World::Find("RewardPage/Bag/None"); }));
    Results().OnSoftCurrencyPlusRelease();
    world.Run(1);
    ASSERT_EQ(Popup(), "ShopScrollerPage");
    UIManager::Get()->PopPopup();
    EXPECT_TRUE(WaitForButtons());
}

TEST_F(ResultsTest, AShopBeforeThePrizeHasFlownShowsWhatIsSpentThere) {
    PlayRace(true);
    UIManager::Get()->PushPopup("ShopScrollerPage");
    Game().BuyProductByPurchaseId("cash_pack_0");
    world.Run(3);
    EXPECT_EQ(ShownCoins(), "470");
    Root().RemoveAllPanels();
    UIManager::Get()->PopPopup();
    ASSERT_TRUE(WaitForButtons());
    EXPECT_EQ(ShownCoins(), "470");
}

TEST_F(ResultsTest, LivesBoughtBeforeThePrizeHasFlownAreSeenToBePaid) {
    PlayRace(true);
    Game().BuyProductByPurchaseId(CareerManager::RefillProductId, -1, 0);
    ASSERT_TRUE(WaitForButtons());
    world.Run(1);
    EXPECT_EQ(CurrencyBarManager::Get()->CurrencyBar()->tfHardCurrency->GetText(), "5");
}

TEST_F(ResultsTest, TheHighestLevelHasNoNextOne) {
    StartRace();
    PlayerData::Instance()->userData.SetLevel(50);
    UIManager::Get()->GoToPage("RewardPage");
    EXPECT_EQ(Results().expBar->FindBelow("Fill")->LocalScale().x, 1);
    EXPECT_TRUE(WaitForButtons());
}

TEST_F(ResultsTest, QuittingAsksFirstAndCostsOneFee) {
    StartRace();
    UIIngamePage& match = *UIRoot::Instance()->IngamePage;
    match.Signal_BtPauseRelease();
    const std::string clock = match.tfMatchClock->GetText();
    world.Run(2);
    EXPECT_NE(match.tfMatchClock->GetText(), clock);
    Press("Signal_BtQuitRelease");
    ASSERT_EQ(Popup(), "QuitConfirmPopup");
    Press("OnBackButtonAction");
    EXPECT_EQ(Popup() + UIManager::Get()->ActivePageName(), "IngamePage");

    match.Signal_BtPauseRelease();
    Press("Signal_BtQuitRelease");
    Press("Signal_BtQuitRelease");
    ASSERT_TRUE(WaitForPage("MainPage"));
    world.Run(2);
    EXPECT_EQ(ShownCoins(), "950");
}

TEST_F(ResultsTest, ALostMiniGameGoesOnForCashAndCanBePlayedAgain) {
    for (const auto& [id, stage] : CareerManager::Instance()->StagesData())
        if (!GameManager::Instance()->CurrentCareerStageData && stage->minigameData &&
            stage->minigameData->useTimeLimit)
            GameManager::Instance()->CurrentCareerStageData = stage;
    UIManager::Get()->GoToPage("");  // the main page would end the career
    *GameManager::isInCareerMode = true;
    const UIScreen& offer = UIRoot::Instance()->continuePlayPanel;
    auto waitForOffer = [&] { return RunUntil([&] { return offer.IsActive(); }, 60); };

    Results().Signal_OnPlayAgainRelease();
    ASSERT_TRUE(waitForOffer());
    offer.Object()->Send("Signal_OnContinueRelease");
    ASSERT_TRUE(RunUntil([&] { return !offer.IsActive(); }));
    EXPECT_EQ(PlayerData::Instance()->userData.hardCurrency, 15u);
    ASSERT_TRUE(waitForOffer());
    offer.Object()->Send("OnBackButtonAction");
    ASSERT_TRUE(WaitForPage("RewardPage"));
    ASSERT_TRUE(RunUntil([] { return Results().playAgainGo->IsActive(); }));

    Results().Signal_OnPlayAgainRelease();
    ASSERT_TRUE(WaitForPage("IngamePage"));
    EXPECT_TRUE(waitForOffer());
}

TEST_F(ResultsTest, TheBotAnswersThreeTimesAndMocksNoLoser) {
    *BotChatAI::botChatProb = 100;
    *BotChatAI::wonPhrasesSR = *BotChatAI::wonEmoticons = {ChatManager::chat_sr_5};
    PlayRace(false);
    UIChatMenu& chat = *Results().chatMenu;
    int answers = 0;
    for (int i = 0; i < 5; ++i) {
        chat.OnChatShowClick();
        chat.ChatMenuGo->FindBelow("ChatBalloon_2")->Get<UIChatBaloon>()->OnBalloonClick();
        chat.opponentChatGo->Clear();
        answers += RunUntil([&] { return chat.opponentChatGo->Chats->IsActive(); }, 4);
    }
    EXPECT_EQ(answers, 3);
    EXPECT_EQ(chat.playerChatGo->ChatText->Key(), "chat_fk_3");
    chat.ShowChat(PlayerRole::Player, ChatManager::chat_sr_1);
    world.Run(0.5);
    auto rightEdge = [](const engine::SceneObject& part) {
        return engine::RectTransform::Of(part)->WorldCorners()[2].x;
    };
    EXPECT_LT(rightEdge(*chat.playerChatGo->Chats), rightEdge(*chat.ChatRoot));

    const int mockery = ConfigurationManager::Instance()->NoDerisionChat().at(0);
    EXPECT_EQ(ChatManager::GetFilteredChatId(mockery), ChatManager::invalid);
    ServerConnection::Instance()->CurrentEndGameStatus.SetMatchWon();
    EXPECT_EQ(ChatManager::GetFilteredChatId(mockery), mockery);
}

}  // namespace
