#pragma once
#include <zip.h>

#include <map>
#include <string>

#include "engine/storage/Files.h"

// A zip archive of these files; the same files give the same bytes.
inline std::string Archive(const std::map<std::string, std::string>& files) {
    std::string path = engine::Files::DataPath("made.zip"), bytes;
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, content] : files) {
        const auto index =
            zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
        zip_file_set_mtime(zip, index, 1'790'000'000, 0);
    }
    zip_close(zip);
    engine::Files::Read(path, bytes);
    engine::Files::Delete(path);
    return bytes;
}
