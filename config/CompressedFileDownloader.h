#pragma once
// Downloads zip archives and unpacks them, each into a folder that then holds nothing else. Runs for different folders
// go side by side; those for one folder wait for each other.
#include <functional>
#include <map>
#include <queue>
#include <string>

#include "engine/scene/Component.h"

class CompressedFileDownloader : public engine::Component {
public:
    using SuccessCallback = std::function<void()>;
    using FailureCallback = std::function<void(const std::string& message)>;

    // Calls one of the two, once, on the main thread.
    void DownloadZippedFiles(std::string fullNetworkPath, std::string destinationFolderPath,
                             SuccessCallback successCallback, FailureCallback failureCallback);
    void CheckForPendingRequests(const std::string& destinationFolderPath);  // ends the run there; the next one begins

private:
    struct DownloadZipFileRequest {
        std::string fullNetworkPath;
        std::string destinationFolderPath;
        SuccessCallback successCallback;
        FailureCallback failureCallback;
    };

    engine::Routine Run(DownloadZipFileRequest request);
    void Finish(const DownloadZipFileRequest& request, const std::string& error);

    // By folder: the request under way, and those that wait for it.
    std::map<std::string, std::queue<DownloadZipFileRequest>> requests_;
};
