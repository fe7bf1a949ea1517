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
    // As Read, without the mark that some editors put before UTF-8.
    static bool ReadText(const std::string& path, std::string& text, std::string* error = nullptr);
    // For what the player can't lose. False only where there is no such file: one that the system refuses to read ends
    // the program with a sentence that names it, before anything takes its place.
    static bool ReadSaved(const std::string& path, std::string& text);

    // Replaces the file in one step: whatever happens meanwhile, one finds its old content or the new one. Makes the
    // folders it needs. What it replaces can be kept as `backup`. Only the user can read what is written.
    static bool Write(const std::string& path, std::string_view bytes, std::string* error = nullptr,
                      const std::string& backup = {});
    static bool Copy(const std::string& from, const std::string& to, std::string* error = nullptr);
    // As a copy, for a file that is only ever replaced. Needs no room where a file can have two names.
    static bool KeepAs(const std::string& path, const std::string& backup, std::string* error = nullptr);

    static bool MakeFolder(const std::string& path, std::string* error = nullptr);
    static bool MakeWritableFolder(const std::string& path, std::string* error = nullptr);
    static bool Move(const std::string& from, const std::string& to, std::string* error = nullptr);  // replaces a file
    static bool Delete(const std::string& path, std::string* error = nullptr);  // a file; none there is no failure
    static void DeleteTree(const std::string& path);                            // as much of it as can be deleted
};

}  // namespace engine
