#pragma once
// The texts that players read, by language and key. A "translations.xml" in the data folder comes before the built-in
// one: an element for each language, with its id, and in it one for each text, named as the key.
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

class LocalizationManager : public engine::Component {
public:
    static constexpr const char* DefaultLanguageId = "fa";

    static LocalizationManager* Instance();

    std::string currentLangId = DefaultLanguageId;
    std::string savedLangId = DefaultLanguageId;  // what the player chose; may be "system"

    // The first two letters of the current language, as long as there are texts for it; else "fa".
    std::string CurrentLangID_TwoChars() const;
    void ChangeLanguage(const std::string& langId);  // an unknown one becomes Persian; all texts on screen follow

    std::string GetLocaleString(std::string_view key) const { return GetLocaleStringWithLocale(currentLangId, key); }
    // The key itself where there is no such text.
    std::string GetLocaleStringWithLocale(std::string_view locale, std::string_view key) const;
    void ReloadTexts();

    void OnCreate() override;

private:
    void ShowTexts() const;

    using Texts = engine::OrderedMap<std::string, std::string>;
    const Texts* TextsOf(std::string_view locale) const;  // or of its first two letters, or English

    engine::OrderedMap<std::string, Texts> strings_;
};
