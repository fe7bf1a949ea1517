#pragma once
// Downloads a newer configuration into the data folder, and reads its files. Slow work runs on worker threads; events
// are raised on the main thread.
#include <string>
#include <vector>

#include "core/Manager.h"
#include "engine/base/Json.h"
#include "engine/scene/Event.h"

class CompressedFileDownloader;

struct OnJsonFileLoadedEventArgs {
    std::string id;
    std::string fileName;
    bool success = false;
    engine::Json fileContent;  // an object if `success`
};

struct OnTextFileLoadedEventArgs {
    std::string id;
    std::string fileName;
    bool success = false;
    std::string fileContent;
};

class ConfigurationDownloader : public Manager<ConfigurationDownloader> {
public:
    engine::Event<> OnUpdateSuccess;
    engine::Event<> OnUpdateFailed;
    engine::Event<const OnJsonFileLoadedEventArgs&> OnJsonFileLoaded;
    engine::Event<const OnTextFileLoadedEventArgs&> OnTextFileLoaded;

    // Set by the scene
    engine::Ref<CompressedFileDownloader> compressedFileDownloader;  // by default one on the same object
    int maxAttemptCount = 3;
    std::string zipFileName = "configuration.zip";
    std::string tempUnzipFolderName = "configuration_new";
    // Names of files and folders that a download must not install: "REGEX " and a regular expression, "CNT " and a part
    // of the name, or the whole name. Names with "offline_backend_state", "settings" or "credentials" in them are
    // always refused: files with the player's data have such names.
    std::vector<std::string> blackListRules;

    void DownloadNewConfiguration(int latestConfigVersion);  // ignored while a download is running
    bool PassesBlacklistControl(const std::string& filename) const { return Passes(blackListRules, filename); }

    // Reads from the data folder if `folder` is empty. If the file is missing, the event is raised before this returns.
    void LoadJsonConfigurationFile(const std::string& id, const std::string& fileName, std::string folder = {});
    void LoadTextConfigurationFile(const std::string& id, const std::string& fileName, std::string folder = {});

    static void DeleteRecursively(const std::string& directory);  // deletes as much as possible

    void OnCreate() override;

private:
    using Rules = std::vector<std::string>;
    static bool Passes(const Rules& rules, const std::string& name);
    static bool MoveFolder(const std::string& source, const std::string& destination, const Rules& rules,
                           std::string& error);

    template <class Args, class Read>
    void Load(engine::Event<const Args&> ConfigurationDownloader::* event, Args args, std::string folder, Read read);
    void StartAttempt();
    void Install();
    void Report(bool success);

    bool operationOngoing_ = false;
    int attemptCount_ = 0;
    std::string networkPath_;
    std::string localTempPath_;
};
