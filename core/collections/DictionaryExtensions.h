#pragma once
// Helpers for maps of lists and maps of maps, both with OrderedMap and with the standard maps. A key is removed
// together with its last value.
#include <algorithm>

#include "core/collections/TextOf.h"

class DictionaryExtensions {
    template <class Map, class Key>
    static auto* Find(Map& map, const Key& key) {
        if constexpr (requires { map.Find(key); }) {
            return map.Find(key);
        } else {
            auto found = map.find(key);
            return found == map.end() ? nullptr : &found->second;
        }
    }

public:
    template <class Map, class Key, class Value>
    static void AddElement(Map& map, const Key& key, const Value& value, bool onlyIfNotPresent = false) {
        auto& list = map[key];
        if (!onlyIfNotPresent || std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
    }

    template <class Map, class Key, class Value>
    static bool HasElement(const Map& map, const Key& key, const Value& value) {
        auto* list = Find(map, key);
        return list && std::find(list->begin(), list->end(), value) != list->end();
    }

    template <class Map, class Key, class Value>
    static void RemoveElement(Map& map, const Key& key, const Value& value,
                              bool removeAll = false) {  // false: only the last one
        auto* list = Find(map, key);
        if (!list) return;
        for (size_t i = list->size(); i-- > 0;) {
            if (!((*list)[i] == value)) continue;
            list->erase(list->begin() + static_cast<std::ptrdiff_t>(i));
            if (!removeAll) break;
        }
        if (list->empty()) map.erase(key);
    }

    // Takes the first value from the key's list; a default value when there is none.
    template <class Map, class Key>
    static auto DequeueElement(Map& map, const Key& key) {
        auto* list = Find(map, key);
        using Value = typename std::remove_pointer_t<decltype(list)>::value_type;
        if (!list || list->empty()) return Value{};
        Value first = std::move(list->front());
        list->erase(list->begin());
        if (list->empty()) map.erase(key);
        return first;
    }

    template <class Map, class Key, class Id, class Value>
    static void SetElement(Map& map, const Key& key, const Id& id, const Value& value) {
        map[key][id] = value;
    }

    template <class Map, class Key, class Id>
    static auto GetElement(const Map& map, const Key& key, const Id& id) {
        auto* inner = Find(map, key);
        auto* value = inner ? Find(*inner, id) : nullptr;
        using Value = std::remove_cvref_t<decltype(*value)>;
        return value ? *value : Value{};
    }

    template <class Map, class Key, class Id>
    static bool HasId(const Map& map, const Key& key, const Id& id) {  // a null reference counts as absent
        auto* inner = Find(map, key);
        auto* value = inner ? Find(*inner, id) : nullptr;
        if constexpr (requires { *value == nullptr; })
            return value && !(*value == nullptr);
        else
            return value;
    }

    template <class Map, class Key, class Id, class Value>
    static bool IsElement(const Map& map, const Key& key, const Id& id, const Value& value) {
        auto* inner = Find(map, key);
        auto* stored = inner ? Find(*inner, id) : nullptr;
        return stored && *stored == value;
    }

    template <class Map, class Key, class Id>
    static void RemoveId(Map& map, const Key& key, const Id& id) {
        auto* inner = Find(map, key);
        if (!inner) return;
        inner->erase(id);
        if (inner->empty()) map.erase(key);
    }

    // "a: (1), b: (NULL)" with the separators ": " and ", " and the delimiters "()"; "empty" when there is nothing.
    template <class Map>
    static std::string Log(const Map& map, std::string_view keyValueSeparator, std::string_view entrySeparator,
                           std::string_view entryDelimiters) {
        if (map.empty()) return "empty";
        std::string_view open = entryDelimiters.size() < 2 ? "" : entryDelimiters.substr(0, 1);
        std::string_view close = entryDelimiters.size() < 2 ? "" : entryDelimiters.substr(1, 1);
        return Write(map, keyValueSeparator, entrySeparator, open, close, "NULL");
    }

    template <class Map>
    static std::string CreateCNCSV(const Map& map, char keyValueSeparator, char entrySeparator) {
        return Write(map, {&keyValueSeparator, 1}, {&entrySeparator, 1}, "", "", "");
    }

private:
    template <class Map>
    static std::string Write(const Map& map, std::string_view keyValueSeparator, std::string_view entrySeparator,
                             std::string_view open, std::string_view close, std::string_view none) {
        std::string text;
        bool first = true;
        for (const auto& [key, value] : map) {
            if (!first) text += entrySeparator;
            first = false;
            bool isNone = false;
            if constexpr (requires { value == nullptr; }) isNone = value == nullptr;
            text += engine::Str(Vosk::Core::TextOf(key), keyValueSeparator, open);
            text += isNone ? std::string(none) : Vosk::Core::TextOf(value);
            text += close;
        }
        return text;
    }
};
