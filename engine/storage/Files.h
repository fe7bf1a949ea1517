#pragma once
// Files and the folder of saved data. From any thread, but one writer for each file.
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
public:
    // Where saved data lies: the user's own data folder, unless another was set.
    static const std::string& DataFolder();
    static void SetDataFolder(std::string folder);
    static std::string DataPath(std::string_view name) { return DataFolder() + "/" + std::string(name); }

    static bool IsFile(const std::string& path);
    static bool IsFolder(const std::string& path);
    static std::vector<std::string> ListFiles(const std::string& folder);  // names, sorted
    static std::vector<std::string> ListFolders(const std::string& folder);

    static bool Read(const std::string& path, std::string& bytes, std::string* error = nullptr);
    // Like Read(), but without a UTF-8 byte order mark at the start.
    static bool ReadText(const std::string& path, std::string& text, std::string* error = nullptr);
    // For data that the player must not lose. False only if there is no such file. If it is there but can't be read,
    // the program ends with a message, before anything can overwrite the file.
    static bool ReadSaved(const std::string& path, std::string& text);

    // Replaces the file atomically: even after a crash it has either its old or its new content. Makes the folders that
    // it needs. With `backup`, keeps the old file under that path. Only the user can read the new file.
    static bool Write(const std::string& path, std::string_view bytes, std::string* error = nullptr,
                      const std::string& backup = {});
    static bool Copy(const std::string& from, const std::string& to, std::string* error = nullptr);
    // Like Copy(), but a hard link where possible, which needs no space. Only for files that are replaced as a whole.
    static bool KeepAs(const std::string& path, const std::string& backup, std::string* error = nullptr);

    static bool MakeFolder(const std::string& path, std::string* error = nullptr);
    static bool MakeWritableFolder(const std::string& path, std::string* error = nullptr);
    static bool Move(const std::string& from, const std::string& to, std::string* error = nullptr);  // replaces a file
    static bool Delete(const std::string& path, std::string* error = nullptr);  // a file; true if there is none
    static void DeleteTree(const std::string& path);                            // as much of it as can be deleted
};

}  // namespace engine
