// The main function of all test programs. A test fails if it logs an error. A test that expects errors catches them
// with an engine::LogCapture, and checks them.
#include <gtest/gtest.h>

#include "engine/base/LogListener.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"

// Deletes all settings before each test.
class FreshSettings : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { engine::Settings::Shared().DeleteAll(); }
};

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    const engine::TemporaryData data;  // no test touches the saved files of the user who runs it
    const engine::LogListener errorsFail([](engine::LogLevel level, std::string_view line, bool captured) {
        if (level == engine::LogLevel::Error && !captured) ADD_FAILURE() << "An error was logged: " << line;
    });
    testing::UnitTest::GetInstance()->listeners().Append(new FreshSettings);
    return RUN_ALL_TESTS();
}
