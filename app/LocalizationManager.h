#pragma once
// The texts that players read, by language and key. A "translations.xml" in the data folder is used instead of the
// built-in one. It has an element for each language, with its id; in that, an element for each text, whose name is the
// key and whose CDATA is the text.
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
    static inline engine::PerRun<engine::Event<>> LanguageChanged;  // raised when all texts on screen have changed

    // ==== Languages

    const std::string& CurrentLangId() const { return currentLangId_; }
    void SetCurrentLangId(const std::string& langId);  // "en_US" becomes "en-US", a language without texts Persian
    // The first two letters of the current language if exactly that one has texts; else "fa".
    std::string CurrentLangID_TwoChars() const;
    // "en-GB" also counts as defined if "en" is, unless `avoidCheckSubString`.
    bool LanguageIsDefined(std::string_view langId, bool avoidCheckSubString) const;

    void ChangeLanguage(const std::string& langId);  // "system": the device's language
    std::string savedLangId = DefaultLanguageId;     // what the player or --lang chose; may be "system"
    static std::string NextLangId();                 // the language of the next start without --lang
    static std::string GetSystemLangId();            // the device's, as it is now
    static std::string SystemLangId() { return GetSystemLangId(); }

    // ==== Texts

    std::string GetLocaleString(std::string_view key) const { return GetLocaleStringWithLocale(currentLangId_, key); }
    // The key itself if there is no such text. A language without texts uses the language of its first two letters, or
    // else English.
    std::string GetLocaleStringWithLocale(std::string_view locale, std::string_view key) const;
    // Returns false and leaves `text` unchanged if there is no such text, or an empty one.
    bool TryGetLocaleString(std::string_view key, std::string& text) const {
        return TryGetLocaleStringWithLocale(currentLangId_, key, text);
    }
    bool TryGetLocaleStringWithLocale(std::string_view locale, std::string_view key, std::string& text) const;
    void ReloadTexts();
    static std::string LoadFile(const std::string& fileName);  // from the data folder; empty when it can't be read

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
