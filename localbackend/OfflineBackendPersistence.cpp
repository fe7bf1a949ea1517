#include "localbackend/OfflineBackendPersistence.h"

#include "engine/scene/Time.h"
#include "engine/storage/Files.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineStateFile.h"
#include "progression/tutorial/TutorialManager.h"

using namespace engine;

namespace {

constexpr std::string_view kNewProfileReason = "new-profile", kRecoveryReason = "recover-corrupt";

struct SavedProfile {
    OfflineBackendState state;
    OfflineStateFile::Found found = OfflineStateFile::Found::Nothing;
    std::string problem;
    bool exists = false;

    explicit SavedProfile(const std::string& path) {
        std::string text;
        exists = Files::ReadSaved(path, text);
        if (exists) found = OfflineStateFile::Read(text, state, problem);
    }
    bool IsWhole() const { return found == OfflineStateFile::Found::Whole; }
    bool IsSomebodys() const { return IsWhole() && !state.userId.empty(); }
};

OfflineBackendState NewProfile(std::string_view reason) {
    OfflineBackendState state;
    state.EnsureDefaults(true);
    OfflineBackendPersistence::Save(state, reason);
    return state;
}

OfflineBackendState RecoverProfile(const std::string& path, SavedProfile& damaged, SavedProfile& backup) {
    Files::KeepAs(path, Str(path, ".corrupt.", Time::UtcTicks()));

    SavedProfile* kept = &damaged;
    if (backup.IsSomebodys()) {
        OfflineLog::Warning("Corrupt save — backing up and going back to the save before it: ", damaged.problem);
        Files::Move(path + ".bak", path);
        kept = &backup;
    } else if (damaged.found == OfflineStateFile::Found::Parts) {
        OfflineLog::Warning("Corrupt save — backing up and keeping what can be read: ", damaged.problem);
    } else {
        OfflineLog::Warning("Corrupt save — backing up and creating new profile: ", damaged.problem);
        return NewProfile(kRecoveryReason);
    }
    OfflineBackendPersistence::Save(kept->state, kRecoveryReason);
    return std::move(kept->state);
}

}  // namespace

std::string OfflineBackendPersistence::SavePath() {
    return Files::DataPath(SaveFileName);
}

OfflineBackendState OfflineBackendPersistence::Load() {
    std::string path = SavePath();
    SavedProfile saved(path);
    if (!saved.exists) {
        OfflineLog::Info("No save file — creating new local profile at ", path);
        return NewProfile(kNewProfileReason);
    }
    if (!saved.IsSomebodys()) {
        SavedProfile backup(path + ".bak");
        if (saved.IsWhole()) saved.problem = "it names no player";
        if (!saved.IsWhole() || backup.IsSomebodys()) return RecoverProfile(path, saved, backup);
    }
    OfflineBackendState& state = saved.state;
    state.EnsureDefaults(false);
    OfflineLog::Info("Loaded save from ", path, " userId=", state.userId, " level=", state.level,
                     " coins=", state.softCurrency);
    return std::move(state);
}

void OfflineBackendPersistence::Save(OfflineBackendState& state, std::string_view reason, bool force) {
    if (ShouldDeferSave(reason, force))
        return OfflineLog::Info("Save deferred until tutorials complete (", reason, ")");
    state.EnsureDefaults(false);
    state.lastSavedUnixMs = Time::UnixMilliseconds();
    std::string path = SavePath(), error;
    if (!Files::Write(path, OfflineStateFile::Write(state), &error, path + ".bak"))
        return OfflineLog::Warning("Save failed (", reason, "): ", error);
    OfflineLog::Info("Saved (", reason, ") userId=", state.userId, " level=", state.level, " xp=", state.xp,
                     " coins=", state.softCurrency, " games=", state.gamesPlayed, " -> ", path);
}

bool OfflineBackendPersistence::ShouldDeferSave(std::string_view reason, bool force) {
    if (force || reason == kNewProfileReason || reason == kRecoveryReason || !*TutorialManager::TUTORIAL) return false;
    const TutorialManager* tutorial = TutorialManager::Get();
    return tutorial && !tutorial->IsCompleted();
}
