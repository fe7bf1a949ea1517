#include "tests/server/WebHost.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "app/packages/AssetBundleManager2.h"
#include "config/BuiltInFiles.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/storage/Files.h"
#include "tests/support/Archive.h"

using namespace engine;

static std::map<std::string, std::string> FilesBelow(const std::string& folder) {
    std::map<std::string, std::string> files;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.is_regular_file()) Files::Read(file.path(), files[file.path().lexically_relative(folder)]);
    return files;
}

static std::string Rasterised(const std::string& drawing, const std::string& options = {}) {
    std::string picture;
    if (FILE* converter = popen(Str("rsvg-convert --zoom 2 ", options, " '", drawing, "'").c_str(), "r")) {
        for (int byte; (byte = std::fgetc(converter)) != EOF;) picture += static_cast<char>(byte);
        pclose(converter);
    }
    return picture;
}

static Json LaidOver(const Json& under, const Json& over) {
    if (under.IsObject() && over.IsObject()) {
        JsonObject members = under.Object();
        for (const auto& [name, value] : over.Object()) members.Set(name, LaidOver(under[name], value));
        return members;
    }
    if (!under.IsList() || !over.IsList()) return over;
    JsonList rows = under.List();
    const bool isSingleRow = rows.size() == 1 && rows[0]["id"].IsNull() && over.List().size() == 1;
    if (isSingleRow) return JsonList{LaidOver(rows[0], over.List()[0])};
    for (const Json& row : over.List()) {
        const auto same = std::ranges::find_if(rows, [&](const Json& old) {
            const char* key = row["id"].IsNull() ? "name" : "id";
            return !row[key].IsNull() && old[key].WriteCompact() == row[key].WriteCompact();
        });
        if (same == rows.end())
            rows.push_back(row);
        else
            *same = LaidOver(*same, row);
    }
    return rows;
}

WebHost::WebHost() : server_([this](LoopbackServer& line) { Serve(line); }) {
    Put("/latest.txt", Str(ConfigurationManager::DEFAULT_LATEST));
    for (const char* family : {"", "_se", "_kits", "_promo", "_pom", "_stadiums", "_career_snaps"}) PutManifest(family);
}

std::string WebHost::Address() const {
    return Str("http://127.0.0.1:", Port());
}

void WebHost::Put(const std::string& path, std::string bytes) {
    const std::lock_guard guard(lock_);
    files_[path] = std::move(bytes);
}

void WebHost::PutFaces(const std::string& sheet) {
    constexpr int kFaces = 12, kColumns = 6, kPitch = 200, kPeople = 200;
    const std::string colors = std::filesystem::path(sheet).parent_path() / "../colors.css";
    for (int face = 0; face < kFaces; ++face) {
        const std::string picture =
            Rasterised(sheet, Str("--stylesheet '", colors, "' --page-width 192 --page-height 192 --left=-",
                                  face % kColumns * kPitch, " --top=-", face / kColumns * kPitch));
        for (int person = face + 1; person <= kPeople; person += kFaces)
            for (const char* address : {"/avatar/f$", "/avatar/f$/size/128", "/faces/guest$"})
                Put(Replace(address, "$", Str(person)), picture);
    }
}

void WebHost::PutConfiguration(int version, const Json& changes, const std::map<std::string, std::string>& others) {
    std::map<std::string, std::string> files = FilesBelow(BuiltInFiles::Folder());
    std::erase_if(files, [](const auto& file) { return file.first.find('/') != std::string::npos; });
    std::string& tables = files[ConfigurationManager::GAME_CONFIG_FILE];
    Json shipped;
    ParseJson(tables, shipped);
    tables = LaidOver(shipped, changes).WriteCompact();
    for (const auto& [name, bytes] : others) files[name] = bytes;
    Put("/latest.txt", Str(version));
    Put(Str("/", version, "/configuration.zip"), Archive(files));
}

static std::string ManifestOf(const std::string& family) {
    return AssetBundles2::Utility::GetPlatformName() + family;
}

// Packages contain pixels, so their drawings are rendered, with two pixels per unit.
static std::map<std::string, std::string> PackageFiles(const std::string& folder) {
    std::map<std::string, std::string> files;
    for (const auto& [path, bytes] : FilesBelow(folder)) {
        if (!path.ends_with(".svg")) {
            files[path] = bytes;
        } else {
            files[path.substr(0, path.rfind('.')) + ".png"] = Rasterised(folder + "/" + path);
        }
    }
    return files;
}

void WebHost::PutPackage(const std::string& family, const std::string& name, const std::string& folder) {
    const std::string archive = Archive(PackageFiles(folder));
    manifests_[family].Set(name, JsonObject{{"hash", Md5Text(archive)}});
    Put(Str("/", ManifestOf(family), "/", name), archive);
    PutManifest(family);
}

void WebHost::PutManifest(const std::string& family) {
    Put(Str("/", ManifestOf(family), "/", ManifestOf(family)),
        Archive({{"AssetBundleManifest.json", Json(manifests_[family]).WriteCompact()}}));
}

int WebHost::Fetched(const std::string& path) {
    const std::lock_guard guard(lock_);
    int count = 0;
    for (const auto& [address, times] : fetched_) count += address.ends_with(path) ? times : 0;
    return count;
}

void WebHost::Serve(LoopbackServer& line) {
    const std::vector<std::string> words = Split(line.ReadUntil("\r\n\r\n"), ' ');
    if (words.size() < 2) return;
    const std::string address = words[1].substr(0, words[1].find('?'));
    const std::lock_guard guard(lock_);
    ++fetched_[address];
    const auto file = std::ranges::find_if(files_, [&](const auto& one) { return address.ends_with(one.first); });
    Log::Info(Str("[Server] ", address, file == files_.end() ? " is not there" : ""));
    const std::string body = file == files_.end() ? "" : file->second;
    line.Write(Str("HTTP/1.1 ", file == files_.end() ? "404 Not Found" : "200 OK", "\r\nContent-Length: ", body.size(),
                   "\r\nConnection: close\r\n\r\n", body));
}
