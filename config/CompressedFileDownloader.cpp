#include "config/CompressedFileDownloader.h"

#include "core/TaskExecutorScript.h"
#include "engine/base/Workers.h"
#include "engine/net/Http.h"
#include "engine/scene/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Zip.h"

using namespace engine;

DESCRIBE(CompressedFileDownloader) {}

void CompressedFileDownloader::DownloadZippedFiles(std::string fullNetworkPath, std::string destinationFolderPath,
                                                   SuccessCallback successCallback, FailureCallback failureCallback) {
    auto& waiting = requests_[destinationFolderPath];
    waiting.push({std::move(fullNetworkPath), std::move(destinationFolderPath), std::move(successCallback),
                  std::move(failureCallback)});
    if (waiting.size() == 1) StartRoutine(Run(waiting.front()));
}

Routine CompressedFileDownloader::Run(DownloadZipFileRequest request) {
    HttpCall call(HttpRequest::Archive(request.fullNetworkPath));
    while (!call.IsDone()) co_await NextFrame();
    if (!call.Reply().error.empty()) {
        Finish(request, call.Reply().error);
        co_return;
    }
    Workers::Run([self = Ref<CompressedFileDownloader>(this), request, archive = call.Reply().body] {
        std::string error;
        Files::DeleteTree(request.destinationFolderPath);
        Unzip(archive, request.destinationFolderPath, &error);
        TaskExecutorScript::ScheduleLastingTask([self, request, error] {
            if (self) self->Finish(request, error);
        });
    });
}

// The callbacks may request another download to the same folder; it is queued.
void CompressedFileDownloader::Finish(const DownloadZipFileRequest& request, const std::string& error) {
    if (error.empty())
        request.successCallback();
    else
        request.failureCallback(error);
    CheckForPendingRequests(request.destinationFolderPath);
}

void CompressedFileDownloader::CheckForPendingRequests(const std::string& destinationFolderPath) {
    auto waiting = requests_.find(destinationFolderPath);
    if (waiting == requests_.end()) return;
    waiting->second.pop();
    if (waiting->second.empty())
        requests_.erase(waiting);
    else
        StartRoutine(Run(waiting->second.front()));
}
