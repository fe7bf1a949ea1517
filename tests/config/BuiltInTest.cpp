// The configuration that comes with the game, read as the game reads it.
#include <gtest/gtest.h>

#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"

using namespace engine;

namespace {

class BuiltInConfiguration : public ::testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(World::LoadSceneNow("preloader"));
        configuration = World::FindFirst<ConfigurationManager>();
        ASSERT_TRUE(configuration);
        for (int frame = 0; frame < 10 && !configuration->dataReady; ++frame) {
            Workers::WaitForAll();
            world.Run(0.02);
        }
        ASSERT_TRUE(configuration->dataReady);
        configuration->ParseABTestedTabs();
    }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    ConfigurationManager* configuration = nullptr;
};

TEST_F(BuiltInConfiguration, IsReadWithoutComplaint) {
    EXPECT_EQ(log.Lines(LogLevel::Warning), std::vector<std::string>());
}

}  // namespace
