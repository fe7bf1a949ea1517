#include "core/storage/PersistentData.h"

#include "engine/base/Text.h"
#include "engine/storage/Settings.h"

namespace Vosk::Core {

using engine::DateTime;
using engine::Settings;

float DefaultPersistentData::GetFloat(std::string_view key, float defaultValue) const {
    return Settings::Shared().GetFloat(key, defaultValue);
}
void DefaultPersistentData::SetFloat(std::string_view key, float value) {
    Settings::Shared().SetFloat(key, value);
}

int DefaultPersistentData::GetInt(std::string_view key, int defaultValue) const {
    return Settings::Shared().GetInt(key, defaultValue);
}
void DefaultPersistentData::SetInt(std::string_view key, int value) {
    Settings::Shared().SetInt(key, value);
}

int64_t DefaultPersistentData::GetLong(std::string_view key, int64_t defaultValue) const {
    std::string text = Settings::Shared().GetText(key);
    int64_t value;
    bool digits = text.find_first_not_of("0123456789") == text.npos;
    return digits && engine::Parse(text, value) ? value : defaultValue;
}
void DefaultPersistentData::SetLong(std::string_view key, int64_t value) {
    Settings::Shared().SetText(key, engine::ToText(value));
}

std::string DefaultPersistentData::GetString(std::string_view key, std::string_view defaultValue) const {
    return Settings::Shared().GetText(key, defaultValue);
}
void DefaultPersistentData::SetString(std::string_view key, std::string_view value) {
    Settings::Shared().SetText(key, value);
}

DateTime DefaultPersistentData::GetUtcDate(std::string_view key) const {
    return {GetLong(key, 0), engine::DateKind::Utc};
}
void DefaultPersistentData::SetUtcDate(std::string_view key, DateTime date) {
    SetLong(key, date.ticks);
}

bool DefaultPersistentData::GetBool(std::string_view key, bool defaultValue) const {
    return GetInt(key, defaultValue) == 1;
}
void DefaultPersistentData::SetBool(std::string_view key, bool value) {
    SetInt(key, value);
}

bool DefaultPersistentData::HasKey(std::string_view key) const {
    return Settings::Shared().Has(key);
}
void DefaultPersistentData::DeleteAll() {
    Settings::Shared().DeleteAll();
}
void DefaultPersistentData::DeleteKey(std::string_view key) {
    Settings::Shared().Delete(key);
}
void DefaultPersistentData::Save() {
    Settings::Shared().Save();
}

}  // namespace Vosk::Core
