#pragma once
// The backend's lines in the log.
#include "engine/base/Log.h"
#include "engine/base/Text.h"

struct OfflineLog {
    static void Info(const auto&... parts) { engine::Log::Info(engine::Str(kTag, parts...)); }
    static void Warning(const auto&... parts) { engine::Log::Warning(engine::Str(kTag, parts...)); }
    static void Error(const auto&... parts) { engine::Log::Error(engine::Str(kTag, parts...)); }
    static const char* Flag(bool value) { return value ? "True" : "False"; }

private:
    static constexpr const char* kTag = "[OfflineBackend] ";
};
