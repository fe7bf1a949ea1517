#pragma once
// A table of the configuration, in the configuration's order. A parse replaces whole tables, and doesn't change records
// or copies of tables that other code keeps.
#include <memory>

#include "config/ConfigError.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"

// Adds an entry; throws if the key exists already.
template <class K, class V>
void AddOnce(engine::OrderedMap<K, V>& map, std::type_identity_t<K> key, std::type_identity_t<V> value) {
    if (map.contains(key)) throw ConfigError(engine::Str("'", key, "' comes twice"));
    map.Set(std::move(key), std::move(value));
}

template <class K, class Record>
class ConfigTable : public engine::OrderedMap<K, std::shared_ptr<Record>> {
public:
    // The record with this key, or nullptr.
    template <class Key>
    std::shared_ptr<Record> Get(const Key& key) const {
        const std::shared_ptr<Record>* found = this->Find(key);
        return found ? *found : nullptr;
    }

    void Add(K key, std::shared_ptr<Record> record) { AddOnce(*this, std::move(key), std::move(record)); }
};
