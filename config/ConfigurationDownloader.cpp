#include "config/ConfigurationDownloader.h"

#include <regex.h>

#include "config/BuildConfigurationHandling.h"
#include "config/CompressedFileDownloader.h"
#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/storage/Files.h"

using namespace engine;

DESCRIBE(ConfigurationDownloader) {
    FIELDS(compressedFileDownloader, maxAttemptCount, zipFileName, tempUnzipFolderName, blackListRules);
}

void ConfigurationDownloader::OnCreate() {
    World::Keep(Owner());
    if (!compressedFileDownloader) compressedFileDownloader = Owner().AddComponent<CompressedFileDownloader>();
}

// ---- A newer configuration

void ConfigurationDownloader::DownloadNewConfiguration(int latestConfigVersion) {
    if (operationOngoing_) return;
    operationOngoing_ = true;
    attemptCount_ = 0;
    networkPath_ = Str((*BuildConfigurationHandling::ConfigurationData)->GetCurrentValue(), "/", latestConfigVersion,
                       "/", zipFileName);
    localTempPath_ = Files::DataPath(tempUnzipFolderName);
    StartAttempt();
}

void ConfigurationDownloader::StartAttempt() {
    ++attemptCount_;
    compressedFileDownloader->DownloadZippedFiles(
        networkPath_, localTempPath_, [this] { Install(); },
        [this](const std::string& message) {
            Log::Warning(Str("[Configuration] ", networkPath_, ", attempt ", attemptCount_, ": ", message));
            if (attemptCount_ < maxAttemptCount)
                StartAttempt();
            else
                Report(false);
        });
}

void ConfigurationDownloader::Install() {
    Workers::Run([self = Ref<ConfigurationDownloader>(this), from = localTempPath_, to = Files::DataFolder(),
                  rules = blackListRules] {
        std::string error;
        bool success = MoveFolder(from, to, rules, error);
        if (!success) Log::Warning("[Configuration] " + error);
        TaskExecutorScript::ScheduleLastingTask([self, success] {
            if (self) self->Report(success);
        });
    });
}

void ConfigurationDownloader::Report(bool success) {
    operationOngoing_ = false;
    (success ? OnUpdateSuccess : OnUpdateFailed).Invoke();
}

// Moves the files one by one; each replaces the old file atomically.
bool ConfigurationDownloader::MoveFolder(const std::string& source, const std::string& destination, const Rules& rules,
                                         std::string& error) {
    if (!Files::IsFolder(source)) return error = "there is no " + source, false;
    if (!Files::MakeFolder(destination, &error)) return false;
    for (const std::string& name : Files::ListFiles(source))
        if (Passes(rules, name) && !Files::Move(source + "/" + name, destination + "/" + name, &error)) return false;
    for (const std::string& name : Files::ListFolders(source))
        if (Passes(rules, name) && !MoveFolder(source + "/" + name, destination + "/" + name, rules, error))
            return false;
    DeleteRecursively(source);
    return true;
}

void ConfigurationDownloader::DeleteRecursively(const std::string& directory) {
    Files::DeleteTree(directory);
}

static bool Matches(const std::string& expression, const std::string& name) {
    regex_t compiled;
    if (regcomp(&compiled, expression.c_str(), REG_EXTENDED | REG_NOSUB) != 0) {
        Log::Error(Str("[Configuration] '", expression, "' is no regular expression"));
        return true;
    }
    bool matches = regexec(&compiled, name.c_str(), 0, nullptr, 0) == 0;
    regfree(&compiled);
    return matches;
}

bool ConfigurationDownloader::Passes(const Rules& rules, const std::string& name) {
    for (const char* saved : {"offline_backend_state", "settings", "credentials"})
        if (name.find(saved) != name.npos) return false;
    for (const std::string& rule : rules) {
        if (rule.starts_with("REGEX ")) {
            if (Matches(rule.substr(6), name)) return false;
        } else if (rule.starts_with("CNT ")) {
            if (name.find(rule.substr(4)) != name.npos) return false;
        } else if (name == rule) {
            return false;
        }
    }
    return !name.empty();
}

// ---- Files

template <class Args, class Read>
void ConfigurationDownloader::Load(Event<const Args&> ConfigurationDownloader::* event, Args args, std::string folder,
                                   Read read) {
    std::string path = (folder.empty() ? Files::DataFolder() : folder) + "/" + args.fileName;
    if (!Files::IsFile(path)) return (this->*event).Invoke(args);
    Workers::Run([self = Ref<ConfigurationDownloader>(this), event, args, path, read]() mutable {
        std::string text;
        args.success = Files::ReadText(path, text) && read(text, args.fileContent);
        TaskExecutorScript::ScheduleLastingTask([self, event, args = std::move(args)] {
            if (self) ((*self).*event).Invoke(args);
        });
    });
}

void ConfigurationDownloader::LoadJsonConfigurationFile(const std::string& id, const std::string& fileName,
                                                        std::string folder) {
    Load(&ConfigurationDownloader::OnJsonFileLoaded, OnJsonFileLoadedEventArgs{id, fileName}, std::move(folder),
         [](const std::string& text, Json& content) {
             if (!ParseJson(text, content) || !content.IsObject()) content = {};
             return content.IsObject();
         });
}

void ConfigurationDownloader::LoadTextConfigurationFile(const std::string& id, const std::string& fileName,
                                                        std::string folder) {
    Load(&ConfigurationDownloader::OnTextFileLoaded, OnTextFileLoadedEventArgs{id, fileName}, std::move(folder),
         [](std::string& text, std::string& content) {
             content = std::move(text);
             return !content.empty();
         });
}
