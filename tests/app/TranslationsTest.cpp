#include <gtest/gtest.h>

#include "app/LocalizationManager.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "ui/text/LanguageFontConfig.h"
#include "ui/text/LocalizedRtlText.h"

using namespace engine;

namespace {

class Translations : public ::testing::Test {
protected:
    void Download(const std::string& languages) {
        ASSERT_TRUE(Files::Write(Files::DataPath("translations.xml"), "<texts>" + languages + "</texts>"));
        texts = World::Create("texts")->AddComponent<LocalizationManager>();
    }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    LocalizationManager* texts = nullptr;
};

}  // namespace

TEST_F(Translations, AreFoundByLanguageAndKey) {
    Download(
        R"(<language id="en"><go><![CDATA[Go]]></go><empty/><plain>Plain</plain><go><![CDATA[Late]]></go></language>
                <language id="fa"><go><![CDATA[برو]]></go></language>
                <language id="pt"><go><![CDATA[Vai]]></go></language>)");
    struct {
        const char *language, *key, *text;
    } cases[] = {
        {"en", "go", "Go"},
        {"EN", "go", "Go"},
        {"pt-BR", "go", "Vai"},
        {"de", "go", "Go"},
        {"fa", "other", "other"},
        {"fa", "go", "برو"},
        {"en", "empty", "empty (empty)"},
        {"en", "plain", "plain (empty)"},
    };
    for (const auto& [language, key, text] : cases)
        EXPECT_EQ(texts->GetLocaleStringWithLocale(language, key), text) << language << " " << key;
    std::string found = "unchanged";
    EXPECT_FALSE(texts->TryGetLocaleStringWithLocale("en", "empty", found));
    EXPECT_EQ(found, "unchanged");
    EXPECT_EQ(
        log.Lines(LogLevel::Warning),
        (std::vector<std::string>{"LocalizationManager: duplicate key 'go' in language 'en', keeping first value.",
                                  "there is no text 'other' in fa"}));

    // The chosen language, the one that is then shown, and the one that decides about direction and letters.
    struct {
        const char *chosen, *current, *letters;
    } choices[] = {{"en", "en", "en"}, {"en_US", "en-US", "fa"}, {"de", "fa", "fa"}};
    int told = 0;
    LocalizationManager::LanguageChanged->Add([&] { ++told; });
    for (const auto& [chosen, current, letters] : choices) {
        texts->ChangeLanguage(chosen);
        EXPECT_EQ(texts->CurrentLangId(), current);
        EXPECT_EQ(texts->CurrentLangID_TwoChars(), letters);
        EXPECT_EQ(texts->savedLangId, chosen);
    }
    EXPECT_EQ(told, 3);
}

TEST_F(Translations, KeepTheLanguageThatThePlayerChose) {
    struct {
        const char *chosen, *device, *current;
    } cases[] = {
        {"en", "fa_IR", "en"}, {"system", "en_GB", "en"}, {"system", "fa_IR", "fa"}, {"system", "de_DE", "en"}};
    DeviceProfile& device = DeviceProfile::Current();
    const std::string before = device.locale;
    auto start = [] { return World::Create("texts")->AddComponent<LocalizationManager>(); };
    EXPECT_EQ(start()->CurrentLangId(), "fa");
    for (const auto& [chosen, locale, current] : cases) {
        device.locale = locale;
        start()->ChangeLanguage(chosen);
        Settings::RestartShared();
        EXPECT_EQ(start()->CurrentLangId(), current) << chosen << " " << locale;
    }
    device.locale = before;
}

TEST_F(Translations, BuiltInOnesStandInForDamagedOnes) {
    Download("<language id=\"fa\">");
    EXPECT_EQ(texts->GetLocaleStringWithLocale("en", "menu_yes"), "Yes");
    EXPECT_EQ(log.Lines(LogLevel::Error).size(), 1u);
}

TEST_F(Translations, LanguagesMayHaveFontsOfTheirOwn) {
    Download(R"(<language id="en"/><language id="fa"/><language id="pt-br"/>)");
    auto* fonts = World::Create("fonts")->AddComponent<LanguageFontConfig>();
    fonts->entries = {{"pt", "NotoSerif", ""}, {"EN", "NotoSerif", "NotoSansDisplay"}};
    fonts->defaultOutlineFont = "NotoSerifDisplay";
    EXPECT_EQ(fonts->GetFont("pt_BR", false), "NotoSerif");
    EXPECT_EQ(fonts->GetFont("pt_BR", true), "NotoSerifDisplay");
    EXPECT_EQ(fonts->GetFont("fa", false), "");

    texts->languageFontConfig = fonts;
    auto* text = World::Create("text")->AddComponent<RtlTextEx>();
    text->SetText("illicit");
    const float usual = text->PreferredSize().x;
    texts->ChangeLanguage("en");
    const float serif = text->PreferredSize().x;
    EXPECT_NE(serif, usual);
    text->SetHasOutline(true);
    const float outlined = text->PreferredSize().x;
    EXPECT_NE(outlined, serif);
    EXPECT_NE(outlined, usual);
    text->SetHasOutline(false);
    texts->ChangeLanguage("fa");
    EXPECT_EQ(text->PreferredSize().x, usual);
}

TEST_F(Translations, AreFilledWithValues) {
    Download(
        R"(<language id="en"><level><![CDATA[$1 of $2]]></level><twice><![CDATA[$ + $]]></twice><cup><![CDATA[Cup]]></cup></language>
                <language id="fa"><level><![CDATA[$2 از $1]]></level></language>)");
    texts->ChangeLanguage("en");
    auto* text = World::Create("text")->AddComponent<LocalizedRtlText>();
    text->SetLocalizationId("twice", "$", "5", false);
    EXPECT_EQ(text->GetText(), "5 + 5");

    text->ClearReplacementConfigurations();
    text->AddReplacementConfiguration("$1", "$2", false);  // a value that looks like a placeholder
    text->AddReplacementConfiguration("$2", "cup", true);
    text->prefix = "<";
    text->suffix = ">";
    text->SetLocalizationId("level", false, false);
    EXPECT_EQ(text->GetText(), "<$2 of Cup>");
    text->ClearReplacementConfigurations();
    text->SetLocalizationId("level", false, false);
    EXPECT_EQ(text->GetText(), "<$2 of Cup>") << "nothing new, nothing done";
    texts->ChangeLanguage("fa");
    EXPECT_EQ(text->GetText(), "<$2 از $1>");

    text->SetText("Sara");
    texts->ChangeLanguage("en");
    EXPECT_EQ(text->GetText(), "Sara");
    text->SetEnabled(false);
    text->SetEnabled(true);
    EXPECT_EQ(text->GetText(), "<$1 of $2>");
}
