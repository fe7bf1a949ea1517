#pragma once
// Replaces the configuration's sections for special events, in a test of the running game.
#include "app/settings/GameFeatureFlags.h"
#include "config/ConfigurationManager.h"

inline void ConfigureEvents(const engine::Json& sections) {
    GameFeatureFlags::Current().specialEventsDisabled = false;
    ConfigurationManager& configuration = *ConfigurationManager::Instance();
    engine::JsonObject all = configuration.latestConfiguration.Object();
    for (const auto& [name, rows] : sections.Object()) all.Set(name, rows);
    configuration.latestConfiguration = all;
    configuration.ParseSpecialEvents();
}
