#include "app/StoredCredentials.h"

#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"

using engine::Settings;

static std::string Path() {
    return engine::Files::DataPath("credentials.json");
}

std::string StoredCredentials::Get(std::string_view name) {
    std::string token = Settings(Path()).GetText(name);
    if (!token.empty()) return token;
    token = Settings::Shared().GetText(name);
    if (!token.empty()) Set(name, token);
    return token;
}

void StoredCredentials::Set(std::string_view name, std::string_view token) {
    Settings credentials(Path());
    if (token.empty())
        credentials.Delete(name);
    else
        credentials.SetText(name, token);
    credentials.Save();
    Settings::Shared().Delete(name);
    Settings::Shared().Save();
}
