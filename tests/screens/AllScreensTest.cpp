// Every page, popup and panel is in the menu scene, and opens in both languages.
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "app/LocalizationManager.h"
#include "career/CareerManager.h"
#include "engine/base/Installation.h"
#include "engine/ui/ScreenView.h"
#include "match/skills/SkillsManager.h"
#include "tests/support/GameTest.h"
#include "ui/UIPage.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIWindow.h"

using namespace engine;

namespace {

class AllScreens : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (SceneObject* object : UIManager::Get()->pagesRoot->Children())
            if (object->Get<UIPage>() || object->Get<UIPopup>() || object->Get<UIPanel>() || object->Get<UIWindow>())
                names.push_back(object->Name());
        return names;
    }

    static void OpenPlainly(SceneObject& screen) {
        if (auto* page = screen.Get<UIPage>()) return UIManager::Get()->GoToPage(page);
        if (auto* popup = screen.Get<UIPopup>()) return UIManager::Get()->PushPopup(popup);
        screen.SetActive(true);
        screen.Call("OnShow");
    }

    // Those that have to be told what to show.
    std::map<std::string, std::function<void()>> Openers() {
        return {
            {"AlertDialog",
             [] {
                 AlertDialog::Open({"1", "2", "3", {}});
             }},
            {"CareerTierPanel", [] { Root().ShowCareerTierPanel(CareerManager::Instance()->GetFirstStage()); }},
            {"FeedbackNegativeMessage", [] { Root().ShowFeedbackNegativeMessage("feedback_error"); }},
            {"InfoSingleStat", [] { Root().ShowInfoSingleStatPanel(SkillsManager::Get()->GetSkillByType({})); }},
            {"IngamePage", [this] { StartPractice(); }},
            {"LevelUpPopup", [] { Root().ShowLevelUpPopup(3); }},
            {"WaitingDownloadPopup", [] { Screen("WaitingDownloadPopup").SetActive(true); }},
            {"YesOrNoPopup", [] { Root().ShowYesOrNo("menu_career", "menu_shop", "", "", {}); }},
        };
    }

    void PutAway(SceneObject& screen) {
        if (screen.Get<UIPage>() || UIManager::Get()->ActivePageName() != "MainPage") return Restart();
        UIManager::Get()->ClearPopups();
        screen.SetActive(false);
    }

    static void ExpectNoRawText() {
        static const std::regex raw(R"([a-z]+_[a-z0-9]+|\$[0-9]|\(empty\))");
        for (const ScreenView::Label& label : ScreenView::Labels())
            EXPECT_FALSE(std::regex_search(label.text, raw)) << label.object->Path() << ": " << label.text;
    }
};

}  // namespace

TEST_P(AllScreens, OpenWithoutAnErrorOrARawKey) {
    // Without a running event these close at once; the stories of tests/server/ show them with one.
    const std::set<std::string> needEvent = {"SpecialEventCupCollectPopup", "SpecialEventCupInfoPopup",
                                             "SpecialEventEnterPopup", "wcCollectPopup"};
    const auto openers = Openers();
    ASSERT_FALSE(ScreenView::Labels().empty());
    for (const std::string& name : Names()) {
        SCOPED_TRACE(name);
        LogCapture errors;
        LocalizationManager::Instance()->ChangeLanguage(GetParam());
        const auto opener = openers.find(name);
        EXPECT_NO_THROW(opener != openers.end() ? opener->second() : OpenPlainly(Screen(name)));
        EXPECT_TRUE(Screen(name).IsActive() || needEvent.contains(name));
        RunUntil([] { return false; }, 1);
        ExpectNoRawText();
        EXPECT_EQ(errors.Lines(LogLevel::Error), std::vector<std::string>());
        PutAway(Screen(name));
    }
}

INSTANTIATE_TEST_SUITE_P(In, AllScreens, testing::Values("fa", "en"), [](const auto& info) { return info.param; });

// The game asks for screens by name, and UIRoot only warns of one that isn't there.
TEST_F(AllScreens, ThatTheSourcesAskForAreInTheScene) {
    namespace fs = std::filesystem;
    const std::regex asks(
        R"re((?:UIScreen(?:Of<\w+>)?(?: \w+\{|\()|(?:GoToPage\w*|PushPopup|EnqueuePopup)\()"(\w+)")re");
    std::set<std::string> names;
    for (const auto& folder : fs::directory_iterator(fs::path(Installation::AuthoredContent()).parent_path())) {
        const std::string name = folder.path().filename();
        if (!folder.is_directory() || name == "build" || name == "tests" || name[0] == '.') continue;
        for (const auto& file : fs::recursive_directory_iterator(folder)) {
            if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
            std::ifstream source(file.path());
            std::smatch match;
            for (std::string line; std::getline(source, line);)
                if (line.find('"') != line.npos && std::regex_search(line, match, asks)) names.insert(match[1]);
        }
    }
    EXPECT_TRUE(names.contains("WheelPanel") && names.contains("LoginPage"));
    names.erase("CharacterPage");  // of a handler that no button is bound to
    names.erase("CheatPanel");     // only ever hidden
    for (const std::string& name : names) EXPECT_TRUE(UIScreen(name.c_str()).Object()) << name;
}
