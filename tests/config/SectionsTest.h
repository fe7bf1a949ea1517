#pragma once
#include <gtest/gtest.h>

#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"

// Parses a few sections in a manager of the test's own.
class SectionsTest : public ::testing::Test, protected ConfigurationManager {
protected:
    // Reads sections in a short form: {"level": 3} stands for {"level": {"_value": 3}}.
    void Read(const std::string& sections) {
        Json plain;
        std::string error;
        ASSERT_TRUE(engine::ParseJson(sections, plain, &error)) << error;
        engine::JsonObject configuration;
        for (const auto& [name, list] : plain.Object()) {
            engine::JsonList entries;
            for (const Json& entry : list.List()) {
                engine::JsonObject table;
                for (const auto& [key, value] : entry.Object()) table.Set(key, engine::JsonObject{{"_value", value}});
                entries.push_back(entry.IsObject() ? Json(table) : entry);
            }
            configuration.Set(name, entries);
        }
        latestConfiguration = configuration;
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    engine::LogCapture log;
};
