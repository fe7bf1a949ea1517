#include "app/StoredCredentials.h"

#include <memory>

#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"

using engine::Settings;

// Held in memory too: where the disk is full, the player still has his tokens until the game ends.
static Settings& Credentials() {
    static std::unique_ptr<Settings> credentials;
    static std::string path;
    if (std::string now = engine::Files::DataPath("credentials.json"); path != now) {
        path = std::move(now);
        credentials = std::make_unique<Settings>(path);
    }
    return *credentials;
}

std::string StoredCredentials::Get(std::string_view name) {
    std::string token = Credentials().GetText(name);
    if (!token.empty()) return token;
    token = Settings::Shared().GetText(name);
    if (!token.empty()) Set(name, token);
    return token;
}

void StoredCredentials::Set(std::string_view name, std::string_view token) {
    Settings& credentials = Credentials();
    if (token.empty())
        credentials.Delete(name);
    else
        credentials.SetText(name, token);
    credentials.Save();
    if (!credentials.Flush() && !token.empty()) return;  // the only copy on disk may be the one in the other settings
    Settings::Shared().Delete(name);
    Settings::Shared().Save();
}

void StoredCredentials::SaveAgain() {
    Credentials().Save();
    Credentials().Flush();
}
