#include "screens/menu/debug/Loggy.h"

#include <algorithm>
#include <cstdio>

#include "engine/base/Log.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/storage/Files.h"
#include "ui/text/RichTextTag.h"

using engine::Log;
using engine::Str;

DESCRIBE(Loggy) {
    FIELDS(prefixes, prefixColors);
}

Loggy* Loggy::Instance() {
    return *engine::instanceOf<Loggy>;
}

void Loggy::OnCreate() {
    *engine::instanceOf<Loggy> = this;
    RegisterOwner(Owners::Developer4);
}

void Loggy::RegisterOwner(Owners name) {
    if (name == Owners::Default) return;
    const auto number = static_cast<size_t>(name);
    if (number > std::min(prefixes.size(), prefixColors.size()))
        return Log::Error(Str("Loggy - owner Developer", number, " is not defined in Loggy component"));
    activeOwners_.push_back({name, prefixes[number - 1], prefixColors[number - 1]});
}

// Lines of owners who haven't registered aren't written.
void Loggy::Write(Owners msgOwner, std::string_view color, std::string_view message, Context context) const {
    const auto owner = std::ranges::find(activeOwners_, msgOwner, &LogOwner::owner);
    if (owner == activeOwners_.end()) return;
    Log::Info(Str("<color=#", RichTextTag::colorToHex(owner->prefixColor), ">", owner->prefix,
                  " </color><color=", color, ">", message, "</color>", context ? " " + context->Path() : ""));
}

void Loggy::AddFileToLog(const std::string& key, const std::string& fileName) {
    if (!filesDict_.emplace(key, fileName).second) Log::Error("Loggy - file " + key + " is there already");
}

void Loggy::LogToFile(const std::string& key, std::string_view message) const {
    const auto file = filesDict_.find(key);
    if (file == filesDict_.end()) return Log::Error("Loggy - file " + key + " doesn't exists");
    const engine::DateTime::Parts now = engine::DateTime::Now().GetParts();
    char time[64];
    std::snprintf(time, sizeof time, "%04d-%02d-%02d %02d:%02d", now.year, now.month, now.day, now.hour, now.minute);
    const std::string path = engine::Files::DataPath(file->second + ".txt");
    std::string lines;
    engine::Files::Read(path, lines);
    engine::Files::Write(path, Str(lines, time, " - ", message, "\n"));
}
