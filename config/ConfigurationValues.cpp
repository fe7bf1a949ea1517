#include "config/ConfigurationValues.h"

#include <charconv>

#include "analytics/VazizoABTests.h"
#include "app/GameUtils.h"
#include "config/KVMapHolderManager.h"
#include "core/text/StringExtensions.h"
#include "engine/base/Math.h"
#include "engine/scene/DateTime.h"

using namespace engine;

static const Json none("none");

// Reads the first `count` parts; invalid ones become 0. Returns false if one is invalid, or if there are too few.
static bool ParseFloats(const std::vector<std::string>& parts, float* numbers, size_t count) {
    if (parts.size() < count) return false;
    bool good = true;
    for (size_t i = 0; i < count; ++i) good = ConfigurationValues::TryParseConfigFloat(parts[i], numbers[i]) && good;
    return good;
}

Color Color32::ToColor() const {
    return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
}

// ---- For parse steps

void ConfigurationValues::WalkSection(Key section, void (*call)(const void* action, const Json& entry),
                                      const void* action) const {
    const Json& list = latestConfiguration[section];
    int number = 0;
    try {
        if (!list.IsList()) throw ConfigError(HasSection(section) ? "is no list" : "is missing");
        for (const Json& entry : list.List()) {
            if (!entry.IsObject()) throw ConfigError("is no object");
            call(action, entry);
            ++number;
        }
    } catch (ConfigError& error) {
        error.At(std::string(section), list.IsList() ? number : -1);
        throw;
    }
}

int ConfigurationValues::WholeNumber(const Json& value, Key name) {
    int result = 0;
    if (!ConvertToInt(value, result))
        throw ConfigError(Str("'", TextOf(value), "' is no whole number"), std::string(name));
    return result;
}

int ConfigurationValues::RequiredInt(Key param, const Json& table) const {
    return WholeNumber(ExtractValue(param, table), param);
}

int ConfigurationValues::IntOrZero(Key param, const Json& table) const {
    return ExtractValue(param, table).Text() == "none" ? 0 : RequiredInt(param, table);
}

std::string ConfigurationValues::RequiredText(Key param, const Json& table) const {
    const Json& value = ExtractValue(param, table);
    if (!value.IsText()) throw ConfigError("is no text", std::string(param));
    return value.Text();
}

std::string ConfigurationValues::TextOrNothing(Key param, const Json& table) const {
    return ExtractValue(param, table).Text();
}

void ConfigurationValues::FailOnEnum(Key param, const Json& table) const {
    throw ConfigError(Str("there is no '", ExtractValue(param, table).Text(), "'"), std::string(param));
}

// ---- Raw values

const Json* ConfigurationValues::Find(Key key, const Json& list) const {
    const JsonObject& entry = list[key].Object();
    if (const Json* value = entry.Find("_value")) return value;
    const Json* shared = entry.Find("_key");
    return shared ? latestValueMap.Object().Find(TextOf(*shared)) : nullptr;
}

const Json& ConfigurationValues::ExtractValue(Key key, const Json& list) const {
    const Json* value = Find(key, list);
    return value ? *value : none;
}

bool ConfigurationValues::HasValue(Key key, const Json& list) const {
    const Json* value = Find(key, list);
    return value && !value->IsNull();
}

std::string ConfigurationValues::ExtractAsString(Key key, const Json& list) const {
    const Json* value = Find(key, list);
    return value ? TextOf(*value) : "";
}

std::string ConfigurationValues::ExtractNullableString(Key key, const Json& list) const {
    const Json* value = Find(key, list);
    return value ? value->Text() : "";
}

std::string ConfigurationValues::TextOf(const Json& value) {
    switch (value.Kind()) {
        case JsonKind::Text:
            return value.Text();
        case JsonKind::Bool:
            return value.Bool() ? "True" : "False";
        case JsonKind::Integer:
            return ToText(value.Integer());
        case JsonKind::Double:
            return ToText(value.Number());
        case JsonKind::Null:
            return "";
        default:
            return value.WriteCompact();
    }
}

// ---- With a default

bool ConfigurationValues::ConvertToInt(const Json& value, int& result) {
    switch (value.Kind()) {
        case JsonKind::Text:
            return Parse(value.Text(), result);
        case JsonKind::Null:
            return result = 0, true;
        case JsonKind::Bool:
            return result = value.Bool(), true;
        case JsonKind::Integer:
        case JsonKind::Double: {
            double whole = Round(value.Number());
            result = RoundToInt(whole);
            return result == whole;
        }
        default:
            return false;
    }
}

bool ConfigurationValues::ConvertToFloat(const Json& value, float& result) {
    double number = value.Number(value.Bool());
    if (value.IsText()) {
        std::string text = value.Text();
        size_t fraction = std::min(text.find_first_of(".eE"), text.size());
        if (!Parse(Replace(text.substr(0, fraction), ",", "") + text.substr(fraction), number)) return false;
    }
    if (value.IsList() || value.IsObject()) return false;
    result = static_cast<float>(number);
    return true;
}

int ConfigurationValues::ExtractIntFromDictionary(Key paramName, const Json& dictionary, int defaultValue) const {
    int result;
    return ConvertToInt(ExtractValue(paramName, dictionary), result) ? result : defaultValue;
}

float ConfigurationValues::ExtractFloatFromDictionary(Key paramName, const Json& dictionary, float defaultValue) const {
    float result;
    return TryParseConfigFloat(ExtractAsString(paramName, dictionary), result) ? result : defaultValue;
}

static bool IsTrue(std::string_view text) {
    return SameIgnoringCase(Trim(text), "true");
}
static bool IsFalse(std::string_view text) {
    return SameIgnoringCase(Trim(text), "false");
}

static bool BoolOf(std::string_view text, bool defaultValue) {
    if (text.empty() || text == "none") return defaultValue;
    return IsTrue(text) || text == "1";
}

bool ConfigurationValues::ExtractBoolFromDictionary(Key paramName, const Json& dictionary, bool defaultValue) const {
    return BoolOf(ExtractAsString(paramName, dictionary), defaultValue);
}

std::string ConfigurationValues::ExtractStringFromDictionary(Key paramName, const Json& dictionary,
                                                             Key defaultValue) const {
    std::string text = ExtractNullableString(paramName, dictionary);
    return text.empty() || text == "none" ? std::string(defaultValue) : text;
}

std::optional<bool> ConfigurationValues::ExtractNullableYesOrNoFromDictionary(Key paramName,
                                                                              const Json& dictionary) const {
    std::string text = Lower(ExtractNullableString(paramName, dictionary));
    return text == "yes" ? std::optional(true) : text == "no" ? std::optional(false) : std::nullopt;
}

bool ConfigurationValues::ExtractYesOrNoFromDictionary(Key paramName, const Json& dictionary, bool defaultValue) const {
    return ExtractNullableYesOrNoFromDictionary(paramName, dictionary).value_or(defaultValue);
}

std::optional<bool> ConfigurationValues::ExtractNullableBoolFromDictionary(Key paramName,
                                                                           const Json& dictionary) const {
    std::string text = ExtractNullableString(paramName, dictionary);
    if (IsTrue(text) || text == "1") return true;
    if (IsFalse(text) || text == "0") return false;
    return std::nullopt;
}

Color32 ConfigurationValues::ExtractColorFromString(Key paramName, const Json& dictionary) const {
    std::string text = ExtractAsString(paramName, dictionary);
    std::vector<std::string> parts = Split(text, ',');
    if (parts.size() < 3) return ExtractColorFromString(text);
    float numbers[4] = {0, 0, 0, 255};
    if (!ParseFloats(parts, numbers, std::min<size_t>(parts.size(), 4))) return {};
    auto byte = [&](int i) { return static_cast<uint8_t>(RoundToInt(Clamp(numbers[i], 0.0f, 255.0f))); };
    return {byte(0), byte(1), byte(2), byte(3)};
}

Rect ConfigurationValues::ExtractRectFromDictionary(Key paramName, const Json& dictionary, Rect defaultValue) const {
    float n[4];
    if (!ParseFloats(Split(ExtractAsString(paramName, dictionary), ','), n, 4)) return defaultValue;
    return {n[0], n[1], n[2], n[3]};
}

Vector2 ConfigurationValues::ExtractVector2FromString(Key paramName, const Json& dictionary) const {
    float n[2] = {0, 0};
    ParseFloats(Split(ExtractNullableString(paramName, dictionary), '_'), n, 2);
    return {n[0], n[1]};
}

Vector3 ConfigurationValues::ExtractVector3FromString(Key paramName, const Json& dictionary) const {
    float n[3] = {1, 1, 1};
    ParseFloats(Split(ExtractNullableString(paramName, dictionary), '_'), n, 3);
    return {n[0], n[1], n[2]};
}

Vector4 ConfigurationValues::ExtractVector4FromString(Key paramName, const Json& dictionary) const {
    std::vector<std::string> parts = Split(ExtractNullableString(paramName, dictionary), '_');
    if (parts.size() < 4) parts = std::vector(4, parts[0]);
    float n[4];
    ParseFloats(parts, n, 4);
    return {n[0], n[1], n[2], n[3]};
}

std::optional<DateTime> ConfigurationValues::ExtractGDateFromDictionary(Key paramName, const Json& dictionary) const {
    float days = ExtractFloatFromDictionary(paramName, dictionary, 0);
    return days > 0 ? std::optional(ExtractGDateFromFloat(days)) : std::nullopt;
}

std::vector<int> ConfigurationValues::extractIntArrayFromDictionary(Key paramName, const Json& dictionary) const {
    if (!HasKey(paramName, dictionary)) return {};
    const Json& value = ExtractValue(paramName, dictionary);
    if (value.IsText()) return extractIntArrayFromString(value.Text());
    return {ExtractIntFromDictionary(paramName, dictionary, 0)};
}

std::vector<float> ConfigurationValues::extractFloatArrayFromDictionary(Key paramName, const Json& dictionary) const {
    if (!HasKey(paramName, dictionary)) return {};
    const Json& value = ExtractValue(paramName, dictionary);
    if (value.IsText()) return extractFloatArrayFromString(value.Text());
    return {ExtractFloatFromDictionary(paramName, dictionary, 0)};
}

std::vector<std::string> ConfigurationValues::extractStringArrayFromDictionary(Key paramName,
                                                                               const Json& dictionary) const {
    if (!HasKey(paramName, dictionary) || !ExtractValue(paramName, dictionary).IsText()) return {};
    return extractStringArrayFromString(ExtractValue(paramName, dictionary).Text());
}

// ---- Getters

float ConfigurationValues::NumberOr(Key param, const Json& table, float defaultValue) const {
    float result;
    return ConvertToFloat(ExtractValue(param, table), result) ? result : defaultValue;
}

bool ConfigurationValues::SwitchOr(Key param, const Json& table, bool defaultValue) const {
    const std::string& text = ExtractValue(param, table).Text();
    return text.empty() ? defaultValue : IsTrue(text);
}

std::string ConfigurationValues::TextOr(Key param, const Json& table, const char* defaultValue) const {
    const std::string& text = ExtractValue(param, table).Text();
    return text.empty() ? defaultValue : text;
}

Json ConfigurationValues::LastTable(Key section) const {
    const JsonList& tables = latestConfiguration[section].List();
    return !tables.empty() && tables.back().IsObject() ? tables.back() : Json(JsonObject());
}

// ---- Conversions of texts

bool ConfigurationValues::TryParseConfigFloat(std::string_view value, float& result) {
    result = 0;
    return Parse(value, result);
}

float ConfigurationValues::ParseConfigFloat(std::string_view value) {
    float result;
    if (!TryParseConfigFloat(value, result)) throw ConfigError(Str("'", value, "' is no number"));
    return result;
}

std::vector<int> ConfigurationValues::ParseIntArray(std::string_view intString) {
    std::vector<int> numbers;
    for (const std::string& part : ParseStringArray(intString))
        if (!Parse(part, numbers.emplace_back())) throw ConfigError(Str("'", part, "' is no whole number"));
    return numbers;
}

std::vector<float> ConfigurationValues::ParseFloatArray(std::string_view intString) {
    std::vector<float> numbers;
    for (const std::string& part : ParseStringArray(intString)) numbers.push_back(ParseConfigFloat(part));
    return numbers;
}

std::vector<std::string> ConfigurationValues::ParseStringArray(std::string_view stringString) {
    if (stringString == "none") return {};
    return Split(stringString, ',');
}

std::vector<int> ConfigurationValues::extractIntArrayFromString(std::string_view sourceString) {
    std::vector<int> numbers;
    for (const std::string& part : Split(sourceString, ',')) Parse(part, numbers.emplace_back(0));
    return numbers;
}

std::vector<float> ConfigurationValues::extractFloatArrayFromString(std::string_view sourceString) {
    std::vector<float> numbers;
    for (const std::string& part : Split(sourceString, ',')) TryParseConfigFloat(part, numbers.emplace_back());
    return numbers;
}

std::vector<std::string> ConfigurationValues::extractStringArrayFromString(std::string_view sourceString) {
    std::vector<std::string> parts = Split(sourceString, ',');
    for (std::string& part : parts) part = Trim(part);
    return parts;
}

Color ConfigurationValues::ParseColor(std::string_view colorString) {
    float n[4];
    if (!ParseFloats(Split(colorString, ','), n, 4)) throw ConfigError(Str("'", colorString, "' is no colour"));
    return {n[0] / 255, n[1] / 255, n[2] / 255, n[3] / 255};
}

Rect ConfigurationValues::ParseRect(std::string_view rectString) {
    float n[4] = {0, 270, 300, 150};
    if (rectString != "none" && !ParseFloats(Split(rectString, ','), n, 4))
        throw ConfigError(Str("'", rectString, "' is no rectangle"));
    return {n[0], n[1], n[2], n[3]};
}

Color32 ConfigurationValues::ExtractColorFromString(std::string_view hex) {
    std::string digits = Replace(Replace(Upper(hex), "0X", ""), "#", "");
    uint8_t bytes[4] = {0, 0, 0, 255};
    for (size_t i = 0, count = digits.size() < 8 ? 3 : 4; i < count; ++i) {
        if (digits.size() < i * 2 + 2) return {};
        const char *from = digits.data() + i * 2, *to = from + 2;
        if (std::from_chars(from, to, bytes[i], 16).ptr != to) return {};
    }
    return {bytes[0], bytes[1], bytes[2], bytes[3]};
}

std::optional<DateTime> ConfigurationValues::ExtractGDateFromString(std::string_view stringValue) {
    float days;
    return TryParseConfigFloat(stringValue, days) ? std::optional(ExtractGDateFromFloat(days)) : std::nullopt;
}

DateTime ConfigurationValues::ExtractGDateFromFloat(float value) {
    float seconds = (value - 25569) * 86400;  // day 25569 is 1 January 1970
    return GameUtils::GetDateTimeFromUnixTimestamp(RoundToInt(seconds));
}

std::string ConfigurationValues::Format(std::string_view text, StringFormatExtraction format) {
    switch (format) {
        case StringFormatExtraction::ForceLowercase:
            return Lower(text);
        case StringFormatExtraction::ForceUppercase:
            return Upper(text);
        case StringFormatExtraction::ForceCapitalize:
            return StringExtensions::Capitalize(text);
        case StringFormatExtraction::ForceLowercaseCapitalized:
            return StringExtensions::Capitalize(Lower(text));
        default:
            return std::string(text);
    }
}

// ---- Values that depend on the player

// True for an object that has a value for each group, and the "name" of the test or key that selects the group.
static bool IsByGroup(const Json& value) {
    return value.Object().contains("name");
}

static const Json& OfTestGroup(const Json& value) {
    const VazizoABTests& tests = VazizoABTests::Instance();
    const std::string& test = value["name"].Text();
    return value[tests.IsAbTestActive(test) ? tests.GetGroupForAbTest(test) : VazizoABTests::ControlGroupName];
}

static const Json& OfKeyGroup(const Json& value) {
    KVMapHolderManager* holder = KVMapHolderManager::Get();
    return value[holder ? holder->GetValueForKey(ConfigurationValues::TextOf(value["name"])) : "default"];
}

// Unlike elsewhere, an invalid number becomes 0 here.
static int IntOf(const std::string& text, int defaultValue) {
    int result = 0;
    if (text.empty()) return defaultValue;
    Parse(text, result);
    return result;
}

int ConfigurationValues::ParseABTest(Key abtest, const Json& argDict, int defaultValue) const {
    const Json& value = ExtractValue(abtest, argDict);
    if (!IsByGroup(value)) return ExtractIntFromDictionary(abtest, argDict, defaultValue);
    return IntOf(TextOf(OfTestGroup(value)), defaultValue);
}

bool ConfigurationValues::ParseABTest(Key field, const Json& argDict, bool defaultValue) const {
    const Json& value = ExtractValue(field, argDict);
    if (!IsByGroup(value)) return ExtractBoolFromDictionary(field, argDict, defaultValue);
    std::string text = TextOf(OfTestGroup(value));
    return text.empty() ? defaultValue : IsTrue(text);
}

std::string ConfigurationValues::ParseABTest(Key abtest, const Json& argDict, const char* defaultValue) const {
    const Json& value = ExtractValue(abtest, argDict);
    if (!IsByGroup(value)) return ExtractStringFromDictionary(abtest, argDict, defaultValue);
    const Json& ofGroup = OfTestGroup(value);
    return ofGroup.IsText() ? ofGroup.Text() : defaultValue;
}

int ConfigurationValues::ParseKVMap(Key kvName, const Json& argDict, int defaultValue) const {
    const Json& value = ExtractValue(kvName, argDict);
    if (!IsByGroup(value)) return ExtractIntFromDictionary(kvName, argDict, defaultValue);
    return IntOf(TextOf(OfKeyGroup(value)), defaultValue);
}

bool ConfigurationValues::ParseKVMap(Key kvName, const Json& argDict, bool defaultValue) const {
    const Json& value = ExtractValue(kvName, argDict);
    if (!IsByGroup(value)) return ExtractBoolFromDictionary(kvName, argDict, defaultValue);
    return BoolOf(TextOf(OfKeyGroup(value)), defaultValue);
}
