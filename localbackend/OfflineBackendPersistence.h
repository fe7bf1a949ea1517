#pragma once
// Keeps the profile in the data folder. Each save replaces the file in one step, and leaves the one before as ".bak".
#include <string>
#include <string_view>

#include "localbackend/OfflineBackendState.h"

struct OfflineBackendPersistence {
    static constexpr const char* SaveFileName = "offline_backend_state.json";
    static std::string SavePath();

    // A damaged file is set aside as ".corrupt.TIME". In its place comes the ".bak", else what can still be read of it,
    // else a new profile. One that can't be read ends the program.
    static OfflineBackendState Load();
    // The reason goes to the log. A failure is told there too, and leaves the files as they were.
    static void Save(OfflineBackendState& state, std::string_view reason, bool force = false);
    static bool ShouldDeferSave(std::string_view reason, bool force);  // a tutorial that is left begins anew
};
