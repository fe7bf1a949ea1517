#include "engine/storage/Zip.h"

#include <zip.h>

#include <memory>

#include "engine/base/Text.h"
#include "engine/storage/Files.h"

namespace engine {

constexpr zip_uint64_t kMostUnpacked = 256 << 20;
constexpr zip_int64_t kMostEntries = 10'000;

static bool StaysInside(std::string_view name) {
    if (name.empty() || name.front() == '/' || name.find_first_of(std::string_view("\\\0", 2)) != name.npos)
        return false;
    for (const std::string& part : Split(name, '/'))
        if (part == "..") return false;
    return true;
}

bool Unzip(std::string_view archive, const std::string& folder, std::string* error) {
    auto fail = [&](std::string reason) {
        if (error) *error = std::move(reason);
        return false;
    };
    zip_error_t reason;
    zip_error_init(&reason);
    zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, &reason);
    std::unique_ptr<zip_t, void (*)(zip_t*)> zip(source ? zip_open_from_source(source, ZIP_RDONLY, &reason) : nullptr,
                                                 zip_discard);
    if (!zip) {
        if (source) zip_source_free(source);
        return fail(Str("no zip archive: ", zip_error_strerror(&reason)));
    }

    if (zip_get_num_entries(zip.get(), 0) > kMostEntries) return fail("the archive holds too many files");
    zip_uint64_t total = 0;
    for (zip_int64_t i = 0; i < zip_get_num_entries(zip.get(), 0); ++i) {
        zip_stat_t entry;
        if (zip_stat_index(zip.get(), i, 0, &entry) != 0) return fail(zip_strerror(zip.get()));
        std::string name = entry.name;
        if (!StaysInside(name)) return fail("the archive holds a file that would lie outside of its folder: " + name);
        std::string path = folder + "/" + name;
        if (name.back() == '/') {
            if (!Files::MakeFolder(path.substr(0, path.size() - 1), error)) return false;
            continue;
        }
        total += entry.size;
        if (entry.size > kMostUnpacked || total > kMostUnpacked) return fail("the archive holds too much");
        std::string bytes(entry.size, '\0');
        std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(zip.get(), i, 0), zip_fclose);
        char more;  // reading one byte more makes the library compare the checksum
        if (!file || zip_fread(file.get(), bytes.data(), bytes.size()) != static_cast<zip_int64_t>(bytes.size()) ||
            zip_fread(file.get(), &more, 1) != 0)
            return fail("can't unpack " + name);
        if (!Files::Write(path, bytes, error)) return false;
    }
    return true;
}

}  // namespace engine
