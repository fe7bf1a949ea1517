#include "app/LocalizationManager.h"

#include "app/GameManager.h"
#include "config/BuiltInFiles.h"
#include "core/native/PluginsUtils.h"
#include "core/Order.h"
#include "core/text/StringUtils.h"
#include "engine/base/Log.h"
#include "engine/base/Xml.h"
#include "engine/program/Program.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Text.h"
#include "ui/text/LanguageFontConfig.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(LocalizationManager) {
    type.CreateOrder(CreateRank::Translations);
    FIELDS(languageFontConfig);
    PROPERTIES(CurrentLangId);
    METHODS(ChangeLanguage);
}

LocalizationManager* LocalizationManager::Instance() {
    return *instanceOf<LocalizationManager>;
}

void LocalizationManager::OnCreate() {
    *instanceOf<LocalizationManager> = this;
    const std::string& asked = Program::Options().language;
    savedLangId = asked.empty() ? NextLangId() : asked;
    Vosk::Core::StringUtils::IsPersianLanguageCheck = [] {
        return *instanceOf<LocalizationManager> && (*instanceOf<LocalizationManager>)->CurrentLangID_TwoChars() == "fa";
    };
    ReloadTexts();
    PreloadLetters();
}

// ---- Languages

bool LocalizationManager::LanguageIsDefined(std::string_view langId, bool avoidCheckSubString) const {
    std::string id = Lower(langId);
    return strings_.contains(id) || (id.size() >= 3 && !avoidCheckSubString && strings_.contains(id.substr(0, 2)));
}

void LocalizationManager::SetCurrentLangId(const std::string& langId) {
    std::string id = Replace(langId, "_", "-");
    currentLangId_ = LanguageIsDefined(id, false) ? id : DefaultLanguageId;
}

std::string LocalizationManager::CurrentLangID_TwoChars() const {
    std::string id = Lower(currentLangId_);
    return strings_.contains(id) ? id.substr(0, 2) : DefaultLanguageId;
}

std::string LocalizationManager::NextLangId() {
    return Settings::Shared().GetText("language", DefaultLanguageId);
}

std::string LocalizationManager::GetSystemLangId() {
    return PluginsUtils::GetLocale();
}

// "system" means the device's language, or English if that has no texts: the list of languages shows the same flag.
std::string LocalizationManager::MeantBy(const std::string& langId) const {
    if (langId != "system") return langId;
    const std::string device = GetSystemLangId();
    return LanguageIsDefined(device, false) ? Replace(device, "_", "-") : "en";
}

void LocalizationManager::ChangeLanguage(const std::string& langId) {
    SetCurrentLangId(MeantBy(langId));
    ShowTexts();
    if (GameManager* game = GameManager::Instance()) game->OnChangeLanguage();
    LanguageChanged->Invoke();
    savedLangId = langId;
    Settings::Shared().SetText("language", langId);
    Settings::Shared().Save();
}

void LocalizationManager::OnApplicationPause(bool paused) {
    UIRoot* screens = UIRoot::Instance();
    if (paused || !GameManager::Instance() || !screens) return;
    if (savedLangId == "system" && currentLangId_ != MeantBy("system")) ChangeLanguage("system");
    if (screens->languagePanel.IsActive()) screens->ShowLanguagePanel();
}

void LocalizationManager::ShowTexts() const {
    Text::SetTranslator([](const std::string& key) {
        return *instanceOf<LocalizationManager> ? (*instanceOf<LocalizationManager>)->GetLocaleString(key) : key;
    });
    for (SceneObject* root : World::Roots()) root->Broadcast("SyncLanguageLayout");
}

// Draws all letters once, so that no screen has to wait for them.
void LocalizationManager::PreloadLetters() const {
    static constexpr std::string_view kCommon = "0123456789!@#$%&*()-_+=`[]{}:;\"'<>,.?/ ";
    std::string language = CurrentLangID_TwoChars();
    std::string_view alphabet = language == "tr"   ? "AaBbCcÇçDdEeFfGgĞğHhIıİiJjKkLlMmNnOoÖöPpRrSsŞşTtUuÜüVvYyZz"
                                : language == "ru" ? "АаБбВвГгДдЕеЁёЖжЗзИиЙйКкЛлМмНнОоПпРрСсТтУуФфХхЦцЧчШшЭэЮЯ"
                                : language == "fa" ? "آابپتثجچحخدذرزژسشصضطظعغفقکگلمنوهیئيئةأإؤءًٌٍَُِّْپچژکگی"
                                                   : "¡¿abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
    TextStyle style;
    for (FontFamily font : {FontFamily::Text, FontFamily::Headline}) {
        style.font = font;
        TextLayout(Str(kCommon, alphabet), style);
    }
}

// ---- Texts

void LocalizationManager::ReloadTexts() {
    const std::string text = LoadFile("translations.xml");
    const bool isDownloaded = !text.empty() && ReadTexts(text);
    if (!isDownloaded && !ReadTexts(BuiltInFiles::Read("translations.xml"))) return;
    SetCurrentLangId(MeantBy(savedLangId));
    ShowTexts();
}

std::string LocalizationManager::LoadFile(const std::string& fileName) {
    const std::string path = Files::DataPath(fileName);
    std::string text, error;
    if (!Files::IsFile(path) || Files::ReadText(path, text, &error)) return text;
    Log::Warning(
        Str("LocalizationManager: failed to read '", path, "', falling back to bundled localization. ", error));
    return {};
}

bool LocalizationManager::ReadTexts(const std::string& text) {
    XmlElement root;
    std::string error;
    if (!ParseXml(text, root, &error)) {
        Log::Error(Str("LocalizationManager: failed to parse translations XML. ", error));
        return false;
    }
    strings_.clear();
    for (const XmlElement& language : root.children) {
        const std::string* id = language.Attribute("id");
        if (!id) continue;
        if (strings_.contains(*id)) {
            Log::Warning(Str("LocalizationManager: duplicate language id '", *id, "', keeping first."));
            continue;
        }
        Texts& texts = strings_[*id];
        for (const XmlElement& entry : language.children) {
            if (texts.contains(entry.name))
                Log::Warning(Str("LocalizationManager: duplicate key '", entry.name, "' in language '", *id,
                                 "', keeping first value."));
            else
                texts.Set(entry.name, entry.cdata);
        }
    }
    return true;
}

const std::string* LocalizationManager::Find(std::string_view locale, std::string_view key) const {
    std::string id = Lower(locale);
    const Texts* texts = strings_.Find(id);
    if (!texts && id.size() > 2) texts = strings_.Find(id.substr(0, 2));
    if (!texts) texts = strings_.Find("en");
    return texts ? texts->Find(key) : nullptr;
}

std::string LocalizationManager::GetLocaleStringWithLocale(std::string_view locale, std::string_view key) const {
    const std::string* text = Find(locale, key);
    if (!text && !key.empty()) Log::Error(Str("there is no text '", key, "' in ", locale));
    if (!text) return std::string(key);
    return text->empty() ? std::string(key) + " (empty)" : *text;
}

bool LocalizationManager::TryGetLocaleStringWithLocale(std::string_view locale, std::string_view key,
                                                       std::string& text) const {
    const std::string* found = Find(locale, key);
    if (found && !found->empty()) text = *found;
    return found && !found->empty();
}
