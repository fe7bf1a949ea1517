#include "stage/weather/WeatherManager.h"

#include "core/text/StringExtensions.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

static const auto type = engine::Describe<WeatherManager>("WeatherManager");
static engine::PerRun<engine::Ref<WeatherManager>> instance;

WeatherManager* WeatherManager::Instance() {
    return *instance;
}

void WeatherManager::OnCreate() {
    if (!*instance) *instance = this;
}

// A fallback may have one itself; each counts once, so that a circle ends.
WeatherManager::WeatherType WeatherManager::WeatherFromString(std::string_view name) {
    auto weather = WeatherType::Sunny;
    std::string known = StringExtensions::Capitalize(name);
    for (size_t i = 0; i <= weatherNameFallbacks->size(); ++i) {
        if (engine::ParseEnum(known, weather)) break;
        const std::string* fallback = weatherNameFallbacks->Find(known);
        if (!fallback) break;
        known = *fallback;
    }
    return weather;
}
