#pragma once
// The customization keeps its sets as short lists, because their order counts.
#include <algorithm>
#include <vector>

#include "engine/base/OrderedMap.h"

template <class T, class V>
bool IsAmong(const std::vector<T>& list, const V& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

template <class T, class V>
void AppendOnce(std::vector<T>& list, const V& value) {
    if (!IsAmong(list, value)) list.push_back(value);
}

template <class K, class V>
std::vector<K> KeysOf(const engine::OrderedMap<K, V>& map) {
    std::vector<K> keys;
    for (const auto& entry : map) keys.push_back(entry.first);
    return keys;
}

// The value of that key, or an empty one.
template <class K, class V, class Key>
V ValueAt(const engine::OrderedMap<K, V>& map, const Key& key) {
    const V* found = map.Find(key);
    return found ? *found : V();
}
