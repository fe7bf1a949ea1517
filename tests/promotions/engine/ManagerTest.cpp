// The game's side of the engine: manager, containers and adapters, over real offers.
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "promotions/game/store/StoreChangesManager.h"
#include "tests/promotions/engine/Configurations.h"
#include "tests/promotions/engine/SmallGame.h"

namespace Brum_PromotionSystem::small {

using namespace configurations;

DESCRIBE(SmallPromotions) {}

namespace {

std::string Shows(const std::string& bundle) {
    return "'popUpCustomData':{'shouldHaveFrame':true,'popUpImage':'" + bundle + "'}";
}

std::string Pack(const std::string& name, const std::string& parameters = "'transactionId':'pack'") {
    return Offer(name, "'popUpActionKillsOffer':true," + Sells(name, parameters));
}

class PromoSystems : public testing::Test {
protected:
    // Starts the game again.
    void Launch() {
        if (game) game->Owner().DestroyNow();
        game = engine::World::Create("Promotions")->AddComponent<SmallPromotions>();
        game->device = &device;
    }
    std::string Start() {
        Launch();
        game->OnConfigDataParsed(false);
        game->OnSessionStateReceived(true);
        return Told();
    }
    std::string Start(std::initializer_list<std::string> offers) {
        device.configurations = {{"S", Offers(offers)}};
        return Start();
    }
    std::string Told() {
        world.Run(0);
        return std::exchange(device.told, "");
    }
    void Deliver(const std::string& bundle, const std::string& system = "S") {
        game->bundlesDownloader->OnBundleDownloaded(system, bundle, engine::World::Create("data"));
    }

    Device device;
    engine::TestWorld world;
    SmallPromotions* game = nullptr;
};

TEST_F(PromoSystems, StartWhenConfigurationAndPlayerAreKnownAndThenHearWhatTheyMissed) {
    device.configurations = {{"S", Offers({Offer("A"), Offer("B", "'startTrigger':" + On("LOGIN", "'count':2"))})},
                             {"T", Offers({Offer("A"), Offer("C")})}};
    Launch();
    game->DeferPromotionEventsToInitializationEnd();
    game->OnSessionStateReceived(true);
    game->TriggerPromotionEvent("LOGIN");
    game->TriggerPromotionEvent("LOGIN");
    game->PreloadPromoBundle("S", "early");
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(game->AreThereNoActivePromos());

    game->OnConfigDataParsed(false);
    EXPECT_EQ(Told(), "begin, +A, +A, +C, ready, +B");
    EXPECT_EQ(game->GetAllActivePromoIds(), (TextList{"A", "B", "C"}));
    game->OnConfigDataParsed(false);
    EXPECT_EQ(Told(), "");
}

TEST_F(PromoSystems, ANewConfigurationRestartsKnownSystemsAndAddsNewOnes) {
    Start({Offer("A"), Offer("B")});
    device.configurations = {{"S", Offers({Offer("B"), Offer("C")})}, {"T", Offers({Offer("D")})}};
    game->OnConfigDataParsed(true);
    EXPECT_EQ(Told(), "-A, +C, restarted, +D, ready");
}

TEST_F(PromoSystems, AnotherPlayerStartsAfresh) {
    Start({Pack("A"), Pack("B", "'transactionId':'other'")});
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("pack", true);
    game->OnPromoPopupAction("B");
    Told();
    game->OnSessionStateReceived(false);
    game->OnPurchaseFinished("other", true);
    EXPECT_EQ(Told(), "reset, +A, +B, restarted");

    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("pack", true);
    Launch();  // also if the session comes before the configuration
    game->OnSessionStateReceived(false);
    game->OnConfigDataParsed(false);
    EXPECT_EQ(game->GetAllActivePromoIds(), (TextList{"A", "B"}));
}

TEST_F(PromoSystems, ACountdownRestsInAMatchAndGoesOnAfterARestart) {
    Start({Offer("A", "'badgePriority':2.7,'badgeConfiguration':{'displayRemainingTimeOnBadge':true},'killTrigger':" +
                          After("'seconds':90") + ",'badgeEndTrigger':" + After("'seconds':90") +
                          ",'beforeEndNotification':{'deltaTime':27500,'beforeEndNotificationText':'hurry'}"),
           Offer("B", "'endDate':'@2100-01-01','beforeEndNotification':{'deltaTime':0}")});
    EXPECT_FLOAT_EQ(game->GetBadgeRemainingTimeForPromo("A"), 90);
    EXPECT_EQ(game->GetBadgeRemainingTimeForPromo("S", "B"), -1);
    auto notices = game->GetNotifications(PromoNotification::NotificationType::CloseToEnd);
    ASSERT_EQ(notices.size(), 1u);
    EXPECT_EQ(std::pair(notices[0].TextTag(), notices[0].SecondsDelay()), std::pair(std::string("hurry"), 62));

    world.Run(30, 1);
    Start();
    EXPECT_FLOAT_EQ(game->GetBadgeRemainingTimeForPromo("A"), 60);
    game->LockUpdates();
    world.Run(70, 1);
    EXPECT_EQ(Told(), "");
    game->UnlockUpdates();
    EXPECT_EQ(Told(), "-A");
}

TEST_F(PromoSystems, AnOfferWaitsForItsBundleAndHidesNobodyMeanwhile) {
    EXPECT_EQ(Start({Offer("Lost", Shows("Never") + "," + Replaces("bag", "cheap")), Offer("NoPanel", Shows("")),
                     Offer("A", Shows("Art") + ",'killTrigger':" + On("END_A")),
                     Offer("B", Shows("art") + ",'killTrigger':" + On("END_B") + "," + Replaces("ball", "cheap"))}),
              "begin, fetch never, +NoPanel, fetch art, ready");
    Deliver("art", "T");
    EXPECT_EQ(game->GetNextShowablePromoPopup(), "");
    Deliver("art");
    Deliver("art");
    EXPECT_EQ(Told(), "+A, +B");
    EXPECT_EQ(game->GetActiveStoreReplacementsByPromoId(),
              (engine::OrderedMap<std::string, TextMap>{{"B", {{"ball", "cheap"}}}}));

    EXPECT_EQ(game->GetNextShowablePromoPopup(), "A");
    game->OnPromoPopupDismissed("A");
    EXPECT_EQ(game->GetNextShowablePromoPopup(), "B");
    game->ShowPromoPanel("A");
    EXPECT_EQ(game->GetNextShowablePromoPopup(), "A");

    game->TriggerPromotionEvent("END_A");
    EXPECT_EQ(Told(), "show A, -A");
    game->TriggerPromotionEvent("END_B");
    EXPECT_EQ(Told(), "-B, drop art");
}

TEST_F(PromoSystems, ABundleThatIsGivenUpOnItsWayIsDroppedWhenItComes) {
    Start({});
    PromoBundlesDownloader& downloader = *game->bundlesDownloader;
    for (const char* bundle : {"unwanted", "wanted"}) {
        downloader.RequestBundle("S", bundle);
        downloader.RequestBundleUnload("S", bundle);
    }
    game->PreloadPromoBundle("S", "wanted");
    EXPECT_EQ(downloader.GetDownloadsInProgress("S"), (TextList{"unwanted", "wanted"}));
    Deliver("unwanted");
    Deliver("wanted");
    EXPECT_EQ(Told(), "fetch unwanted, fetch wanted, drop unwanted");
    EXPECT_TRUE(downloader.IsBundleAvailable("S", "wanted"));
    EXPECT_FALSE(downloader.IsBundleAvailable("S", "unwanted") || downloader.IsBundleAvailable("T", "wanted"));
}

TEST_F(PromoSystems, APurchaseEndsItsOfferOnceItIsPaidAlsoInALaterRun) {
    device.configurations = {{"S", Offers({Pack("A", "'productId':42.9")})}, {"T", Offers({Offer("B")})}};
    Start();
    EXPECT_EQ(game->GetTransactionProductIdForPromo("A"), "42");
    device.result = ActionResult::Failure;
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("42", true);  // made elsewhere
    EXPECT_EQ(Told(), "transaction 42");

    device.result = ActionResult::Delayed;
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("42", false);
    game->OnPromoPopupAction("A", 3);
    game->OnPromoPopupAction("A");
    EXPECT_EQ(Told(), "transaction 42, refused A, transaction 42");

    Start();
    game->RequestPromoSystemRestart();
    game->OnPurchaseFinished("42", true);
    EXPECT_EQ(Told(), "restarted, bought A, -A");
    EXPECT_TRUE(device.actions.empty());
    EXPECT_EQ(Start(), "begin, +B, ready");
}

TEST_F(PromoSystems, APressWhoseResultNeverCameIsNotCountedWithTheNext) {
    Start({Offer("A", Sells("A", "'transactionId':'pack'"))});
    game->OnPromoPopupAction("A");
    Start();
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("pack", true);
    EXPECT_EQ(Told(), "transaction pack, bought A");
}

TEST_F(PromoSystems, ABoughtOfferIsNotSoldAgainWhateverBecomesOfItsRecord) {
    Start({Pack("A"), Offer("B")});
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("pack", true);
    Told();
    const std::string saved = device.states["S"], killed = "\"promotionOfferState\":4";
    ASSERT_NE(saved.find(killed), saved.npos);
    for (const std::string& damaged : {engine::Replace(saved, killed, "\"promotionOfferState\":\"?\""),
                                       engine::Replace(saved, killed, "\"x\":4"), saved.substr(0, 60), std::string()}) {
        device.states["S"] = damaged;
        EXPECT_EQ(Start(), "begin, +B, ready") << damaged;
    }

    for (const std::string& other : {Offers({}), Offers({Offer("B")})}) {  // the game's own, empty list; one without it
        device.configurations = {{"S", other}};
        Start();
        game->OnApplicationPause(true);
        EXPECT_EQ(Start({Pack("A"), Offer("B")}), "begin, +B, ready");
    }
}

TEST_F(PromoSystems, AnActionSellsWhatSuitsThePlayerWhenHePresses) {
    Start({Pack("A",
                "'transactionId':{'dataAccess':{'type':'JUSKPromoDataAccessNumberProperty','valueForRange':["
                "{'ranges':[{'superior':1}],'value':'small'},{'ranges':['default'],'value':'big'}]}}")});
    device.level = 2;
    game->OnPromoPopupAction("A");
    device.level = 1;
    EXPECT_EQ(game->GetTransactionProductIdForPromo("S", "A"), "small");
    game->OnPurchaseFinished("big", true);
    EXPECT_EQ(Told(), "transaction big, bought A, -A");
}

TEST_F(PromoSystems, OtherActionsReportTheirRealResult) {
    const std::string outcomes = ",'successTrigger':" + On("WENT") + ",'failureTrigger':" + On("STAYED") + "}";
    Start({Offer("A", "'popUpActions':{'A_action_1':{'actionType':'url','parameters':{'url':'i','urlAndroid':'a'}" +
                          outcomes + ",'A_action':{'actionType':'redirect','parameters':{'target':'shop'}" + outcomes +
                          ",'stray':{'actionType':'dismiss'}}"),
           Offer("Went", "'startTrigger':" + On("WENT")), Offer("Stayed", "'startTrigger':" + On("STAYED"))});
    std::vector<PromoAction::ActionType> types;
    for (const PromoAction& action : game->GetPromoActions("A")) types.push_back(action.Type());
    using enum PromoAction::ActionType;
    EXPECT_EQ(types, (std::vector{Redirect, Url, Unknown}));
    EXPECT_EQ(ActionParametersHelper::GetAndroidUrl(game->GetPopupAction("A", 1)->Parameter()), "a");
    EXPECT_FALSE(game->GetPopupAction("A", 2));

    device.result = ActionResult::Failure;
    game->OnPromoPopupAction("A");
    EXPECT_EQ(Told(), "redirect shop, +Stayed");
    device.result = ActionResult::Success;
    game->OnPromoPopupAction("A", 1);
    EXPECT_EQ(Told(), "url i#a, +Went");
}

TEST_F(PromoSystems, OwnedProductsEndOffersAndTestGroupsStartThem) {
    const std::string products = "'popUpCustomData':{'productsThatKill':[1,'2']";
    Start({Offer("Any", products + "}"), Offer("All", products + ",'needAllProductsToKill':true}"),
           Offer("Test", "'startTrigger':" + On("IN_TEST"))});
    device.owned = {"2"};
    EXPECT_EQ(Told(), "-Any");
    device.owned = {"1", "2"};
    EXPECT_EQ(Told(), "-All");

    EXPECT_TRUE(game->CanTriggerStartEvent("Test"));
    game->Containers()[0]->AddAbTest("test", "b");
    game->Containers()[0]->TriggerAbTestEvents();
    EXPECT_EQ(Told(), "+Test");
    EXPECT_EQ(Start(), "begin, +Test, ready");
}

TEST_F(PromoSystems, AHostileConfigurationCostsALineAndNothingThatWasBought) {
    const std::string sound = Offers({Pack("A"), Offer("B")});
    device.configurations = {{"S", sound}, {"T", Offers({Offer("C")})}};
    Start();
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("pack", true);

    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep = std::move(deep) + "<array>";
    const std::string hostile[] = {
        sound.substr(0, sound.size() / 2),
        Plist("{}"),
        "<plist/>",
        std::string("\xff\xfe\0<", 4),
        deep + engine::Replace(deep, "<", "</"),
        "<!DOCTYPE plist [<!ENTITY e SYSTEM "
        "\"file:///etc/passwd\">]><plist><array><string>&e;</string></array></plist>",
        "cannot start",
    };
    for (const std::string& text : hostile) {
        SCOPED_TRACE(text.substr(0, 40));
        engine::LogCapture log;
        device.configurations[0].configString = text;
        Start();
        EXPECT_EQ(log.Lines(engine::LogLevel::Warning).size(), 1u);
        EXPECT_EQ(game->GetAllActivePromoIds(), TextList{"C"});
        game->OnApplicationPause(true);

        device.configurations[0].configString = sound;
        EXPECT_EQ(Start(), "begin, +B, +C, ready");
    }
}

TEST_F(PromoSystems, FailuresOfTheGameStopNeitherTheOtherOffersNorTheOldEngine) {
    engine::LogCapture log;
    EXPECT_EQ(Start({Offer("BadArt"), Pack("A")}), "begin, +A, ready");
    EXPECT_TRUE(log.Has("no panel in it"));

    device.configurations[0].configString = "cannot start";
    game->RequestPromoSystemRestart();
    EXPECT_TRUE(log.Has("[PromoSystemManager] Failed to restart promo system 'S': cannot start"));
    game->OnPromoPopupAction("A");
    game->OnPurchaseFinished("pack", true);
    EXPECT_EQ(Told(), "restarted, transaction pack, bought A, -A");
}

}  // namespace

class SmallStore : public Brum_StoreChanges::StoreChangesManager,
                   public Brum_StoreChanges::StoreChangesManager::StoreChangesListener {
public:
    std::optional<ReplacementsData> next;
    TextList seen;

    std::optional<ReplacementsData> GetReplacementsData() override { return next; }
    void OnStoreChangesRefresh() override {
        seen.push_back(GetReplacementForProduct("bag") + GetReplacementCause("bag"));
    }
};

DESCRIBE(SmallStore) {}

TEST(StoreChanges, ListenersSeeEachNewTableOnce) {
    engine::TestWorld world;
    auto* store = engine::World::Create("Store")->AddComponent<SmallStore>();
    store->AddListener(store);
    store->AddListener(store);
    store->next.emplace().Products() = {{"bag", "cheap"}, {"ball", ""}};
    store->next->Causes() = {{"bag", " by A"}};
    store->RefreshReplacements();
    EXPECT_TRUE(store->ExistsReplacementForProduct("ball"));
    EXPECT_EQ(store->GetReplacementForProduct("ball"), "ball");

    store->next.reset();
    store->RefreshReplacements();
    EXPECT_EQ(store->seen, (TextList{"cheap by A", "bag"}));
}

}  // namespace Brum_PromotionSystem::small
