#pragma once
// Keeps the profile in the data folder. Each save replaces the file in one step, and keeps the previous file as ".bak".
#include <string>
#include <string_view>

#include "localbackend/OfflineBackendState.h"

struct OfflineBackendPersistence {
    static constexpr const char* SaveFileName = "offline_backend_state.json";
    static std::string SavePath();

    // A damaged file is set aside as ".corrupt.TIME". The ".bak" replaces it, else what can still be read of it, else a
    // new profile. If the system can't read the file at all, the program ends.
    static OfflineBackendState Load();
    // Logs the reason, and any failure. A failure leaves the files as they were.
    static void Save(OfflineBackendState& state, std::string_view reason, bool force = false);
    // True during the tutorial: a player who leaves it has to begin it again.
    static bool ShouldDeferSave(std::string_view reason, bool force);
};
