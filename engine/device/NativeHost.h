#pragma once
// The classes of the system around the game, called by name. On a machine without them nothing is registered, and
// every call fails; whoever calls has something to fall back on.
#include <functional>
#include <map>
#include <string>

#include "engine/base/Json.h"

namespace engine {

class NativeHost {
public:
    // Takes the arguments and gives a value, null for none. May throw.
    using Method = std::function<Json(const JsonList& arguments)>;

    // Adds a class, or methods to it.
    static void Register(const std::string& className, const std::map<std::string, Method>& methods);
    static void Clear();

    static bool HasClass(const std::string& className);
    // Throws a std::runtime_error when there is no such class or method, and whatever the method throws.
    static Json Call(const std::string& className, const std::string& method, const JsonList& arguments = {});
};

}  // namespace engine
