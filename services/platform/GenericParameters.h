#pragma once
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Value.h"

// A set of named values.
class GenericParameters {
public:
    static GenericParameters NullObject() { return {}; }

    void AddParameter(std::string name, engine::Value value) { values_.Set(std::move(name), std::move(value)); }

    template <class T>
    T TryGetParamterValue(std::string_view name, T otherwise) const {
        const engine::Value* value = name.empty() ? nullptr : values_.Find(name);
        return value ? value->As<T>() : otherwise;
    }

private:
    engine::OrderedMap<std::string, engine::Value> values_;
};
