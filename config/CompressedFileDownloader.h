#pragma once
// Downloads zip archives, and unpacks each into a folder, whose earlier content is deleted. Downloads for different
// folders run in parallel, those for the same folder one after the other.
#include <functional>
#include <map>
#include <queue>
#include <string>

#include "engine/scene/Component.h"

class CompressedFileDownloader : public engine::Component {
public:
    using SuccessCallback = std::function<void()>;
    using FailureCallback = std::function<void(const std::string& message)>;

    // Calls one of the two callbacks, once, on the main thread.
    void DownloadZippedFiles(std::string fullNetworkPath, std::string destinationFolderPath,
                             SuccessCallback successCallback, FailureCallback failureCallback);
    // Removes the finished request for this folder, and starts the next one.
    void CheckForPendingRequests(const std::string& destinationFolderPath);

private:
    struct DownloadZipFileRequest {
        std::string fullNetworkPath;
        std::string destinationFolderPath;
        SuccessCallback successCallback;
        FailureCallback failureCallback;
    };

    engine::Routine Run(DownloadZipFileRequest request);
    void Finish(const DownloadZipFileRequest& request, const std::string& error);

    // By folder: the running request, then those that wait.
    std::map<std::string, std::queue<DownloadZipFileRequest>> requests_;
};
