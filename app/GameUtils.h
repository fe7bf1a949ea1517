#pragma once
// Small tools that many screens share.
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Canvas;
class ClipPlayer;
class Image;
}  // namespace engine

class GameUtils {
public:
    // ==== Dates

    static double GetCurrentUnixTimestamp();  // seconds, with fractions
    static double GetUnixTimestampFromDateTime(engine::DateTime date);
    static engine::DateTime GetDateTimeFromUnixTimestamp(double unixTimestamp);
    static double GetUnixMillisecondsTimestampFromDateTime(engine::DateTime date);
    static engine::DateTime GetDateTimeFromUnixMillisecondsTimestamp(uint64_t unixTimestamp);
    // Whole days, plus one if `dateTime` has the earlier hour: from one evening to the next morning is 1.
    static int ComputeDayPassed(engine::DateTime dateTime, engine::DateTime startDate);

    // "2024_3_7_9_5", as dates are stored
    static std::string DateTimeToDateStr(engine::DateTime date);
    static bool TryDateStrToDateTime(std::string_view dateStr, engine::DateTime& result);
    static engine::DateTime DateStrToDateTime(std::string_view dateStr);  // the present time if it can't be read
    // Also "2024-03-07 09:05:00" and "03/07/2024 09:05:00".
    static bool TryParseStoredDateTime(std::string_view value, engine::DateTime& result);

    // ==== Numbers and texts

    static std::string NormalizeNumericString(std::string_view value);  // Persian and Arabic digits become 0 to 9
    static bool TryParseCultureLooseDouble(std::string_view value, double& result);  // the decimal point may be a comma

    static std::string Md5Sum(std::string_view text);  // 32 lower-case hexadecimal digits
    static std::string RemoveAllChars(std::string text, char c);

    // Coins above this count as unlimited.
    static constexpr uint64_t kMostCurrency = 2'000'000'000;
    static constexpr bool IsCurrencyOver(uint64_t value) { return value > kMostCurrency; }
    static constexpr uint64_t CurrencyTrim(uint64_t value) { return IsCurrencyOver(value) ? kMostCurrency : value; }

    // Cuts off the last separator and what follows it: "Ann_12" becomes "Ann". The separator "_#" means "_".
    static std::string GetSubstringBeforeLastOcurrenceOf(const std::string& name, std::string_view splitString);

    // ==== Scenes

    static bool IsPointerOverUIObject(engine::Vector2 point);  // on the screen; a full-screen fade doesn't count
    static void DestroyChildren(engine::SceneObject& parent, bool immediate);
    static engine::SceneObject* ActivateChild(engine::SceneObject& parent, std::string_view name);  // hides the others
    static void Reset(engine::ClipPlayer& animation);  // to the first pose of its default clip

    static void DestroyChildrenRecursive(engine::SceneObject& parent, bool immediate);  // the deepest ones first
    static void ActivateChildren(engine::SceneObject& parent);
    static void DeactivateChildren(engine::SceneObject& parent);
    static engine::SceneObject* RandomChild(const engine::SceneObject& parent);  // nullptr without children
    static engine::SceneObject* ActivateRandomChild(engine::SceneObject& parent);
    // The child with this name or path. If there is none, searches below each child in turn.
    static engine::SceneObject* FindChildRecursive(const engine::SceneObject& node, std::string_view name);
    static engine::Canvas* GetCanvas(const engine::SceneObject& object);
    static std::string GetFullName(const engine::SceneObject& object);  // "Root.Child.This"
    static bool IsPlaying(const engine::Animator& animator, std::string_view stateName);

    // All particle systems on and below an object, also inactive ones.
    static void ClearParticles(engine::SceneObject& object, bool disableObjects);
    static void StopParticles(engine::SceneObject& object);
    static void PlayParticles(engine::SceneObject& object, bool enableObjects);

    // The first T of each object on and below the node, also of inactive ones.
    template <class T>
    static void GetAllComponents(const engine::SceneObject& node, std::vector<T*>& list) {
        if (T* component = node.Get<T>()) list.push_back(component);
        for (const engine::SceneObject* child : node.Children()) GetAllComponents(*child, list);
    }
    template <class T>
    static std::vector<T*> GetAllComponentsRecursive(const engine::SceneObject& node) {
        std::vector<T*> list;
        GetAllComponents(node, list);
        return list;
    }
    static void CopyFrom(engine::Component& target, const engine::Component& source);  // the fields that both have

    // Blends the foreground, by its alpha, over the background from the top left corner on.
    static engine::Image& CombineTextures(engine::Image& background, const engine::Image& foreground);

    // ==== Lists and enumerations

    template <class T, class... Items>
    static void AddMultiple(std::vector<T>& list, Items&&... items) {
        (list.push_back(std::forward<Items>(items)), ...);
    }
    // In ascending order of value.
    template <engine::NamedEnum T>
    static std::vector<T> EnumToList() {
        std::vector<T> values;
        for (const auto& entry : engine::EnumNames<T>::names) values.push_back(entry.value);
        std::sort(values.begin(), values.end());
        return values;
    }
    template <engine::NamedEnum T>
    static std::vector<std::string> EnumToStringList() {
        std::vector<std::string> names;
        for (T value : EnumToList<T>()) names.emplace_back(engine::NameOf(value));
        return names;
    }
    template <engine::NamedEnum T>
    static std::vector<T> EnumToArray() {
        return EnumToList<T>();
    }
    template <engine::NamedEnum T>
    static std::vector<std::string> EnumToStringArray() {
        return EnumToStringList<T>();
    }

    // ==== Random choice

    template <class T>
    static const T& Random(const std::vector<T>& list) {
        return list[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(list.size())))];
    }
    template <engine::NamedEnum T>
    static T Random() {
        return Random(EnumToList<T>());
    }
    // No item stays at its index.
    template <class T>
    static void Shuffle(std::vector<T>& list) {
        for (size_t i = list.size(); i-- > 1;)
            std::swap(list[i], list[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(i)))]);
    }
};
