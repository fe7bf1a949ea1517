#include "engine/storage/Settings.h"

#include <memory>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "engine/storage/Files.h"

namespace engine {

static std::unique_ptr<Settings>& SharedSlot() {
    static std::unique_ptr<Settings> settings;
    return settings;
}

Settings& Settings::Shared() {
    std::unique_ptr<Settings>& settings = SharedSlot();
    if (!settings) settings = std::make_unique<Settings>(Files::DataPath("settings.json"));
    return *settings;
}
void Settings::RestartShared() {
    SharedSlot().reset();
}

void Settings::FlushShared(bool inAnyCase) {
    Settings* settings = SharedSlot().get();
    if (!settings) return;
    if (!inAnyCase) return settings->FlushAside();
    settings->Save();
    settings->Flush();
}

static std::string FreeNameFor(const std::string& path) {
    std::string name = path + ".damaged";
    for (int i = 2; Files::IsFile(name); ++i) name = Str(path, ".damaged", i);
    return name;
}

Settings::Settings(std::string path) : path_(std::move(path)) {
    std::string text, error;
    if (!Files::ReadSaved(path_, text)) return;
    Json read;
    if (ParseJson(text, read, &error)) {
        if (read.IsObject()) {
            values_ = read.Object();
            return;
        }
        error = "no object";
    }
    std::string aside = FreeNameFor(path_);
    Log::Error(Str("The settings in ", path_, " are damaged (", error, "); they are kept as ", aside));
    if (!Files::Move(path_, aside, &error)) Log::Error(error);
}

int Settings::GetInt(std::string_view key, int otherwise) const {
    const Json* value = values_.Find(key);
    return value ? static_cast<int>(value->Integer(otherwise)) : otherwise;
}

float Settings::GetFloat(std::string_view key, float otherwise) const {
    const Json* value = values_.Find(key);
    return value && value->Kind() == JsonKind::Double ? static_cast<float>(value->Number()) : otherwise;
}

std::optional<std::string> Settings::FindText(std::string_view key) const {
    const Json* value = values_.Find(key);
    return value && value->IsText() ? std::optional(value->Text()) : std::nullopt;
}

std::string Settings::GetText(std::string_view key, std::string_view otherwise) const {
    return FindText(key).value_or(std::string(otherwise));
}

void Settings::Set(std::string_view key, Json value) {
    const Json* old = values_.Find(key);
    if (old && *old == value) return;
    values_.Set(std::string(key), std::move(value));
    changed_ = true;
}

void Settings::DeleteAll() {
    changed_ |= !values_.empty();
    values_.clear();
}

void Settings::FlushAside() {
    if (writing_.valid() && !Workers::HasEnded(writing_)) return;
    AwaitWriting();
    if (!std::exchange(saving_, false) || !std::exchange(changed_, false)) return;
    writing_ = Workers::Start([path = path_, text = Json(values_).WritePretty() + "\n"] {
        std::string error;
        const bool written = Files::Write(path, text, &error);
        if (!written) Log::Error(Str("The settings are not saved: ", error));
        return written;
    });
}

void Settings::AwaitWriting() {
    if (writing_.valid()) changed_ |= !writing_.get();
}

bool Settings::Flush() {
    AwaitWriting();
    FlushAside();
    AwaitWriting();
    return !changed_;
}

}  // namespace engine
