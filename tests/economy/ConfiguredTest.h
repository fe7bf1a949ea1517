#pragma once
#include <gtest/gtest.h>

#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "config/KVMapHolderManager.h"
#include "config/RuntimeConfigurationHolderManager.h"
#include "core/TaskExecutorScript.h"
#include "economy/balls/BallsBonuses.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"

// The game's own configuration and an empty profile, without menus or a connection.
class ConfiguredTest : public ::testing::Test {
protected:
    template <class T>
    static T* Add() {
        return engine::World::Create("manager")->AddComponent<T>();
    }

    void SetUp() override {
        Add<TaskExecutorScript>();
        Add<LocalizationManager>()->ChangeLanguage("en");
        Add<KVMapHolderManager>();
        Add<RuntimeConfigurationHolderManager>();
        Add<BallsBonuses>();
        career = Add<CareerManager>();
        configuration = Add<ConfigurationManager>();
        for (int frame = 0; frame < 10 && !configuration->dataReady; ++frame) {
            engine::Workers::WaitForAll();
            world.Run(0.02);
        }
        ASSERT_TRUE(configuration->dataReady);
        player = Add<PlayerData>();
        player->initializeForOffline();
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    engine::LogCapture log;
    ConfigurationManager* configuration = nullptr;
    CareerManager* career = nullptr;
    PlayerData* player = nullptr;
};
