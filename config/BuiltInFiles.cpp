#include "config/BuiltInFiles.h"

#include "engine/base/Installation.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"

static std::string OwnFolder() {
    return engine::Installation::MadeContent() + "/configuration";
}

static std::string folder = OwnFolder();

void BuiltInFiles::SetFolder(std::string other) {
    folder = other.empty() ? OwnFolder() : std::move(other);
}

const std::string& BuiltInFiles::Folder() {
    return folder;
}

std::string BuiltInFiles::Read(std::string_view name) {
    std::string text, error;
    if (!engine::Files::ReadText(folder + "/" + std::string(name), text, &error))
        engine::Log::Error("[Configuration] There is no built-in file: " + error);
    return text;
}
