// The game as a whole: start-up, the connection's screens, and what the hub does.
#include "app/HeldMoney.h"
#include "app/LocalizationManager.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/settings/GameSettings.h"
#include "app/sound/GameAudioManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Text.h"
#include "localbackend/OfflineBackendService.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "physics/targets/BrokenTarget.h"
#include "protocol/disconnect.h"
#include "screens/menu/connection/UILoadingPopup.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "stage/weather/WeatherManager.h"
#include "tests/support/GameTest.h"
#include "ui/UIPopup.h"

using namespace engine;

namespace {

class Hub : public GameTest {};

class WithoutInternet : public GameTest {
protected:
    void SetUp() override {
        DeviceProfile::Current().reachability = Reachability::None;
        Boot("LoginPage");
        ASSERT_TRUE(RunUntil([] { return Screen("NetworkError/Window").IsActive(); }));
    }
    void TearDown() override {
        DeviceProfile::Current().reachability = Reachability::LocalNetwork;
        GameTest::TearDown();
    }
};

}  // namespace

TEST_F(Hub, StartsWithoutATapAndKnowsThePlayerNextTime) {
    EXPECT_FALSE(World::Find("Preloader"));
    EXPECT_FALSE(Root().IsPanelActive());
    EXPECT_TRUE(Game().FirstSession && Game().IsOffgame());
    EXPECT_TRUE(GameFeatureFlags::FriendsNavButtonDisabled());
    EXPECT_FALSE(GameSettings::ForceWorldCupStadium());
    const std::string id = Player().userData.id;
    Game().SavePromoStartDate("pack");

    Restart();
    EXPECT_FALSE(Game().FirstSession);
    EXPECT_EQ(Player().userData.id, id);
    DateTime date;
    EXPECT_TRUE(Game().GetPromoStartDate("pack", date));
    EXPECT_LT((DateTime::Now() - date).TotalSeconds(), 10);
    EXPECT_FALSE(Game().GetPromoStartDate("other", date));
}

TEST_F(Hub, ATargetsPiecesAreDrawnWhereNobodySeesThemBeforeTheFirstHit) {
    struct : Camera::Observer {
        void BeforeRender(Camera& camera) override {
            hasSeenPieces |= camera.subject && camera.subject->IsActive() && camera.subject->Get<BrokenTarget>();
        }
        bool hasSeenPieces = false;
    } eye;
    Camera::AddObserver(&eye);
    withTutorial = true;
    Restart("TutorialInGamePage");
    world.Run(1);
    Camera::RemoveObserver(&eye);
    EXPECT_TRUE(eye.hasSeenPieces);
}

TEST_F(Hub, QuittingPracticeLeavesNothingRunningBehindTheMenus) {
    StartPractice();
    EXPECT_FALSE(Game().IsOffgame());
    Game().OnAbortMatch("quit");
    world.Run(1);
    EXPECT_EQ(UIManager::Get()->ActivePageName(), "MainPage");
    EXPECT_TRUE(Game().IsOffgame());
    EXPECT_FALSE(GameplayManager::Get()->IsGameStarted());
    EXPECT_EQ(GameAudioManager::Instance()->GetLastMusic(), "interface");
    StartPractice();
    EXPECT_TRUE(GameplayManager::Get()->IsGameStarted());
}

TEST_F(Hub, QuittingAMatchCostsItsFeeOnce) {
    const uint64_t coins = Player().userData.softCurrency;
    const int fee = ConfigurationManager::Instance()->tiersData.Get(1)->entryFee;
    StartMatch();
    Game().OnAbortMatch("quit");
    world.Run(1);
    EXPECT_EQ(UIManager::Get()->ActivePageName(), "MainPage");
    EXPECT_EQ(Player().userData.softCurrency, coins - fee);
    Restart();
    EXPECT_EQ(Player().userData.softCurrency, coins - fee);
}

TEST_F(Hub, TheWindStaysWhenTheMatchIsOver) {
    StartMatch();
    WeatherManager::Instance()->ChangeWeather("Rain");
    const SceneObject& rain = *World::Find("Weather/Rain");
    const float drift = rain.Forward().x;
    Game().StartReward({});
    EXPECT_GT(rain.Forward().x * drift, 0);
}

TEST_F(Hub, BuysABagOrLeadsToTheShop) {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    Player().userData.hardCurrency = OfflineBackendService::Instance()->GrantDevCheat("cash", 500, "");
    const CostData price = configuration.GetProductCost(configuration.GetProductInfo(3000)->id);
    const bool isCoins = price.currencyType() == CurrencyType::SoftCurrency;
    uint64_t& purse = isCoins ? Player().userData.softCurrency : Player().userData.hardCurrency;
    const uint64_t before = std::exchange(purse, 0);
    Game().BuyBag(BagCategory::common);
    EXPECT_TRUE(UIManager::Get()->IsPopupInStack("ShopScrollerPage"));
    purse = 0;  // the shop's bar has taken the backend's balance
    Game().BuyBag(BagCategory::common);
    UIManager::Get()->PopPopup();
    EXPECT_FALSE(UIManager::Get()->FrontPopup()) << "one shop at most";

    purse = before;
    Game().BuyBag(BagCategory::common);
    EXPECT_TRUE(Root().WaitingPanel.IsActive());
    ASSERT_TRUE(RunUntil([] { return !Root().WaitingPanel.IsActive(); }));
    EXPECT_EQ(purse, before - price.cost);
    EXPECT_EQ(Player().GetBagsInfo(3000)->quantity, 1);
}

TEST_F(Hub, APackOfCoinsIsPaidWithCash) {
    const auto pack = ConfigurationManager::Instance()->GetProductInfo("coins_pack_0");
    const uint64_t cash = Player().userData.hardCurrency =
        OfflineBackendService::Instance()->GrantDevCheat("cash", 500, "");
    const uint64_t coins = Player().userData.softCurrency;
    Game().BuyProductByPurchaseId(pack->id);
    world.Run(1);
    EXPECT_EQ(Player().userData.softCurrency, coins + pack->amount);
    EXPECT_EQ(Player().userData.hardCurrency, cash - pack->price);
    EXPECT_TRUE(Root().acquisitionFeedbackGo.IsActive() || log.Has("AcquisitionFeedbackPopup"));
}

TEST_F(Hub, OnThePitchTheLastCashIsSpentToo) {
    StartPractice();
    ASSERT_EQ(Player().userData.hardCurrency, ConfigurationManager::Instance()->GetProductInfo("coins_pack_0")->price);
    Game().BuyProductByPurchaseId("coins_pack_0");
    world.Run(1);
    EXPECT_EQ(Player().userData.hardCurrency, 0u);
}

TEST_F(Hub, PrizesWaitForAFreeScreenAndHoldBackUpdates) {
    vazizo::user_info_update update;
    update.type = PlayerData::UpdateType::xp;
    update.final_amount = 7;
    Root().ShowWaitingPanel("");
    *GameManager::UpgradeGamePrize = std::make_shared<HeldMoney>(true, 5);
    GameManager::DelayUserInfoUpdate(update);
    Game().CheckUpgradeGamePrize();
    GameManager::CheckUserInfoUpdateDataDelayed();
    EXPECT_TRUE(*GameManager::UpgradeGamePrize);
    EXPECT_EQ(Player().userData.xp, 0);

    Root().RemoveWaitingPanel();
    ASSERT_TRUE(RunUntil([] { return !*GameManager::UpgradeGamePrize; })) << "the main page asks by itself";
    GameManager::CheckUserInfoUpdateDataDelayed();
    EXPECT_EQ(Player().userData.xp, 7);
}

TEST_F(Hub, AnOfferThatIsCutOffGivesTheInputBack) {
    ASSERT_TRUE(RunUntil([] { return UIRoot::InputsEnabled() && !UIFader::IsActive(); }));
    *PlayerData::MORE_UNLOCK_LEVEL = 1;
    *GameManager::CanShowFreeSpinAvailable = true;
    Game().CheckFreeSpin();
    ASSERT_FALSE(UIRoot::InputsEnabled());
    Game().OnConnectionLost(true, false);
    EXPECT_TRUE(UIRoot::InputsEnabled());
}

TEST_F(Hub, WritesSpansOfTime) {
    LocalizationManager::Instance()->ChangeLanguage("en");
    constexpr int kHour = 3600, kDay = 24 * kHour;
    const std::pair<int, const char*> cases[] = {
        {8 * kDay + 3 * kHour + 309, "1w 1d 3h "}, {kDay, "1d 0h "}, {kHour + 5, "1h 00m 05s "}, {7, "07s "}};
    for (const auto& [span, text] : cases) EXPECT_EQ(GameManager::GetTimeString(span), text);
}

TEST_F(Hub, TheWaitTellsOfADisconnectAndGoes) {
    Root().ShowWaitConnectionPanel(false);
    UIWaitConnectionPanel& panel = *Root().waitConnectionPanelGo.Get();
    panel.OnClientDisconnectReceived(vazizo::disconnect::reason_enum::banned);
    EXPECT_TRUE(panel.tfWaitConnectionTitle->GetText().ends_with("\nbanned"));
    world.Run(2.1);
    EXPECT_FALSE(Root().waitConnectionPanelGo.IsActive());
}

TEST_F(Hub, ANoticeOfMaintenanceNeverLeavesTheErrorWithoutAButton) {
    ConfigurationManager::Instance()->serverDownInfo = std::make_shared<ServerDownInfo>();
    auto buttons = [](int error) {
        Root().ShowNetworkError(error);
        std::string shown;
        for (const SceneObject* button : Screen("NetworkError/Window/content/Buttons").Children())
            if (button->IsActive()) shown += button->Name();
        return shown;
    };
    EXPECT_EQ(buttons(UINetworkError::NETWORK_NOT_REACHABLE), "Continue");
    EXPECT_EQ(buttons(UINetworkError::SERVER_PROBLEMS), "Offline");
    EXPECT_EQ(buttons(UINetworkError::MANUAL_DISCONNECT), "OfflineRetry");
}

TEST_F(WithoutInternet, RetryLogsInOnceItIsBack) {
    DeviceProfile::Current().reachability = Reachability::LocalNetwork;
    Screen("NetworkError").Call("Signal_OnRetryRelease");
    EXPECT_TRUE(WaitForPage("MainPage"));
    EXPECT_TRUE(ServerConnection::Instance()->IsConnected());
}

TEST_F(WithoutInternet, ThePlayerCanPractise) {
    Screen("NetworkError").Call("Signal_OnPracticeOfflineRelease");
    ASSERT_TRUE(WaitForPage("MainPage"));
    EXPECT_TRUE(Player().loginData.offlineMode);
    StartPractice();
}
