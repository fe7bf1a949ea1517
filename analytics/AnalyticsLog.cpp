#include "analytics/AnalyticsLog.h"

#include "core/native/PluginsUtils.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/PerRun.h"
#include "engine/storage/Settings.h"

using namespace engine;

static PerRun<std::deque<AnalyticsLog::Event>> postedEvents;

void AnalyticsLog::Post(std::string_view name, JsonObject parameters) {
    if (postedEvents->size() == kCapacity) postedEvents->pop_front();
    const Event& event = postedEvents->emplace_back(Event{std::string(name), std::move(parameters)});
    if (PluginsUtils::IsDebugBuild()) Log::Info(Str("[Analytics] ", name, " ", event.parameters.WriteCompact()));
}

void AnalyticsLog::PostOnce(std::string_view name, std::string_view settingsKey) {
    Settings& settings = Settings::Shared();
    if (settings.Has(settingsKey)) return;
    settings.SetInt(settingsKey, 1);
    settings.Save();
    Post(name);
}

const std::deque<AnalyticsLog::Event>& AnalyticsLog::Events() {
    return *postedEvents;
}
