#pragma once
// Small helpers for configurations.
#include <algorithm>
#include <cmath>
#include <string_view>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

class TriggerEventVO;

struct Utils {
    // The offers of a configuration; none when the text holds no value. Throws when it is not a list.
    static std::optional<ValueList> convertPlist(std::string_view data);
    static bool isTimeTrigger(const TriggerEventVO* trigger);
    static bool isStringEmpty(const OptionalText& value) { return !value || value->empty(); }
    static bool isCollectionEmpty(const ValueList* collection) { return !collection || collection->empty(); }
    static bool isNaN(double x) { return std::isnan(x); }

    template <class T>
    static bool remove_last_instance_of_object(std::vector<T>& vector, const std::type_identity_t<T>& obj) {
        auto found = std::find(vector.rbegin(), vector.rend(), obj);
        if (found == vector.rend()) return false;
        vector.erase(std::prev(found.base()));
        return true;
    }

    static std::string textOf(const Value& value);  // of any kind
    static TextList textsOf(const ValueList& values);
};

// For listings of value objects.
struct PSDebug {
    static inline bool debug = false;
    static std::string genSpaces(int depth);
};

// The names of fields' types as texts, for tools that list what can be configured.
struct TypeBuilder {
    static inline ByName<ByName<std::string>> classCache;
    static inline std::string clsName, methodName, variableName, typeName;

    static std::string getFullClassName(const TextList& package, const std::string& name);
    static void addFieldDeclaration(const std::string& className, const std::string& fieldName, std::string fieldType);
    static std::string getDeclaredTypeOfField(const std::string& className, const std::string& field);
};

}  // namespace tessaron::promotionsystem
