#pragma once
// Small values by key: whole numbers, floats and texts, held in memory and kept in one file. Main thread only.
#include <future>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

namespace engine {

class Settings {
public:
    static Settings& Shared();  // the player's, in the data folder
    // Called at the end of each frame: if Save() was called, a worker thread writes the file, as that may take longer
    // than a frame. With `inAnyCase`, on pause and quit: writes all changes, and returns when that is done.
    static void FlushShared(bool inAnyCase = false);
    static void RestartShared();  // writes them, and reads them anew at the next use, as a restart would

    // A damaged file is reported and set aside beside the new one; one that can't be read ends the program.
    explicit Settings(std::string path);
    ~Settings() { Flush(); }
    Settings(const Settings&) = delete;

    // A key that is absent, or holds another kind of value, gives `otherwise`.
    int GetInt(std::string_view key, int otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetText(std::string_view key, std::string_view otherwise = {}) const;
    std::optional<std::string> FindText(std::string_view key) const;
    bool Has(std::string_view key) const { return values_.contains(key); }

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }  // NaN and infinity are not saved
    void SetText(std::string_view key, std::string_view value) { Set(key, value); }
    void Delete(std::string_view key) { changed_ |= values_.erase(key); }
    void DeleteAll();

    // Call Save() after changing values. The next Flush() writes the file, once for all these calls, and returns
    // whether the file now has every value.
    void Save() { saving_ = true; }
    bool Flush();

private:
    void Set(std::string_view key, Json value);
    void FlushAside();  // starts to write on a worker thread; does nothing while one still writes
    void AwaitWriting();

    std::string path_;
    JsonObject values_;
    bool changed_ = false;
    bool saving_ = false;
    std::future<bool> writing_;
};

}  // namespace engine
