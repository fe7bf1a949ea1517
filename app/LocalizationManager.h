#pragma once
// The texts that players read, by language and key. A "translations.xml" in the data folder comes before the built-in
// one: an element for each language, with its id, and in it one for each text, named as the key, the text being CDATA.
//
// Texts may hold "$", or "$1" and "$2", for what is filled in (LocalizedRtlText.h). The game starts in Persian, and
// keeps the language that the player chooses.
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"

class LanguageFontConfig;

class LocalizationManager : public engine::Component {
public:
    static constexpr const char* DefaultLanguageId = "fa";

    engine::Ref<LanguageFontConfig> languageFontConfig;  // set by the scene, when languages have fonts of their own

    static LocalizationManager* Instance();
    static inline engine::PerRun<engine::Event<>> LanguageChanged;  // all texts on screen have followed by then

    // ==== Languages

    const std::string& CurrentLangId() const { return currentLangId_; }
    void SetCurrentLangId(const std::string& langId);  // "en_US" becomes "en-US"; one without texts Persian
    // The first two letters of the current language, as long as there are texts for exactly that one; else "fa".
    std::string CurrentLangID_TwoChars() const;
    // Also where there are texts for its first two letters, unless that is to be avoided.
    bool LanguageIsDefined(std::string_view langId, bool avoidCheckSubString) const;

    void ChangeLanguage(const std::string& langId);  // "system": that of the device
    std::string savedLangId = DefaultLanguageId;     // what the player or --lang chose; may be "system"
    static std::string NextLangId();                 // what the next start speaks without --lang
    static std::string GetSystemLangId();            // the device's, as it is now
    static std::string SystemLangId() { return GetSystemLangId(); }

    // ==== Texts

    std::string GetLocaleString(std::string_view key) const { return GetLocaleStringWithLocale(currentLangId_, key); }
    // The key itself where there is no such text. A language without texts gives those of its first two letters, or
    // English ones.
    std::string GetLocaleStringWithLocale(std::string_view locale, std::string_view key) const;
    // False, and nothing changed, where there is none or an empty one.
    bool TryGetLocaleString(std::string_view key, std::string& text) const {
        return TryGetLocaleStringWithLocale(currentLangId_, key, text);
    }
    bool TryGetLocaleStringWithLocale(std::string_view locale, std::string_view key, std::string& text) const;
    void ReloadTexts();
    static std::string LoadFile(const std::string& fileName);  // of the data folder; empty when it can't be read

    void OnCreate() override;
    void OnApplicationPause(bool paused) override;

private:
    using Texts = engine::OrderedMap<std::string, std::string>;
    std::string MeantBy(const std::string& langId) const;
    const std::string* Find(std::string_view locale, std::string_view key) const;
    bool ReadTexts(const std::string& text);
    void ShowTexts() const;
    void PreloadLetters() const;

    engine::OrderedMap<std::string, Texts> strings_;
    std::string currentLangId_ = DefaultLanguageId;
};
