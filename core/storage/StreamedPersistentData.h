#pragma once
// Many values held in memory and read and written as one stream of bytes, which can also be packed into a single text
// of another store. Each type of value has its own array; a removed value leaves an unused slot.
#include <iosfwd>
#include <vector>

#include "core/collections/Hash.h"
#include "core/storage/PersistentData.h"

namespace Vosk::Core {

class StreamedPersistentData final : public IPersistentData {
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
    void Save() override;  // to the output stream, if there is one and something has changed
    void Load();           // from the input stream; throws when it is damaged, and then nothing has changed

    bool IsDirty() const { return isDirty_; }
    std::istream* GetInputStream() const { return inputStream_; }
    void SetInputStream(std::istream* stream) { inputStream_ = stream; }
    std::ostream* GetOutputStream() const { return outputStream_; }
    void SetOutputStream(std::ostream* stream);  // a new stream gets all values at the next Save()

    void OverridePersistentData() const;  // copies all values into PersistentData::Implementation()

    // Reads from, or writes to, a text of another store, without saving that store. False if there is no such text;
    // throws if it is damaged.
    static bool LoadFrom(IPersistentData& src, std::string_view key, StreamedPersistentData& data);
    static bool LoadFrom(std::string_view base64, StreamedPersistentData& data);
    static bool SaveTo(IPersistentData& dst, std::string_view key, const StreamedPersistentData& data);

private:
    enum class ValueType : uint8_t { Float, Int, Long, String, Bool };
    struct Value {
        std::string key;
        ValueType type = ValueType::Float;
        int offsetInArray = 0;
    };
    bool Find(std::string_view key, Hash<Value>::Iterator& found) const;
    const Value* Find(std::string_view key, ValueType type) const;
    // The slot of the key's value; a new one at the end if the key has no value of this type.
    size_t SlotFor(std::string_view key, ValueType type, size_t count);
    void Write(std::ostream& stream) const;

    mutable Hash<Value> values_;  // by the hash of their key; mutable because a look-up needs an iterator
    std::vector<float> floatsValues_;
    std::vector<int32_t> intsValues_;
    std::vector<int64_t> longsValues_;
    std::vector<std::string> stringsValues_;
    std::vector<bool> boolsValues_;
    bool isDirty_ = false;
    std::istream* inputStream_ = nullptr;
    std::ostream* outputStream_ = nullptr;
};

}  // namespace Vosk::Core
