#include "core/text/Asserts.h"

#include <csignal>
#include <fstream>

#include "core/text/VoskLog.h"

static bool IsDebuggerAttached() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("TracerPid:")) return engine::Trim(line.substr(10)) != "0";
    return false;
}

static void Fail(const std::string& text, const engine::Entity* context) {
    VoskLog::Error(text, context);
    if (IsDebuggerAttached()) std::raise(SIGTRAP);
}

static std::string Failed(const std::source_location& place) {
    return engine::Str("assertion failed @ ", place.file_name(), " (", place.line(), ")");
}

void Asserts::Assert(bool value, Place place) {
    if (!value) Fail(Failed(place), nullptr);
}
void Asserts::Assert(bool value, std::string_view msg, const engine::Entity* context, Place place) {
    if (!value) Fail(engine::Str(Failed(place), "\nmessage: ", msg), context);
}
