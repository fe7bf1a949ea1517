#pragma once
// Classes of the phone's system, whose methods the game calls by name. On a machine without them none is registered,
// and every call throws; the callers have a fallback.
#include <functional>
#include <map>
#include <string>

#include "engine/base/Json.h"

namespace engine {

class NativeHost {
public:
    // Takes the arguments and returns a value, or a null value. May throw.
    using Method = std::function<Json(const JsonList& arguments)>;

    // Adds a class, or methods to it.
    static void Register(const std::string& className, const std::map<std::string, Method>& methods);
    static void Clear();

    static bool HasClass(const std::string& className);
    // Throws a std::runtime_error when there is no such class or method, and whatever the method throws.
    static Json Call(const std::string& className, const std::string& method, const JsonList& arguments = {});
};

}  // namespace engine
