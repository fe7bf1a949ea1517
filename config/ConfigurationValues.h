#pragma once
// How the configuration stores its values, and how to read them. A parameter table is a JSON object. Each parameter in
// it is an object that has its value as "_value", or else, as "_key", the name of a value in the shared value map. A
// missing parameter reads as the text "none". Nothing depends on the locale. Main thread only.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "config/ConfigError.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Json.h"

namespace engine {
struct Color;
struct DateTime;
struct Rect;
struct Vector2;
struct Vector3;
struct Vector4;
}  // namespace engine

enum class StringFormatExtraction { None, ForceLowercase, ForceUppercase, ForceCapitalize, ForceLowercaseCapitalized };

struct Color32 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Color32&) const = default;
    engine::Color ToColor() const;
};

class ConfigurationValues {
public:
    using Json = engine::Json;
    using Key = std::string_view;

    Json latestConfiguration;  // the sections by name; null until the file has been read
    Json latestValueMap;

    // ---- For parse steps. Where "throws" is said, a ConfigError ends the parse.

    // Calls the action with each entry of a section, in order. Throws if the section is missing or isn't a list, or if
    // an entry isn't an object. Section and entry are added to errors that the action throws.
    template <class Action>
    void ForEachEntry(Key section, const Action& action) const {
        auto call = [](const void* a, const Json& entry) { (*static_cast<const Action*>(a))(entry); };
        WalkSection(section, call, &action);
    }
    template <class Action>
    void ForEachEntryIfAny(Key section, const Action& action) const {  // the section may be missing
        if (HasSection(section)) ForEachEntry(section, action);
    }
    bool HasSection(Key section) const { return latestConfiguration.Object().contains(section); }

    int RequiredInt(Key param, const Json& table) const;  // throws if it can't be converted to a whole number
    int IntOrZero(Key param, const Json& table) const;    // the same, but 0 when it's missing
    static int WholeNumber(const Json& value, Key name);  // throws if it can't be converted; `name` is for the error
    std::string RequiredText(Key param, const Json& table) const;   // throws if it isn't a text; "none" if missing
    std::string TextOrNothing(Key param, const Json& table) const;  // empty if it isn't a text; "none" if missing
    template <engine::NamedEnum E>
    E RequiredEnum(Key param, const Json& table) const {  // throws if it isn't the exact name of a value
        E value;
        if (!engine::ParseEnum(RequiredText(param, table), value)) FailOnEnum(param, table);
        return value;
    }

    // ---- Raw values

    const Json& ExtractValue(Key key, const Json& list) const;  // "none" if missing
    bool HasValue(Key key, const Json& list) const;             // exists, and isn't null
    static bool HasKey(Key key, const Json& list) { return list.Object().contains(key); }
    std::string ExtractAsString(Key key, const Json& list) const;        // any value as text; empty if missing
    std::string ExtractNullableString(Key key, const Json& list) const;  // empty if missing or not a text
    static std::string TextOf(const Json& value);                        // "True", "0.5", ...; "" for null

    // ---- With a default for values that are missing or can't be read

    int ExtractIntFromDictionary(Key paramName, const Json& dictionary, int defaultValue) const;
    float ExtractFloatFromDictionary(Key paramName, const Json& dictionary, float defaultValue) const;
    // "true", "false", "1"; any other text is false.
    bool ExtractBoolFromDictionary(Key paramName, const Json& dictionary, bool defaultValue) const;
    std::string ExtractStringFromDictionary(Key paramName, const Json& dictionary, Key defaultValue) const;
    bool ExtractYesOrNoFromDictionary(Key paramName, const Json& dictionary, bool defaultValue) const;
    std::optional<bool> ExtractNullableYesOrNoFromDictionary(Key paramName, const Json& dictionary) const;
    std::optional<bool> ExtractNullableBoolFromDictionary(Key paramName, const Json& dictionary) const;
    // "255,128,0", with a fourth number for alpha, or "#FF8000"; anything else is white.
    Color32 ExtractColorFromString(Key paramName, const Json& dictionary) const;
    engine::Rect ExtractRectFromDictionary(Key paramName, const Json& dictionary, engine::Rect defaultValue) const;
    engine::Vector2 ExtractVector2FromString(Key paramName, const Json& dictionary) const;  // "1.5_2"; else (0, 0)
    engine::Vector3 ExtractVector3FromString(Key paramName, const Json& dictionary) const;  // else (1, 1, 1)
    engine::Vector4 ExtractVector4FromString(Key paramName, const Json& dictionary) const;  // one number: used for all
    std::optional<engine::DateTime> ExtractGDateFromDictionary(Key paramName, const Json& dictionary) const;

    // Lists are texts with "," between the parts; a part that isn't a number becomes 0. A missing list is empty, but an
    // empty text is a list with one part.
    std::vector<int> extractIntArrayFromDictionary(Key paramName, const Json& dictionary) const;
    std::vector<float> extractFloatArrayFromDictionary(Key paramName, const Json& dictionary) const;
    std::vector<std::string> extractStringArrayFromDictionary(Key paramName, const Json& dictionary) const;

    template <engine::NamedEnum E>
    E ExtractEnumFromDictionary(Key paramName, const Json& dictionary, E defaultValue,
                                StringFormatExtraction format = StringFormatExtraction::None) const {
        return ExtractEnumFromString(ExtractNullableString(paramName, dictionary), defaultValue, format);
    }

    // ---- Conversions of texts. The Parse functions throw, except those with "Try".

    static float ParseConfigFloat(std::string_view value);
    static bool TryParseConfigFloat(std::string_view value, float& result);  // on failure the result is 0
    static std::vector<int> ParseIntArray(std::string_view intString);       // "none" is an empty list; also below
    static std::vector<float> ParseFloatArray(std::string_view intString);
    static std::vector<std::string> ParseStringArray(std::string_view stringString);  // parts are not trimmed
    static std::vector<int> extractIntArrayFromString(std::string_view sourceString);
    static std::vector<float> extractFloatArrayFromString(std::string_view sourceString);
    static std::vector<std::string> extractStringArrayFromString(std::string_view sourceString);
    static engine::Color ParseColor(std::string_view colorString);  // four numbers up to 255
    static engine::Rect ParseRect(std::string_view rectString);     // "none": (0, 270, 300, 150)
    static Color32 ExtractColorFromString(std::string_view hex);    // six or eight digits; else white
    // Dates as spreadsheets count them: days since the end of 1899. Single precision is exact to a few minutes for
    // present dates.
    static std::optional<engine::DateTime> ExtractGDateFromString(std::string_view stringValue);
    static engine::DateTime ExtractGDateFromFloat(float value);

    // The exact name of a value, a number, or several names joined by ",", which are added up.
    template <engine::NamedEnum E>
    static E ExtractEnumFromString(std::string_view sourceString, E defaultValue,
                                   StringFormatExtraction format = StringFormatExtraction::None) {
        if (sourceString.empty()) return defaultValue;
        int64_t sum = 0;
        for (const std::string& name : engine::Split(Format(sourceString, format), ',')) {
            E value;
            if (!engine::ParseEnum(name, value)) return defaultValue;
            sum |= static_cast<int64_t>(value);
        }
        return static_cast<E>(sum);
    }

    // ---- Values that depend on the player

    // If the parameter is an A/B test: the value for the player's group, or for the control group if the test isn't
    // active. Other parameters are read as above. Groups arrive with the session, and are looked up at every call.
    int ParseABTest(Key abtest, const Json& argDict, int defaultValue) const;
    bool ParseABTest(Key field, const Json& argDict, bool defaultValue) const;
    std::string ParseABTest(Key abtest, const Json& argDict, const char* defaultValue) const;
    // The same for parameters that depend on the session's key/value map.
    int ParseKVMap(Key kvName, const Json& argDict, int defaultValue) const;
    bool ParseKVMap(Key kvName, const Json& argDict, bool defaultValue) const;

protected:
    // For getters, in addition to ExtractIntFromDictionary(). A missing switch reads as false, and a missing text as
    // "none"; the default is used if the value is empty or isn't a text.
    float NumberOr(Key param, const Json& table, float defaultValue) const;
    bool SwitchOr(Key param, const Json& table, bool defaultValue) const;
    std::string TextOr(Key param, const Json& table, const char* defaultValue) const;

    // The last parameter table of a section that has several; empty if there is none.
    Json LastTable(Key section) const;

    // Converts any value to a whole number: texts, doubles (halves are rounded to even), booleans; null is 0.
    static bool ConvertToInt(const Json& value, int& result);
    static bool ConvertToFloat(const Json& value, float& result);  // accepts "1,000.5"

private:
    void WalkSection(Key section, void (*call)(const void* action, const Json& entry), const void* action) const;
    [[noreturn]] void FailOnEnum(Key param, const Json& table) const;
    static std::string Format(std::string_view text, StringFormatExtraction format);
    const Json* Find(Key key, const Json& list) const;
};
