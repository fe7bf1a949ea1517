#include "app/opponent/AIPlayerDatabase.h"

#include <algorithm>

#include "app/GameUtils.h"
#include "app/LocalizationManager.h"
#include "app/PlayerAvatars.h"
#include "app/settings/GameSettings.h"
#include "app/settings/SettingsAsset.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"

using namespace engine;

const std::vector<std::string>& AIPlayerDatabaseSO::GetNamesForLanguage(std::string_view languageId) const {
    static const std::vector<std::string> nameless = {"ai"};
    auto find = [&](std::string_view id) -> const LanguageBotNamesEntry* {
        for (const LanguageBotNamesEntry& entry : entries)
            if (!id.empty() && SameIgnoringCase(entry.languageId, id)) return &entry;
        return nullptr;
    };
    const LanguageBotNamesEntry* entry = find(Replace(std::string(languageId), "_", "-"));
    if (!entry) entry = find(languageId.substr(0, 2));
    if (entry && !entry->names.empty()) return entry->names;
    return defaultNames.empty() ? nameless : defaultNames;
}

std::string AIPlayerDatabaseSO::GetRandomName(std::string_view languageId, std::string_view excludeName) const {
    const std::vector<std::string>& names = GetNamesForLanguage(languageId);
    for (int tries = names.size() > 1 ? 10 : 0; tries > 0; --tries) {
        const std::string& name = GameUtils::Random(names);
        if (excludeName.empty() || !SameIgnoringCase(name, excludeName)) return name;
    }
    return names[0];
}

bool AIPlayerDatabaseSO::IsForeignName(std::string_view languageId, std::string_view name) const {
    const auto has = [&](const std::vector<std::string>& names) { return std::ranges::count(names, name) > 0; };
    return !has(GetNamesForLanguage(languageId)) && std::ranges::any_of(entries, has, &LanguageBotNamesEntry::names);
}

static PerRun<std::optional<AIPlayerDatabaseSO>> botNames;

const AIPlayerDatabaseSO& AIPlayerDatabase::Current() {
    if (!*botNames) *botNames = LoadInstance().value_or(AIPlayerDatabaseSO());
    return **botNames;
}

std::optional<AIPlayerDatabaseSO> AIPlayerDatabase::LoadInstance() {
    SettingsAsset asset(ResourcesPath);
    if (!asset) return {};
    AIPlayerDatabaseSO database;
    for (const XmlElement& list : asset.Root().children) {
        const std::string* language = list.Attribute("language");
        if (!language) continue;
        std::vector<std::string> names;
        for (const XmlElement& group : list.children) {
            const bool areWomen = group.name == "women";
            if (areWomen && !GameSettings::IncludeWomen()) continue;
            for (const std::string& name : SettingsAsset::ListOf(group)) {
                names.push_back(name);
                if (areWomen) database.womensNames.push_back(name);
            }
        }
        database.entries.push_back({*language, names});
        if (list.Attribute("default")) database.defaultNames = names;
    }
    database.womensAvatars = asset.List("womensAvatars");
    for (const XmlElement& face : asset.Root().children)
        if (const std::string* avatar = face.Attribute("avatar"))
            database.faces.Set(*avatar, SettingsAsset::ListOf(face));
    return database;
}

void AIPlayerDatabase::SetInstance(AIPlayerDatabaseSO database) {
    *botNames = std::move(database);
}

std::string AIPlayerDatabase::ResolveLanguageId(std::string_view languageId) {
    if (!languageId.empty()) return std::string(languageId);
    const LocalizationManager* texts = LocalizationManager::Instance();
    return texts ? texts->CurrentLangID_TwoChars() : "en";
}

std::string AIPlayerDatabase::GetRandomName(std::string_view excludeName, std::string_view languageId) {
    return Current().GetRandomName(ResolveLanguageId(languageId), excludeName);
}

bool AIPlayerDatabase::IsWomansName(std::string_view name) {
    return std::ranges::count(Current().womensNames, name) > 0;
}

std::vector<int> AIPlayerDatabase::AvatarsFor(std::string_view name) {
    const bool isWoman = IsWomansName(name);
    std::vector<int> fitting;
    for (int index = 0; index < PlayerAvatars::Count(); ++index) {
        const std::string face = PlayerAvatars::Get(index)->Name();
        const auto isThis = [&](const std::string& avatar) { return face.ends_with(avatar); };
        if (std::ranges::any_of(Current().womensAvatars, isThis) == isWoman) fitting.push_back(index);
    }
    return fitting.empty() ? std::vector{0} : fitting;
}

const std::vector<std::string>* AIPlayerDatabase::FaceOf(int avatarIndex) {
    const std::string avatar = PlayerAvatars::Get(avatarIndex)->Name();
    return Current().faces.Find(avatar.substr(avatar.rfind('/') + 1));
}
