// The driver's words for the menus and the player: pages, popups, profiles, money.
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/program/Driver.h"
#include "engine/scene/Content.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

namespace {

using engine::Driver;
using engine::Files;
using engine::StepFailure;
using engine::Str;
using engine::Words;

// --- Screens

const engine::DriverCondition pageCondition("page", [](Driver&, Words& words) {
    return [name = words.Next()](std::string& found) {
        const UIManager* screens = UIManager::Get();
        const std::string page = screens ? screens->ActivePageName() : "";
        if (!page.empty() && !screens->GetPage(name)) throw StepFailure(Str("there is no page '", name, "'"));
        found = page.empty() ? "there is no page" : "the page is " + page;
        return page == name;
    };
});

// The popup in front, and the panels over it.
std::vector<std::string> OpenWindows() {
    std::vector<std::string> names;
    if (const UIPopup* popup = UIManager::Get() ? UIManager::Get()->FrontPopup() : nullptr)
        names.push_back(popup->Owner().Name());
    if (const UIRoot* root = UIRoot::Instance())
        for (const auto& panel : root->GetActivePanelList())
            if (panel) names.push_back(panel->Owner().Name());
    return names;
}

std::string OpenWindowsText() {
    std::string text;
    for (const std::string& name : OpenWindows()) text += (text.empty() ? "" : ", ") + name;
    return "open: " + (text.empty() ? "no popup" : text);
}

// Accepts panels, too: they look like popups to a player.
const engine::DriverCondition popupCondition("popup", [](Driver&, Words& words) {
    return [name = words.Next()](std::string& found) {
        found = OpenWindowsText();
        const UIManager* screens = UIManager::Get();
        if (!screens || !screens->pagesRoot) return false;
        const engine::SceneObject* window = screens->pagesRoot->FindChild(name);
        if (!window) throw StepFailure(Str("there is no popup or panel '", name, "'"));
        return window->IsActive();
    };
});

const engine::DriverDump screensDump(0, [] {
    const UIManager* screens = UIManager::Get();
    if (!screens) return std::string();
    return Str("page: ", screens->ActivePageName(), "\n", OpenWindowsText(), "\n",
               UIRoot::InputsEnabled() ? "" : "inputs are disabled\n");
});

// The text for `@key` in a script. If the text has placeholders, the longest part between them.
std::string TextOfKey(const std::string& key) {
    std::string text, longest;
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (!texts || !texts->TryGetLocaleString(key, text)) throw StepFailure(Str("there is no text '", key, "'"));
    for (char digit = '1'; digit <= '9'; ++digit) text = engine::Replace(text, Str("$", digit), "$");
    for (const std::string& part : engine::Split(text, '$'))
        if (part.size() > longest.size()) longest = part;
    return longest;
}
[[maybe_unused]] const bool driverTranslates = (Driver::translate = &TextOfKey, true);

// --- The player

const engine::DriverStep profileStep("profile", [](Driver& driver, Words& words) {
    if (driver.HasBegun()) throw StepFailure("a profile is chosen before the game starts");
    const std::string name = words.Next();
    std::string file = driver.CurrentStep().Locate(name), error;
    if (!Files::IsFile(file) && !name.ends_with(".json"))
        file = Str(engine::Content::Folder(), "/../tests/whole/profiles/", name, ".json");
    if (!Files::Copy(file, OfflineBackendPersistence::SavePath(), &error)) throw StepFailure(error);

    const std::string settings = engine::Replace(file, ".json", ".settings.json");
    if (settings == file || !Files::IsFile(settings)) return;
    engine::Settings::RestartShared();
    if (!Files::Copy(settings, Files::DataPath("settings.json"), &error)) throw StepFailure(error);
});

template <auto Member>
engine::Value OfUserData() {
    const PlayerData* player = PlayerData::Instance();
    return player ? engine::Value(std::invoke(Member, player->userData)) : engine::Value();
}

const engine::DriverValue coinsValue("coins", &OfUserData<&PlayerData::UserData::softCurrency>);
const engine::DriverValue cashValue("cash", &OfUserData<&PlayerData::UserData::hardCurrency>);
const engine::DriverValue levelValue("level", &OfUserData<&PlayerData::UserData::Level>);
const engine::DriverValue playedValue("played", &OfUserData<&PlayerData::UserData::gamesPlayed>);
const engine::DriverValue wonValue("won", &OfUserData<&PlayerData::UserData::gamesWon>);
const engine::DriverValue xpValue("xp", &OfUserData<&PlayerData::UserData::xp>);

const engine::DriverValue shownCoinsValue("shownCoins", [] {
    const UICurrencyBar* bar = engine::World::FindFirst<UICurrencyBar>();
    if (!bar) return engine::Value();
    std::string digits = engine::ScreenView::PlainText(bar->tfSoftCurrency->GetText());
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    return engine::Value(digits);
});

const engine::DriverValue savedCoinsValue("savedCoins", [] {
    std::string text;
    engine::Json saved;
    if (!Files::Read(OfflineBackendPersistence::SavePath(), text) || !ParseJson(text, saved)) return engine::Value();
    return engine::Value(Str(saved["softCurrency"].Integer()));
});

}  // namespace
