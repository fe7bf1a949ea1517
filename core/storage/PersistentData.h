#pragma once
// Values that are saved by key. The library uses PersistentData::Implementation(): the player's settings, unless
// another store has been set.
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/scene/DateTime.h"

namespace Vosk::Core {

// A key that is absent, or has a value of another type, gives the default; for a date, that is tick 0.
class IPersistentData {
public:
    virtual ~IPersistentData() = default;
    virtual float GetFloat(std::string_view key, float defaultValue = 0) const = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;
    virtual int GetInt(std::string_view key, int defaultValue = 0) const = 0;
    virtual void SetInt(std::string_view key, int value) = 0;
    virtual int64_t GetLong(std::string_view key, int64_t defaultValue = 0) const = 0;
    virtual void SetLong(std::string_view key, int64_t value) = 0;
    virtual std::string GetString(std::string_view key, std::string_view defaultValue = {}) const = 0;
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    virtual engine::DateTime GetUtcDate(std::string_view key) const = 0;
    virtual void SetUtcDate(std::string_view key, engine::DateTime date) = 0;
    virtual bool GetBool(std::string_view key, bool defaultValue = false) const = 0;
    virtual void SetBool(std::string_view key, bool value) = 0;
    virtual bool HasKey(std::string_view key) const = 0;
    virtual void DeleteAll() = 0;
    virtual void DeleteKey(std::string_view key) = 0;
    virtual void Save() = 0;
};

// The player's settings. They hold neither 64-bit numbers nor dates: those are decimal texts, and a negative one reads
// as the default.
class DefaultPersistentData final : public IPersistentData {
public:
    float GetFloat(std::string_view key, float defaultValue) const override;
    void SetFloat(std::string_view key, float value) override;
    int GetInt(std::string_view key, int defaultValue) const override;
    void SetInt(std::string_view key, int value) override;
    int64_t GetLong(std::string_view key, int64_t defaultValue) const override;
    void SetLong(std::string_view key, int64_t value) override;
    std::string GetString(std::string_view key, std::string_view defaultValue) const override;
    void SetString(std::string_view key, std::string_view value) override;
    engine::DateTime GetUtcDate(std::string_view key) const override;
    void SetUtcDate(std::string_view key, engine::DateTime date) override;
    bool GetBool(std::string_view key, bool defaultValue) const override;
    void SetBool(std::string_view key, bool value) override;
    bool HasKey(std::string_view key) const override;
    void DeleteAll() override;
    void DeleteKey(std::string_view key) override;
    void Save() override;
};

class PersistentData {
public:
    static IPersistentData& Implementation() { return *implementation; }
    static void SetImplementation(IPersistentData& store) { implementation = &store; }  // must outlive its use here
    static void ResetImplementation() { implementation = &defaultStore; }

private:
    static inline DefaultPersistentData defaultStore;
    static inline IPersistentData* implementation = &defaultStore;
};

}  // namespace Vosk::Core
