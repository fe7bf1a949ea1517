#pragma once
// Brings a newer configuration into the data folder, and reads the files that are there. All slow work is done beside
// the main thread, on which every event is raised.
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
    engine::Json fileContent;  // an object, when it was a success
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
    engine::Ref<CompressedFileDownloader> compressedFileDownloader;  // by default one beside it
    int maxAttemptCount = 3;
    std::string zipFileName = "configuration.zip";
    std::string tempUnzipFolderName = "configuration_new";
    // Names of files and folders that no package may bring: "REGEX " and an expression that is found in them, "CNT "
    // and a text that they contain, or the name itself. What the player has saved is safe in any case.
    std::vector<std::string> blackListRules;

    void DownloadNewConfiguration(int latestConfigVersion);  // ignored while another one is under way
    bool PassesBlacklistControl(const std::string& filename) const { return Passes(blackListRules, filename); }

    // From the data folder, unless another is named. A file that is missing reports before this returns.
    void LoadJsonConfigurationFile(const std::string& id, const std::string& fileName, std::string folder = {});
    void LoadTextConfigurationFile(const std::string& id, const std::string& fileName, std::string folder = {});

    static void DeleteRecursively(const std::string& directory);  // as much of it as can be deleted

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
