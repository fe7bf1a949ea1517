// The player picks the prize of an offer.
#include "economy/rewards/UIGenericItem.h"
#include "engine/ui/controls/Button.h"
#include "net/ServerConnection.h"
#include "screens/match/results/UIRewardPickerPage.h"
#include "screens/menu/main/UIHubPage.h"
#include "tests/match/MatchTest.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

namespace {

struct BallCell : UIGenericItem {
    explicit BallCell(int id) { itemId = id; }
    void SetupById(int, bool, int) override {}
    void SetSelectFeedback(bool) override {}
    void RefreshBundleData() override {}
    std::string GetWantedNextPage() const override { return "balls"; }
    int GetWantedNextItem() const override { return itemId; }
};

class RewardPickerTest : public MatchTest {
protected:
    // An offer of one card among all balls.
    void SetUp() override {
        MatchTest::SetUp();
        Add<ServerConnection>();
        auto value = [](const char* text) { return engine::JsonObject{{"_value", text}}; };
        const engine::JsonObject entry = {{"promoId", value("offer")}, {"productType", value("ball")}};
        engine::JsonObject sections = configuration->latestConfiguration.Object();
        sections.Set("prizes", engine::JsonList{entry});
        configuration->latestConfiguration = sections;

        page = UIManager::Get()->GetPage("RewardPickerPage")->Get<UIRewardPickerPage>();
        page->pomId = "offer";
        page->ParseData("prizes");
        UIManager::Get()->GoToPage("RewardPickerPage");
        Frame();
    }
    void Tap(int id) {
        BallCell cell(id);
        page->OnItemClicked(cell);
    }

    UIRewardPickerPage* page = nullptr;
};

TEST_F(RewardPickerTest, ANewChoiceTakesThePlaceOfTheOldest) {
    EXPECT_FALSE(page->confirmButton->interactable);
    Tap(5001);
    Tap(5002);
    EXPECT_TRUE(!page->IsSelected(5001) && page->IsSelected(5002) && page->confirmButton->interactable);
    Tap(5002);
    EXPECT_TRUE(!page->IsSelected(5002) && !page->confirmButton->interactable);
}

TEST_F(RewardPickerTest, TheButtonComesBackWhenNoAnswerDoes) {
    Tap(5001);
    page->Signal_OnConfirmReleased();
    EXPECT_EQ(*UIHubPage::panelToShow, "balls");
    EXPECT_EQ(*UIHubPage::itemToShowInPanel, 5001);
    world.Run(9.5);
    EXPECT_TRUE(page->loading->IsActive() && !page->confirmButton->Owner().IsActive());
    world.Run(1);
    EXPECT_TRUE(!page->loading->IsActive() && page->confirmButton->Owner().IsActive());
}

}  // namespace
