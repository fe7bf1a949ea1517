// The menus' frame as the game's scene has it.
#include <gtest/gtest.h>

#include <ctime>

#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/GameTest.h"
#include "ui/dialogs/UIFeedbackMessage.h"
#include "ui/dialogs/UILoader.h"
#include "ui/dialogs/UIToastItem.h"
#include "ui/dialogs/UIWaitingMiniPanel.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/dialogs/UIYesOrNoPopup.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

namespace {

using engine::SceneObject;
using engine::World;

class MenuFrameTest : public GameTest {
protected:
    void SetUp() override {
        GameFeatureFlags::Current().friendsNavButtonDisabled = false;
        GameTest::SetUp();
        LocalizationManager::Instance()->ChangeLanguage("en");
        root = UIRoot::Instance();
        manager = UIManager::Get();
        world.Run(0);
    }
    static std::string TextOf(const UIScreen& screen, const char* path) {
        return screen.Object()->FindChild(path)->Get<engine::Text>()->GetText();
    }

    UIRoot* root;
    UIManager* manager;
};

TEST_F(MenuFrameTest, APageOpensWithinAFrame) {
    for (const char* page : {"MainPage", "IngamePage", "MainPage"}) {
        std::clock_t start = std::clock();  // CPU time of this program, so that a busy machine doesn't matter
        manager->GoToPage(page);
        world.Run(0);
        EXPECT_LT(static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC, 0.016) << page;
    }
}

TEST_F(MenuFrameTest, APageThatIsLeftAsItComesFadesFromThere) {
    for (const std::string page : {"TiersPage", "CustomizePage", "Career3DPage"}) {
        manager->GoToPage(page);
        const auto& content = *Screen(page + "/content").Get<engine::CanvasGroup>();
        ASSERT_TRUE(RunUntil([&] { return content.Alpha() > 0.2f; }, 2)) << page;
        Screen(page).Get<engine::Animator>()->SetBool("entering", false);
        for (int frame = 0; frame < 8; ++frame) {
            const float before = content.Alpha();
            world.Run(1.0 / 60);
            EXPECT_NEAR(content.Alpha(), before, 0.25f) << page << ", frame " << frame;
        }
    }
}

TEST_F(MenuFrameTest, AFigureGoesOnFromItsPose) {
    UI3DManager& figures = *UI3DManager::Get();
    figures.ShowScene("RewardPage_multiPlayer", true);
    world.Run(1);
    const SceneObject& hand = *World::Find("Match/Strikers/Player/Striker")->FindBelow("LeftHand");
    engine::Vector3 before = hand.Position();
    figures.PlayAnimation("player_loses");
    for (int frame = 0; frame < 30; ++frame) {
        world.Run(1.0 / 60);
        EXPECT_LT(Distance(hand.Position(), before), 0.08f) << "frame " << frame;  // metres
        before = hand.Position();
    }
}

TEST_F(MenuFrameTest, TheMoneyStaysInViewFromPageToPage) {
    auto expectInView = [&](const char* where) {
        world.Run(0);
        SceneObject* above = &CurrencyBarManager::Get()->CurrencyBar()->Owner();
        for (; above; above = above->Parent()) {
            auto* group = above->Get<engine::CanvasGroup>();
            EXPECT_EQ(group ? group->Alpha() : 1, 1) << where;
        }
    };
    for (const char* page : {"MainPage", "HubPage", "MainPage"}) {
        manager->GoToPage(page);
        expectInView(page);
    }
    root->ShowBallsPanel(-1);
    expectInView("BallsPanel");
}

TEST_F(MenuFrameTest, AQuestionIsAnsweredWhenItHasGone) {
    std::string answers;
    auto ask = [&] {
        root->ShowYesOrNo("menu_career", "menu_shop", "", "menu_later", [&](bool yes) {
            EXPECT_EQ(manager->FrontPopup(), nullptr);
            answers += yes ? "yes " : "no ";
        });
        world.Run(0.5);
    };
    ask();
    EXPECT_EQ(TextOf(root->yesOrNoPopup, "content/Buttons/Yes/Label") + "/" +
                  TextOf(root->yesOrNoPopup, "content/Buttons/No/Label"),
              "Yes/Later");
    root->yesOrNoPopup->Signal_BtYesRelease();
    engine::Input::PressKey(engine::Key::Back);  // too late
    EXPECT_EQ(answers, "");
    world.Run(1);
    ask();
    manager->GoToPage("MainPage");
    world.Run(1);
    EXPECT_EQ(answers, "yes no ");
}

TEST_F(MenuFrameTest, AMessageGoesOnOnce) {
    int went = 0;
    root->ShowFeedbackMessage("title", "text", 0.5f, [&] { ++went; });
    world.Run(0.5);
    EXPECT_TRUE(root->IsPanelActive());
    for (int i = 0; i < 2; ++i) root->feedbackMessageGo->OnBackButtonAction();
    EXPECT_EQ(went, 1);
    world.Run(1);
    EXPECT_FALSE(root->IsPanelActive());
}

TEST_F(MenuFrameTest, TheBackKeyIsForWhatIsInFront) {
    manager->GoToPage("MainPage");
    root->ShowYesOrNo("menu_career", "menu_shop", "", "", {});
    root->ShowFeedbackMessage("title", "text", 0.5f);
    auto front = [&]() -> std::string {
        UIPanel* panel = root->GetFrontPanel(true);
        return panel ? panel->Owner().Name() : manager->FrontPopup() ? manager->FrontPopup()->Owner().Name() : "page";
    };
    for (const char* name : {"FeedbackMessage", "YesOrNoPopup", "page", "AlertDialog", "page"}) {
        world.Run(0.5);
        EXPECT_EQ(front(), name);
        engine::Input::PressKey(engine::Key::Back);
        world.Run(0.5);
    }
}

TEST_F(MenuFrameTest, ToastsComeOneAfterAnother) {
    UIToastItem& toast = *root->toastItem;
    std::string longText(60, 'x');
    for (const char* id : {"a", "b", "a"}) root->ShowToast(id, id[0] == 'a' ? "first" : longText);
    world.Run(1);
    EXPECT_EQ(toast.textShower->GetText(), "first");
    world.Run(1.6);
    EXPECT_EQ(toast.textShower->GetText(), longText);
    EXPECT_FALSE(toast.HasScheduledToast("a"));
    world.Run(3);
    EXPECT_TRUE(toast.HasScheduledToast("b"));
    world.Run(1.5);
    EXPECT_FALSE(toast.Owner().IsActive());
}

TEST_F(MenuFrameTest, TheMostImportantMessageShows) {
    auto* panel = root->waitingMiniPanelGo.Object()->Get<UIWaitingMiniPanel>();
    auto shown = [&] { return panel->Owner().IsActive() ? panel->tfFeedback->GetText() : "nothing"; };
    panel->Owner().SetActive(true);
    panel->OnShow("A", 20);
    panel->OnShow("B", 50);
    panel->OnShow("C", 20);
    world.Run(0.5);
    EXPECT_EQ(shown(), "B");
    panel->OnHide("B");
    EXPECT_EQ(shown(), "C");
    panel->OnHide("C");
    EXPECT_EQ(shown(), "A");
    panel->OnHide("A");
    world.Run(1);
    EXPECT_EQ(shown(), "nothing");
}

TEST_F(MenuFrameTest, TheWaitingPanelAppearsAfterItsDelay) {
    root->ShowWaitingPanel("wait", true, 2);
    auto alpha = [&] { return root->WaitingPanel->Owner().Get<engine::CanvasGroup>()->Alpha(); };
    world.Run(1.9);
    EXPECT_EQ(alpha(), 0);
    world.Run(0.3);
    EXPECT_EQ(alpha(), 1);
    root->RemoveWaitingPanel();
    EXPECT_FALSE(root->WaitingPanel.IsActive());
}

TEST_F(MenuFrameTest, FadesFollowEachOther) {
    UIFader::FadeToBlack(0.5f);
    world.Run(0.25);
    UIFader::FadeToBlack(0);  // ignored: another fade is running
    EXPECT_NEAR(UIFader::Alpha(), 0.5f, 0.05f);
    UIFader::FadeToTransparent(0.5f, 1);
    EXPECT_EQ(UIFader::Alpha(), 1);
    world.Run(1.6);
    EXPECT_FALSE(UIFader::IsActive());
    bool scored = false;
    UIFader::FadeInAndOut(0.1f, 0.2f, 0.2f, [&](bool value) { scored = value && UIFader::Alpha() == 1; }, true);
    world.Run(1);
    EXPECT_TRUE(scored);
    EXPECT_FALSE(UIFader::IsActive());
    UIFader::FadeToBlack(0, 3);
    EXPECT_EQ(UIFader::Alpha(), 1);
    UIFader::Instance()->Reset();
    EXPECT_FALSE(UIFader::IsActive());
}

TEST_F(MenuFrameTest, TheLoaderLeavesAfterItHasCome) {
    UILoader* loader = UILoader::Get();
    loader->LoadingStart(true, false);
    loader->SetProgressBar(true, 0.456f);
    world.Run(0.1);
    EXPECT_EQ(loader->updateBarText->GetText(), "Updating 46%");
    loader->LoadingEnd();
    EXPECT_TRUE(loader->Owner().IsActive());
    world.Run(0.5);
    loader->LoadingEnd();  // called by the next page while the loader disappears
    world.Run(0.2);
    EXPECT_FALSE(loader->Owner().IsActive());
}

TEST_F(MenuFrameTest, TheCurrencyBarIsLentAndCounts) {
    auto* player = World::Create("player")->AddComponent<PlayerData>();
    player->userData.softCurrency = 1000;
    SceneObject* places[] = {World::Create("one", manager->pagesRoot), World::Create("two", manager->pagesRoot)};
    for (SceneObject* place : places) place->AddComponent<engine::RectTransform>();
    auto* money = CurrencyBarManager::Get();
    for (SceneObject* place : places) money->ShowCurrencyBar(place, true);
    UICurrencyBar* bar = money->CurrencyBar();
    EXPECT_EQ(bar->tfSoftCurrency->GetText(), "1,000");
    money->BackToPrevious();
    EXPECT_EQ(bar->Owner().Parent(), places[0]);
    player->userData.softCurrency = 2'000'000'001;
    bar->UpdateInterface();
    world.Run(0.7);
    EXPECT_NE(bar->tfSoftCurrency->GetText(), "1,000");
    world.Run(1);
    EXPECT_EQ(bar->tfSoftCurrency->GetText(), "2,000,000,000+");
}

TEST_F(MenuFrameTest, TheFooterShowsWhereThePlayerIs) {
    manager->GoToPage("MainPage");
    FooterManager* footer = FooterManager::Instance();
    FooterBar& bar = *footer->Footer;
    auto isLit = [&](engine::Button* button) { return button->colors.normal == bar.HighLightColor; };
    EXPECT_TRUE(isLit(bar.BtnMain) && !isLit(bar.BtnFriend));
    bar.tfCustomizeBadge->SetText("9");
    manager->Owner().Broadcast("UpdateInterface");
    EXPECT_EQ(bar.tfCustomizeBadge->GetText(), "0") << "what he owns is counted anew";
    bar.UpdateStatus(FooterBar::FooterStatus::friends, false);
    EXPECT_TRUE(!isLit(bar.BtnMain) && isLit(bar.BtnFriend));
    auto left = [](engine::Button* button) { return button->Owner().Position().x; };
    EXPECT_LT(left(bar.BtnMain), left(bar.BtnFriend));
    LocalizationManager::Instance()->ChangeLanguage("fa");
    EXPECT_GT(left(bar.BtnMain), left(bar.BtnFriend));
    GameFeatureFlags::Current().friendsNavButtonDisabled = true;
    footer->ApplyNavLayout();
    for (const char* name : {"ShopScrollerPage", "HubPage", "ShopScrollerPage"}) {
        SceneObject& page = *manager->pagesRoot->FindChild(name);
        footer->Setup(page, FooterBar::FooterStatus::shop);
        EXPECT_EQ(bar.Owner().SiblingIndex(), page.SiblingIndex() + 1) << name << ": right over it";
    }
    float width = engine::RectTransform::Of(bar.Owner())->Width();
    EXPECT_NEAR(engine::RectTransform::Of(bar.BtnMain->Owner())->Width(), width / 3, 0.1f);
    manager->GoToPage("IngamePage");
    EXPECT_FALSE(bar.Owner().IsActive());
}

}  // namespace
