// Saves a large profile, and compares that with writing the same bytes to the disk.
#include <benchmark/benchmark.h>
#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineStateFile.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"

using namespace engine;

// The tests' data folders are in memory, where syncing takes no time.
struct DataOnDisk {
    char folder[40] = "/var/tmp/quibbleton-bench-XXXXXX";
    DataOnDisk() {
        if (!mkdtemp(folder)) std::abort();
        Files::SetDataFolder(folder);
    }
    ~DataOnDisk() { Files::DeleteTree(folder); }
};

static OfflineBackendState LargeProfile() {
    OfflineBackendState state;
    state.EnsureDefaults(true);
    OfflineFakeUserFactory::EnsureFakeUsers(state);
    for (int id = 1; id <= 150; ++id) state.SetProductQuantity(id, 1);
    for (int stage = 1; stage <= 64; ++stage) state.careerStageStars.push_back({stage, 3});
    return state;
}

// Creates a new file, and syncs it and its folder.
static void WriteAndSyncSameBytes(benchmark::State& state) {
    DataOnDisk data;
    std::string text = OfflineStateFile::Write(LargeProfile()), path = Files::DataPath("plain");
    int folder = open(Files::DataFolder().c_str(), O_RDONLY | O_DIRECTORY);
    for (auto _ : state) {
        unlink(path.c_str());
        int file = open(path.c_str(), O_WRONLY | O_CREAT, 0600);
        if (write(file, text.data(), text.size()) < 0 || fsync(file) != 0 || fsync(folder) != 0)
            state.SkipWithError("cannot write");
        close(file);
    }
    close(folder);
}
BENCHMARK(WriteAndSyncSameBytes)->Unit(benchmark::kMicrosecond)->UseRealTime();

// Limit: twice the time of WriteAndSyncSameBytes.
static void SaveProfile(benchmark::State& state) {
    DataOnDisk data;
    Log::SetLeast(LogLevel::Warning);
    OfflineBackendState profile = LargeProfile();
    for (auto _ : state) OfflineBackendPersistence::Save(profile, "benchmark");
}
BENCHMARK(SaveProfile)->Unit(benchmark::kMicrosecond)->UseRealTime();
