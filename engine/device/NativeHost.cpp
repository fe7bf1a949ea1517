#include "engine/device/NativeHost.h"

#include <stdexcept>

namespace engine {

static std::map<std::string, std::map<std::string, NativeHost::Method>>& Classes() {
    static std::map<std::string, std::map<std::string, NativeHost::Method>> classes;
    return classes;
}

void NativeHost::Register(const std::string& className, const std::map<std::string, Method>& methods) {
    for (auto& known = Classes()[className]; const auto& [name, method] : methods) known[name] = method;
}
void NativeHost::Clear() {
    Classes().clear();
}
bool NativeHost::HasClass(const std::string& className) {
    return Classes().contains(className);
}

Json NativeHost::Call(const std::string& className, const std::string& method, const JsonList& arguments) {
    auto found = Classes().find(className);
    if (found == Classes().end()) throw std::runtime_error("there is no class " + className);
    auto known = found->second.find(method);
    if (known == found->second.end()) throw std::runtime_error("there is no method " + className + "." + method);
    return known->second(arguments);
}

}  // namespace engine
