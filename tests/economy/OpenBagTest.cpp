#include "customization/balls/UIBallItem.h"
#include "customization/balls/UIUpgradeCard.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/bags/BagZip.h"
#include "economy/bags/EquipToken.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "economy/rewards/UIAcquisitionFeedbackPopup.h"
#include "economy/rewards/UIAcquisitionPackFeedback.h"
#include "economy/rewards/UIPrizeAcquiredPanel.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "localbackend/OfflineBackendService.h"
#include "localbackend/OfflineBackendState.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "stage/camera/CameraManager.h"
#include "tests/support/GameTest.h"
#include "ui/widgets/UICardBar.h"

namespace {

class OpenBagTest : public GameTest {
protected:
    static UIOpenBagPage& Page() { return *Root().OpenBagMenu; }
    static BagsProduct Card(int id, int quantity, int duplicateId = 0) {
        BagsProduct card{.id = id, .quantity = quantity, .duplicateId = duplicateId};
        card.setproductTypeById();
        return card;
    }
    static void ShowBag(BagCategory category) {
        *UIShopPopup::SelectedBagCategory = category;
        GameManager::GoToPage("OpenBagPage");
    }
    static void OpenKnownBag(std::vector<BagsProduct> cards) {
        *UIOpenBagPage::FromVideoAds = true;
        *UIOpenBagPage::LastVideoAdsBagReward = SpinAndWinBagReward{BagCategory::timedCommon, true, std::move(cards)};
        ShowBag(BagCategory::timedCommon);
        Page().OpenBag();  // before it has any token
    }
    bool TurnAllCards() {
        return RunUntil(
            [] {
                if (Page().isBagCardsReady()) Page().TapCards();
                return Page().inputsEnabled;
            },
            20);
    }
    void TapBelow(const engine::SceneObject& sign) {  // taps the card on which this sign is
        const engine::Vector2 point(CameraManager::Instance()->cam()->WorldToScreen(sign.Position()));
        engine::Input::Press(0, point);
        world.Run(0.1);
        engine::Input::Release(0, point);
        world.Run(0.1);
    }
    // For prizes that a test invents: the saved balances don't include them, and would replace them.
    static void IgnoreSavedBalances() { *ServerConnection::UseOfflineBackend = false; }
    static uint64_t Coins() { return Player().userData.softCurrency; }
};

TEST_F(OpenBagTest, EveryAnswerEndsWithTheWaysOnAndPaysItsMoneyOnce) {
    const BagsProduct coins = Card(8000, 10), xp = {.type = BagsProductType::xp};
    const struct {
        const char* name;
        std::vector<BagsProduct> cards;
        size_t tokens;
        uint64_t paid;
    } cases[] = {{"fewer than configured", {coins}, 1, 10},
                 {"more than there is room for", std::vector(6, coins), 4, 60},
                 {"some that have no face", {xp, Card(50'000, 1), coins, Card(2999, 1)}, 1, 10},
                 {"a duplicate", {Card(8000, 25, 601), coins}, 2, 35},
                 {"none", {}, 0, 0}};
    IgnoreSavedBalances();
    for (const auto& bag : cases) {
        SCOPED_TRACE(bag.name);
        const uint64_t before = Coins();
        OpenKnownBag(bag.cards);
        ASSERT_TRUE(TurnAllCards());
        EXPECT_EQ(Page().EquipTokens().size(), bag.tokens);
        Page().Signal_OnCustomizeRelease();  // before the last coins fly
        ASSERT_TRUE(WaitForPage("HubPage"));
        world.Run(1);
        EXPECT_EQ(Coins(), before + bag.paid);
        EXPECT_FALSE(*UIOpenBagPage::FromVideoAds);
    }
}

TEST_F(OpenBagTest, ALongFrameMaySeeTheSwipesMiddleAndEnd) {
    ShowBag(BagCategory::common);
    ASSERT_TRUE(WaitForPage("OpenBagPage"));
    world.Run(1);
    const auto at = [](float x) { return engine::Screen::Size() * engine::Vector2(x, 0.5f); };
    engine::Input::Press(0, at(0.3f));
    world.Run(0.05, 0.05);
    engine::Input::Move(0, at(0.35f));
    world.Run(0.05, 0.05);
    engine::Input::Move(0, at(0.5f));
    engine::Input::Release(0, at(0.5f));
    world.Run(0.1, 0.05);
    EXPECT_TRUE(Page().bagOpened);
}

TEST_F(OpenBagTest, ABagOpensFromTheWayItStands) {
    for (BagCategory category : {BagCategory::common, BagCategory::timedCommon}) {
        ShowBag(category);
        ASSERT_TRUE(WaitForPage("OpenBagPage"));
        world.Run(2);  // it sways
        const engine::SceneObject& body = *Page().BagAnim->Owner().FindChild("Body");
        const engine::SceneObject& slider = *body.FindChild("Slider");
        BagZip& zip = *Page().BagAnim->Get<BagZip>();
        zip.Pull(0.4f);
        world.Run(1.0 / 60);
        zip.Pull(0);  // the finger has let go
        Page().OpenBag();
        for (int frame = 0; frame < 20; ++frame) {
            const engine::Vector3 place = body.Position(), slid = slider.LocalPosition();
            world.Run(1.0 / 60);
            EXPECT_LT(Distance(body.Position(), place), 0.015f) << "frame " << frame;
            EXPECT_LT(Distance(slider.LocalPosition(), slid), 0.15f) << "frame " << frame;
            EXPECT_GT(slider.LocalPosition().x, slid.x) << "frame " << frame;
        }
    }
}

TEST_F(OpenBagTest, CardsTumbleOutOfABagWithoutCuttingThroughEachOther) {
    OpenKnownBag(std::vector(4, Card(8000, 10)));
    int met = 0;
    for (int frame = 0; frame < 300; ++frame) {
        world.Run(1.0 / 60);
        struct Seen {
            engine::Vector3 place;
            float nearest, farthest;
        };
        std::vector<Seen> cards;
        for (const EquipToken* token : Page().EquipTokens()) {
            const engine::Vector3 place = token->Owner().Position();
            if (place.y < Page().StartTokenPos->Position().y + 0.5f) continue;  // its lower edge is in the bag
            Seen card{place, 100, -100};
            for (engine::Vector3 corner : {engine::Vector3{0.28f, 0.38f, 0}, {0.28f, -0.38f, 0}}) {
                for (float side : {-1.0f, 1.0f}) {
                    const float depth = token->card->ToWorld(corner * side).z;
                    card.nearest = std::min(card.nearest, depth);
                    card.farthest = std::max(card.farthest, depth);
                }
            }
            for (const Seen& other : cards) {
                if (Distance(other.place, place) > 0.4f) continue;
                ++met;
                EXPECT_TRUE(card.nearest > other.farthest || card.farthest < other.nearest) << "frame " << frame;
            }
            cards.push_back(card);
        }
    }
    EXPECT_GT(met, 50);
}

TEST_F(OpenBagTest, SavedMoneyShowsOnceItsCardHasTurnedOverOrGone) {
    const uint64_t saved = Coins();
    for (bool isLeftAtOnce : {true, false}) {
        OpenKnownBag({Card(8000, 10), Card(8000, 25, 601)});
        OfflineBackendService::SynchronizeCurrencyBalances();
        EXPECT_EQ(Coins(), saved - 35);
        ASSERT_TRUE(TurnAllCards());
        if (isLeftAtOnce) Page().Signal_OnCustomizeRelease();
        world.Run(2);
        EXPECT_EQ(Coins(), saved);
    }
}

TEST_F(OpenBagTest, BoughtBagsOpenOneAfterTheOther) {
    OfflineBackendService::Instance()->State()->hardCurrency = 1000;
    OfflineBackendService::SynchronizeCurrencyBalances();
    for (BagCategory category : {BagCategory::common, BagCategory::premium, BagCategory::vip}) {
        Game().BuyBag(category);
        world.Run(0.5);
    }
    UIOpenBagPage::SetOpenMultipleBagMode(OpenBagSetupData(OpeningFlowCriteria::AllBags, false, {BagCategory::common}));
    ShowBag(BagCategory::vip);
    for (BagCategory category : {BagCategory::common, BagCategory::premium, BagCategory::vip}) {
        EXPECT_EQ(Page().bagCategory, category);
        Page().OpenBag();
        ASSERT_TRUE(TurnAllCards());
        EXPECT_EQ(Page().EquipTokens().size(), 4u);
        ASSERT_EQ(Page().openOtherBags->IsActive(), category != BagCategory::vip);
        EXPECT_FALSE(Page().bagImage->Owner().IsActive()) << "a standard bag, which isn't left";
        if (category != BagCategory::vip) Page().Signal_OpenAnotherBag();
    }
}

TEST_F(OpenBagTest, ABagThatIsNotAnsweredOrNotOwnedCanBeLeft) {
    for (BagCategory category : {BagCategory::vip, BagCategory::legendary}) {
        ShowBag(category);
        Page().OpenBag();
        EXPECT_TRUE(RunUntil([] { return Page().inputsEnabled; }, 11));
        EXPECT_TRUE(Page().backButton->IsActive());
        GameManager::GoToPage("HubPage");
    }
}

TEST_F(OpenBagTest, CardsLieInAResizedWindowAsInOneThatWasOpenedSo) {
    const auto top = [this](int firstWidth) {
        engine::Screen::SetSize(firstWidth, 960);
        OpenKnownBag(std::vector(4, Card(8000, 1)));
        EXPECT_TRUE(RunUntil([] { return Page().isBagCardsReady(); }));
        engine::Screen::SetSize(720, 960);
        world.Run(2);
        float highest = 0;
        for (const EquipToken* token : Page().EquipTokens())
            highest = std::max(highest, CameraManager::Instance()->cam()->WorldToScreen(token->Owner().Position()).y);
        return highest;
    };
    const float resized = top(540);
    GameManager::GoToPage("HubPage");
    EXPECT_NEAR(resized, top(720), 1);
    engine::Screen::SetSize(540, 960);
}

TEST_F(OpenBagTest, AnItemIsTriedOnByATapAndTakenOffByTheNext) {
    const PlayerCustomizationDataManager& outfits = *PlayerCustomizationDataManager::Get();
    const int shirt = outfits.IsEquipped(2, 601, false) ? 602 : 601;
    const auto worn = [&] { return outfits.GetCustomizationHandlerForSlot(2)->Outfit(); };
    const std::string before = worn();
    OpenKnownBag({Card(shirt, 1), Card(8001, 1)});
    ASSERT_TRUE(TurnAllCards());
    EXPECT_EQ(worn(), before);

    EquipToken& token = *Page().EquipTokens()[0];
    for (bool wears : {true, false}) {
        for (int twice = 0; twice < 2; ++twice)  // double taps count once
            TapBelow(token.IsEquipped() ? *token.equippedIcon : *token.equipButton);
        EXPECT_EQ(token.IsEquipped(), wears);
        EXPECT_EQ(outfits.IsEquipped(2, shirt, false), wears);
        world.Run(0.3);
    }
}

TEST_F(OpenBagTest, ANewBallIsPutInPlayWhereItLies) {
    Player().UpdateProduct("6010", PlayerData::UpdateType::product, 1);
    OpenKnownBag({Card(6010, 1), Card(8001, 1)});
    ASSERT_TRUE(TurnAllCards());
    EquipToken& token = *Page().EquipTokens()[0];
    ASSERT_TRUE(RunUntil([&] { return token.equipButton->IsActive(); }));
    TapBelow(*token.equipButton);
    EXPECT_EQ(BallsManager::Get()->CurrentBall, token.ball);
    EXPECT_FALSE(token.equipButton->IsActive());

    const engine::SceneObject& mark = *token.uiContainer->GetBelow<UIBallItem>()->EquippedObj;
    EXPECT_TRUE(mark.IsActive());
    BallsManager::Get()->onEquipBall(5000);  // the shop, which opens over the cards, can do this
    world.Run(0.1);
    EXPECT_FALSE(mark.IsActive());
}

TEST_F(OpenBagTest, ANewBallThatComesInTwoCardsIsNewOnBothAndCountedOnEach) {
    for (int cards : {2, 1}) Player().UpdateProduct("6010", PlayerData::UpdateType::product, cards);
    OpenKnownBag({Card(6010, 2), Card(6010, 1)});
    ASSERT_TRUE(TurnAllCards());
    const std::vector<EquipToken*> tokens = Page().EquipTokens();
    EXPECT_TRUE(tokens[0]->newLabel->IsActive() && tokens[1]->newLabel->IsActive());
    EXPECT_TRUE(tokens[0]->cardCount->IsActive() && !tokens[1]->cardCount->IsActive());
    EXPECT_EQ(tokens[0]->tfCount->GetText(), "x2");
}

TEST_F(OpenBagTest, AClosedCardFollowsTheUpgradeOfItsTwin) {
    for (int cards : {4, 2}) Player().UpdateProduct("6010", PlayerData::UpdateType::product, cards);
    OpenKnownBag({Card(6010, 4), Card(6010, 2)});
    ASSERT_TRUE(RunUntil([] { return Page().isBagCardsReady(); }));
    BallsManager::Get()->GetBall(5010)->Level = 2;
    EquipToken& token = *Page().EquipTokens()[1];
    token.tapCount = 1;  // it has hinted at its rarity
    token.OnTokenClick();
    ASSERT_TRUE(RunUntil([&] { return token.IsShow(); }));
    const UIBallItem& card = *token.uiContainer->GetBelow<UIBallItem>();
    EXPECT_EQ(card.tfLevel->GetText(), "2");
    world.Run(0.8);  // for the first card; there were none before
    EXPECT_EQ(card.bar->Shown(), 1);
}

TEST_F(OpenBagTest, TheBallThatEverybodyBeginsWithIsNeverNew) {
    ASSERT_EQ(BallsManager::Get()->GetBall(5000)->Quantity, 0);
    OpenKnownBag({Card(6000, 1)});
    ASSERT_TRUE(TurnAllCards());
    EXPECT_FALSE(Page().EquipTokens()[0]->newLabel->IsActive());
}

TEST_F(OpenBagTest, ASkillsCardTurnsOverInTheColourOfItsFront) {
    OpenKnownBag({Card(9500, 2)});
    ASSERT_TRUE(RunUntil([] { return Page().isBagCardsReady(); }));
    EquipToken& token = *Page().EquipTokens()[0];
    for (int tap : {1, 2}) {
        token.OnTokenClick();
        ASSERT_EQ(token.tapCount, tap);
    }
    const engine::SceneObject& glow = *token.revealEffectsAfter->Child(2);
    ASSERT_TRUE(RunUntil([&] { return glow.IsActive(); }));
    EXPECT_EQ(glow.Get<engine::SpriteRenderer>()->color, token.categoryPremiumColorFade);
}

// The upgrade may come from another card of the same ball or skill in the bag.
TEST_F(OpenBagTest, ACardHasItsNewPriceAfterAnUpgradeElsewhere) {
    const auto ball = BallsManager::Get()->GetBall(5010);
    const auto skill = SkillsManager::Get()->GetSkill(9000);
    for (int cards : {40, 41}) {
        BallsManager::Get()->UpdateBallQuantity(ball->ID, 1, cards);
        SkillsManager::Get()->UpdateSkillQuantity(skill->ID, cards, 1);
    }
    OpenKnownBag({Card(6010, 1), Card(9500, 1)});
    ASSERT_TRUE(TurnAllCards());
    world.Run(3);
    const auto price = [](size_t token) {
        return Page().EquipTokens()[token]->uiContainer->GetBelow<UIUpgradeCard>()->tfUpgradeButtonCost->GetText();
    };
    const std::string before[] = {price(0), price(1)};
    ball->Level = skill->Level = 2;
    world.Run(0.1);
    UIBallItem& ballCard = *Page().EquipTokens()[0]->uiContainer->GetBelow<UIBallItem>();
    Player().userData.softCurrency = 1'000'000;
    TapBelow(*ballCard.UpgradeButton);  // a tap that was meant for the old price is ignored
    EXPECT_TRUE(ballCard.canUpgradeButton);
    world.Run(1);
    EXPECT_NE(price(0), before[0]);
    EXPECT_NE(price(1), before[1]);

    const engine::Text& count = *ballCard.bar->tfExp;
    const std::string fewer = count.GetText();
    BallsManager::Get()->UpdateBallQuantity(ball->ID, 2, 42);  // as the shop does, which opens over the cards
    world.Run(0.1);
    EXPECT_NE(count.GetText(), fewer);
}

TEST_F(OpenBagTest, AnUpgradeThatACardOffersStaysAsOneMoreIsCounted) {
    BallsManager::Get()->UpdateBallQuantity(5010, 1, 40);
    OpenKnownBag({Card(6010, 1)});
    ASSERT_TRUE(TurnAllCards());
    world.Run(3);
    UIBallItem& card = *Page().EquipTokens()[0]->uiContainer->GetBelow<UIBallItem>();
    ASSERT_TRUE(card.UpgradeButton->IsActive());
    card.AnimateExpFromCurrentToActual();  // as the shop does for a card that it has sold
    EXPECT_FALSE(RunUntil([&] { return card.UpgradeButton->LocalScale().x < 0.9f; }, 2));
}

TEST_F(OpenBagTest, APacksBagsAreOpenedInItsOrder) {
    const auto bags = [](int id, int count) {
        return vazizo::user_info_update{
            .type = PlayerData::UpdateType::product, .delta_amount = count, .product_id = id};
    };
    Root()
        .ShowAcquisitionPackFeedback("", {bags(3001, 2), bags(3105, 1), bags(3000, 1)}, {})
        ->Signal_OnContinueRelease();
    ASSERT_TRUE(WaitForPage("OpenBagPage"));
    EXPECT_EQ(Page().bagCategory, BagCategory::premium);
    EXPECT_EQ((*UIOpenBagPage::openBagSetupData)->ForcedOpeningFlow,
              (std::vector{BagCategory::premium, BagCategory::premium, BagCategory::common}));
}

TEST_F(OpenBagTest, PrizesArePaidOnceHoweverTheirPanelGoes) {
    IgnoreSavedBalances();
    const uint64_t before = Coins();
    UIAcquisitionFeedbackPopup& popup = *Root().ShowAcquisitionFeedback("", "", 100, false, 9, true, false);
    popup.Signal_OnContinueRelease();  // it is still coming in
    EXPECT_EQ(Coins(), before);
    world.Run(1);
    popup.Signal_OnContinueRelease();
    popup.Signal_OnContinueRelease();
    popup.OnForcedRemove();
    EXPECT_EQ(Coins(), before + 100);
    EXPECT_TRUE(RunUntil([] { return !Root().acquisitionFeedbackGo.IsActive(); }));

    for (const char* prize : {"cash", "unheard_of"}) {
        UIPrizeAcquiredPanel::Setup("", "", prize, 7, false);
        for (int twice = 0; twice < 2; ++twice) Screen("PrizeAcquiredPanel").Call("OnForcedRemove");
        EXPECT_EQ(Coins(), before + 107) << prize;
    }
}

TEST_F(OpenBagTest, ACareersBagOpensAsWhatItIs) {
    UIPrizeAcquiredPanel::Setup("", "", "bag_vip", 1, true);
    Root().ShowPrizeAcquiredPanel();
    Screen("PrizeAcquiredPanel").Call("Signal_OnOpenNowRelease");
    EXPECT_EQ(Page().bagCategory, BagCategory::vip);
}

}  // namespace
