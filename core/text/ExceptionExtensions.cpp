#include "core/text/ExceptionExtensions.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <typeinfo>

#include "engine/base/Text.h"

static std::string TypeName(const std::type_info& type) {
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}

std::string ExceptionExtensions::Log(const std::exception* ex) {
    if (!ex) return "NULL";
    std::string text = TypeName(typeid(*ex)), message = ex->what();
    if (!message.empty()) text += engine::Str(", message: \"", message, "\"");
    try {
        std::rethrow_if_nested(*ex);
    } catch (const std::exception& inner) {
        text += engine::Str(", inner exception: [", Log(&inner), "]");
    } catch (...) {
    }
    return text;
}
