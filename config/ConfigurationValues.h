#pragma once
// How the configuration holds its values, and how they are read. A parameter table is a JSON object of parameters;
// each is an object with its value as "_value", or else as "_key" the name of a value of the shared value map. What is
// missing reads as the text "none". Nothing depends on the locale. Main thread only.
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

    Json latestConfiguration;  // the sections by name; null until the file is read
    Json latestValueMap;

    // ---- For parse steps. What is said to throw throws a ConfigError, and ends the parse.

    // Calls the action with each entry of a section, in order. A section that is missing or no list throws, and so does
    // an entry that is no object; whatever the action throws is told with section and entry.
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

    int RequiredInt(Key param, const Json& table) const;            // throws unless it converts to a whole number
    int IntOrZero(Key param, const Json& table) const;              // the same, but 0 when it's missing
    static int WholeNumber(const Json& value, Key name);            // the same for a value at hand
    std::string RequiredText(Key param, const Json& table) const;   // throws unless it's a text; missing: "none"
    std::string TextOrNothing(Key param, const Json& table) const;  // empty unless it's a text; missing: "none"
    template <engine::NamedEnum E>
    E RequiredEnum(Key param, const Json& table) const {  // throws unless it's the exact name of a value
        E value;
        if (!engine::ParseEnum(RequiredText(param, table), value)) FailOnEnum(param, table);
        return value;
    }

    // ---- Values as they are

    const Json& ExtractValue(Key key, const Json& list) const;  // "none" when it's missing
    bool HasValue(Key key, const Json& list) const;             // there, and not null
    static bool HasKey(Key key, const Json& list) { return list.Object().contains(key); }
    std::string ExtractAsString(Key key, const Json& list) const;        // any value's text; empty when it's missing
    std::string ExtractNullableString(Key key, const Json& list) const;  // empty when it's missing or no text
    static std::string TextOf(const Json& value);                        // "True", "0.5", ...; "" for null

    // ---- With a default for what is missing or cannot be read

    int ExtractIntFromDictionary(Key paramName, const Json& dictionary, int defaultValue) const;
    float ExtractFloatFromDictionary(Key paramName, const Json& dictionary, float defaultValue) const;
    // "true", "false", "1"; any other text is false.
    bool ExtractBoolFromDictionary(Key paramName, const Json& dictionary, bool defaultValue) const;
    std::string ExtractStringFromDictionary(Key paramName, const Json& dictionary, Key defaultValue) const;
    bool ExtractYesOrNoFromDictionary(Key paramName, const Json& dictionary, bool defaultValue) const;
    std::optional<bool> ExtractNullableYesOrNoFromDictionary(Key paramName, const Json& dictionary) const;
    std::optional<bool> ExtractNullableBoolFromDictionary(Key paramName, const Json& dictionary) const;
    // "255,128,0", a fourth number for alpha, or "#FF8000"; else white.
    Color32 ExtractColorFromString(Key paramName, const Json& dictionary) const;
    engine::Rect ExtractRectFromDictionary(Key paramName, const Json& dictionary, engine::Rect defaultValue) const;
    engine::Vector2 ExtractVector2FromString(Key paramName, const Json& dictionary) const;  // "1.5_2"; else (0, 0)
    engine::Vector3 ExtractVector3FromString(Key paramName, const Json& dictionary) const;  // else (1, 1, 1)
    engine::Vector4 ExtractVector4FromString(Key paramName, const Json& dictionary) const;  // one number: four times
    std::optional<engine::DateTime> ExtractGDateFromDictionary(Key paramName, const Json& dictionary) const;

    // Lists are texts joined by ","; a part that is no number counts 0. A list that is missing is empty, while an empty
    // text is a list of one part.
    std::vector<int> extractIntArrayFromDictionary(Key paramName, const Json& dictionary) const;
    std::vector<float> extractFloatArrayFromDictionary(Key paramName, const Json& dictionary) const;
    std::vector<std::string> extractStringArrayFromDictionary(Key paramName, const Json& dictionary) const;

    template <engine::NamedEnum E>
    E ExtractEnumFromDictionary(Key paramName, const Json& dictionary, E defaultValue,
                                StringFormatExtraction format = StringFormatExtraction::None) const {
        return ExtractEnumFromString(ExtractNullableString(paramName, dictionary), defaultValue, format);
    }

    // ---- From a text. The Parse functions without "Try" throw.

    static float ParseConfigFloat(std::string_view value);
    static bool TryParseConfigFloat(std::string_view value, float& result);  // on failure the result is 0
    static std::vector<int> ParseIntArray(std::string_view intString);       // "none" is an empty list, as below
    static std::vector<float> ParseFloatArray(std::string_view intString);
    static std::vector<std::string> ParseStringArray(std::string_view stringString);  // parts are not trimmed
    static std::vector<int> extractIntArrayFromString(std::string_view sourceString);
    static std::vector<float> extractFloatArrayFromString(std::string_view sourceString);
    static std::vector<std::string> extractStringArrayFromString(std::string_view sourceString);
    static engine::Color ParseColor(std::string_view colorString);  // four numbers up to 255
    static engine::Rect ParseRect(std::string_view rectString);     // "none": (0, 270, 300, 150)
    static Color32 ExtractColorFromString(std::string_view hex);    // six or eight digits; else white
    // Spreadsheet days, in single precision: present dates are exact to a few minutes.
    static std::optional<engine::DateTime> ExtractGDateFromString(std::string_view stringValue);
    static engine::DateTime ExtractGDateFromFloat(float value);

    // A name in its exact case, a number, or names joined by "," for their sum.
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

    // ---- Values that differ by player

    // The value of the player's group where the parameter is an A/B test, else of the control group. Other parameters
    // are read as above. The groups are looked up at every call, and arrive with the session.
    int ParseABTest(Key abtest, const Json& argDict, int defaultValue) const;
    bool ParseABTest(Key field, const Json& argDict, bool defaultValue) const;
    std::string ParseABTest(Key abtest, const Json& argDict, const char* defaultValue) const;
    // The same by the session's key/value map.
    int ParseKVMap(Key kvName, const Json& argDict, int defaultValue) const;
    bool ParseKVMap(Key kvName, const Json& argDict, bool defaultValue) const;

protected:
    // How getters read, beside ExtractIntFromDictionary(). A switch or text that is missing reads as false or "none";
    // the default is for what is empty or no text.
    float NumberOr(Key param, const Json& table, float defaultValue) const;
    bool SwitchOr(Key param, const Json& table, bool defaultValue) const;
    std::string TextOr(Key param, const Json& table, const char* defaultValue) const;

    // Sections that hold one table of parameters: the last one counts. Empty when there is none.
    Json LastTable(Key section) const;

    // Whole numbers from any value: texts, doubles (halves to the even neighbour), booleans; null is 0.
    static bool ConvertToInt(const Json& value, int& result);
    static bool ConvertToFloat(const Json& value, float& result);  // here "1,000.5" is 1000.5

private:
    void WalkSection(Key section, void (*call)(const void* action, const Json& entry), const void* action) const;
    [[noreturn]] void FailOnEnum(Key param, const Json& table) const;
    static std::string Format(std::string_view text, StringFormatExtraction format);
    const Json* Find(Key key, const Json& list) const;
};
