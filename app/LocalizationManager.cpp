#include "app/LocalizationManager.h"

#include "config/BuiltInFiles.h"
#include "core/Order.h"
#include "core/text/StringUtils.h"
#include "engine/base/Log.h"
#include "engine/base/Xml.h"
#include "engine/program/Program.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/ui/Text.h"

using namespace engine;

static const auto type =
    engine::Describe<LocalizationManager>("LocalizationManager")
        .CreateOrder(CreateRank::Translations)
        .Field("currentLangId", &LocalizationManager::currentLangId)
        .Method("ChangeLanguage", &LocalizationManager::ChangeLanguage);
static PerRun<Ref<LocalizationManager>> instance;

LocalizationManager* LocalizationManager::Instance() {
    return *instance;
}

void LocalizationManager::OnCreate() {
    *instance = this;
    if (const std::string& asked = Program::Options().language; !asked.empty()) currentLangId = asked;
    Vosk::Core::StringUtils::IsPersianLanguageCheck = [] { return *instance && (*instance)->currentLangId == "fa"; };
    ReloadTexts();
}

void LocalizationManager::ShowTexts() const {
    Text::SetTranslator([](const std::string& key) { return *instance ? (*instance)->GetLocaleString(key) : key; });
    for (SceneObject* root : World::Roots()) root->Broadcast("SyncLanguageLayout");
}

std::string LocalizationManager::CurrentLangID_TwoChars() const {
    std::string id = Lower(currentLangId);
    return strings_.contains(id) ? id.substr(0, 2) : DefaultLanguageId;
}

void LocalizationManager::ChangeLanguage(const std::string& langId) {
    std::string id = Replace(Lower(langId), "_", "-");
    currentLangId = strings_.contains(id) || strings_.contains(id.substr(0, 2)) ? id : DefaultLanguageId;
    savedLangId = langId;
    ShowTexts();
}

static bool Parse(const std::string& text, const char* whose, XmlElement& root) {
    std::string error;
    if (ParseXml(text, root, &error)) return true;
    Log::Error(Str("[LocalizationManager] ", whose, " translations.xml: ", error));
    return false;
}

void LocalizationManager::ReloadTexts() {
    std::string text;
    XmlElement root;
    bool isLoaded = Files::ReadText(Files::DataPath("translations.xml"), text) && Parse(text, "the downloaded", root);
    if (!isLoaded && !Parse(BuiltInFiles::Read("translations.xml"), "the built-in", root)) return;
    strings_.clear();
    for (const XmlElement& language : root.children) {
        const std::string* id = language.Attribute("id");
        if (!id || strings_.contains(*id)) {
            Log::Warning(Str("[LocalizationManager] line ", language.line, ": a language without an id of its own"));
            continue;
        }
        Texts& texts = strings_[*id];
        for (const XmlElement& entry : language.children) {
            if (texts.contains(entry.name))
                Log::Warning(Str("[LocalizationManager] duplicate key '", entry.name, "' in language '", *id, "'"));
            else
                texts.Set(entry.name, entry.text);
        }
    }
    ShowTexts();
}

const LocalizationManager::Texts* LocalizationManager::TextsOf(std::string_view locale) const {
    std::string id = Lower(locale);
    if (const Texts* texts = strings_.Find(id)) return texts;
    if (const Texts* texts = strings_.Find(id.substr(0, 2))) return texts;
    return strings_.Find("en");
}

std::string LocalizationManager::GetLocaleStringWithLocale(std::string_view locale, std::string_view key) const {
    const Texts* texts = TextsOf(locale);
    const std::string* text = texts ? texts->Find(key) : nullptr;
    if (!text) return std::string(key);
    return text->empty() ? std::string(key) + " (empty)" : *text;
}
