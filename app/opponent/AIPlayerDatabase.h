#pragma once
// Names of bots by language: content/settings/AIPlayerDatabase.xml.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"

struct LanguageBotNamesEntry {
    std::string languageId;
    std::vector<std::string> names;
};

struct AIPlayerDatabaseSO {
    std::vector<std::string> defaultNames = {"ai"};
    std::vector<LanguageBotNamesEntry> entries;
    // The women among the names of all languages, and among the names of PlayerAvatars.
    std::vector<std::string> womensNames = {}, womensAvatars = {};
    // By avatar: tags of the skin, hair and so on that make a figure look like it.
    engine::OrderedMap<std::string, std::vector<std::string>> faces = {};

    // For "pt-br", the names of "pt-br", else of "pt", else the default ones. Never empty.
    const std::vector<std::string>& GetNamesForLanguage(std::string_view languageId) const;
    std::string GetRandomName(std::string_view languageId, std::string_view excludeName) const;
    bool IsForeignName(std::string_view languageId, std::string_view name) const;  // only other languages have it
};

class AIPlayerDatabase {
public:
    static constexpr const char* ResourcesPath = "AIPlayerDatabase";
    static constexpr const char* SupportedLanguageIds[] = {"en", "de", "es", "fr", "it", "pt", "ru", "tr", "fa"};

    static const AIPlayerDatabaseSO& Current();  // from the content; without that, the only name is "ai"
    static std::optional<AIPlayerDatabaseSO> LoadInstance();
    static void SetInstance(AIPlayerDatabaseSO database);

    static std::string ResolveLanguageId(std::string_view languageId);  // empty: the current language
    static std::string GetRandomName(std::string_view excludeName = {}, std::string_view languageId = {});
    static bool IsForeignName(std::string_view name) { return Current().IsForeignName(ResolveLanguageId({}), name); }
    static bool IsWomansName(std::string_view name);
    static std::vector<int> AvatarsFor(std::string_view name);       // indices of pictures that fit it; never empty
    static const std::vector<std::string>* FaceOf(int avatarIndex);  // nullptr if no figure can look like it
};
