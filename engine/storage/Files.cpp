#include "engine/storage/Files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <system_error>
#include <utility>

#include "engine/base/Text.h"

namespace engine {

namespace fs = std::filesystem;

static std::string& ChosenFolder() {
    static std::string folder;
    return folder;
}

static std::string UserFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && data[0] == '/') return Str(data, "/quibbleton");
    const char* home = std::getenv("HOME");
    if (!home || home[0] != '/') {
        const passwd* user = getpwuid(getuid());
        home = user ? user->pw_dir : "/nonexistent";
    }
    return Str(home, "/.local/share/quibbleton");
}

// Tells what went wrong with the last system call.
static bool Fail(std::string* error, std::string_view deed, const std::string& path, int code = errno) {
    if (error) *error = Str("can't ", deed, " ", path, ": ", std::generic_category().message(code));
    return false;
}

static std::string FolderOf(const std::string& path) {
    size_t slash = path.find_last_of('/');
    return slash == path.npos ? "." : path.substr(0, std::max<size_t>(slash, 1));
}

namespace {

// An open file, closed at the end.
class OpenFile {
public:
    OpenFile(const std::string& path, int flags, int mode = 0)
        : descriptor_(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~OpenFile() { Close(); }
    explicit operator bool() const { return descriptor_ >= 0; }

    bool Close() {
        int descriptor = std::exchange(descriptor_, -1);
        return descriptor < 0 || close(descriptor) == 0;
    }
    bool Flush() { return fsync(descriptor_) == 0; }

    bool Write(std::string_view bytes) {
        while (!bytes.empty()) {
            ssize_t count = write(descriptor_, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) bytes.remove_prefix(count);
        }
        return true;
    }
    bool ReadAll(std::string& bytes) {
        char buffer[65536];
        for (;;) {
            ssize_t count = read(descriptor_, buffer, sizeof buffer);
            if (count == 0) return true;
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) bytes.append(buffer, count);
        }
    }

private:
    int descriptor_;
};

}  // namespace

const std::string& Files::DataFolder() {
    std::string& folder = ChosenFolder();
    if (folder.empty()) folder = UserFolder();
    return folder;
}
void Files::SetDataFolder(std::string folder) {
    ChosenFolder() = std::move(folder);
}

bool Files::IsFile(const std::string& path) {
    struct stat found;
    return stat(path.c_str(), &found) == 0 && S_ISREG(found.st_mode);
}
bool Files::IsFolder(const std::string& path) {
    struct stat found;
    return stat(path.c_str(), &found) == 0 && S_ISDIR(found.st_mode);
}

static std::vector<std::string> List(const std::string& folder, bool folders) {
    std::vector<std::string> names;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored))
        if (folders ? entry.is_directory(ignored) : entry.is_regular_file(ignored))
            names.push_back(entry.path().filename());
    std::sort(names.begin(), names.end());
    return names;
}
std::vector<std::string> Files::ListFiles(const std::string& folder) {
    return List(folder, false);
}
std::vector<std::string> Files::ListFolders(const std::string& folder) {
    return List(folder, true);
}

bool Files::Read(const std::string& path, std::string& bytes, std::string* error) {
    OpenFile file(path, O_RDONLY);
    std::string read;
    if (!file || !file.ReadAll(read)) return Fail(error, "read", path);
    bytes = std::move(read);
    return true;
}

bool Files::ReadText(const std::string& path, std::string& text, std::string* error) {
    if (!Read(path, text, error)) return false;
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return true;
}

bool Files::ReadSaved(const std::string& path, std::string& text) {
    struct stat found;  // of a link itself, as its target may be on a disk that isn't mounted now
    if (lstat(path.c_str(), &found) != 0 && (errno == ENOENT || errno == ENOTDIR)) return false;
    std::string error;
    if (ReadText(path, text, &error)) return true;
    std::fprintf(stderr, "The game ends, so that nothing saved gets lost: it %s.\n", error.c_str());
    std::fflush(nullptr);
    std::_Exit(1);  // exit() would run code that saves
}

// A hard link costs neither time nor space, but not every file system has them.
bool Files::KeepAs(const std::string& path, const std::string& backup, std::string* error) {
    std::string aside = backup + ".tmp";
    unlink(aside.c_str());
    if (link(path.c_str(), aside.c_str()) != 0) return Copy(path, backup, error);
    bool moved = Move(aside, backup, error);
    unlink(aside.c_str());  // still there if both were links to the same file
    return moved;
}

bool Files::Write(const std::string& path, std::string_view bytes, std::string* error, const std::string& backup) {
    if (!MakeFolder(FolderOf(path), error)) return false;
    std::string aside = path + ".tmp";
    unlink(aside.c_str());
    OpenFile file(aside, O_WRONLY | O_CREAT | O_EXCL, 0600);
    bool written = file && file.Write(bytes) && file.Flush() && file.Close();
    if (!written) Fail(error, "write", path);
    if (written && !backup.empty() && IsFile(path)) written = KeepAs(path, backup, error);
    if (written) written = Move(aside, path, error);
    if (!written) {
        unlink(aside.c_str());
        return false;
    }
    if (OpenFile folder(FolderOf(path), O_RDONLY | O_DIRECTORY); folder) folder.Flush();  // writes the new name to disk
    return true;
}

bool Files::Copy(const std::string& from, const std::string& to, std::string* error) {
    std::string bytes;
    return Read(from, bytes, error) && Write(to, bytes, error);
}

bool Files::MakeFolder(const std::string& path, std::string* error) {
    if (IsFolder(path)) return true;
    if (std::string above = FolderOf(path); above != path && !MakeFolder(above, error)) return false;
    return mkdir(path.c_str(), 0700) == 0 || (errno == EEXIST && IsFolder(path)) || Fail(error, "make", path);
}

bool Files::MakeWritableFolder(const std::string& path, std::string* error) {
    return MakeFolder(path, error) && (access(path.c_str(), W_OK) == 0 || Fail(error, "write into", path));
}

bool Files::Move(const std::string& from, const std::string& to, std::string* error) {
    return rename(from.c_str(), to.c_str()) == 0 || Fail(error, "write", to);
}

bool Files::Delete(const std::string& path, std::string* error) {
    return unlink(path.c_str()) == 0 || errno == ENOENT || Fail(error, "delete", path);
}

void Files::DeleteTree(const std::string& path) {
    std::error_code ignored;
    if (fs::symlink_status(path, ignored).type() == fs::file_type::directory)
        for (const fs::directory_entry& entry : fs::directory_iterator(path, ignored)) DeleteTree(entry.path());
    fs::remove(path, ignored);
}

}  // namespace engine
