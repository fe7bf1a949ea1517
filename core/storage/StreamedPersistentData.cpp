#include "core/storage/StreamedPersistentData.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <sstream>
#include <stdexcept>

#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace Vosk::Core {

static_assert(std::endian::native == std::endian::little, "numbers are written as they lie in memory");

constexpr uint32_t kMagic = 0xDEADC0DE;
constexpr uint8_t kVersion = 0;

// --- Values

static uint64_t HashOf(std::string_view key) {
    return std::hash<std::string_view>()(key);
}

bool StreamedPersistentData::Find(std::string_view key, Hash<Value>::Iterator& found) const {
    bool any = values_.GetFirst(HashOf(key), found);
    while (any && found.GetValue().key != key) any = values_.GetNext(found);
    return any;
}

const StreamedPersistentData::Value* StreamedPersistentData::Find(std::string_view key, ValueType type) const {
    Hash<Value>::Iterator found;
    return Find(key, found) && found.GetValue().type == type ? &found.GetValue() : nullptr;
}

size_t StreamedPersistentData::SlotFor(std::string_view key, ValueType type, size_t count) {
    isDirty_ = true;
    if (const Value* value = Find(key, type)) return static_cast<size_t>(value->offsetInArray);
    DeleteKey(key);  // it may hold another type
    values_.Add(HashOf(key), {std::string(key), type, static_cast<int>(count)});
    return count;
}

template <class Values, class T>
static void Put(Values& values, size_t slot, const T& value) {
    if (slot >= values.size()) values.resize(slot + 1);
    values[slot] = value;
}

float StreamedPersistentData::GetFloat(std::string_view key, float defaultValue) const {
    const Value* value = Find(key, ValueType::Float);
    return value ? floatsValues_[value->offsetInArray] : defaultValue;
}
void StreamedPersistentData::SetFloat(std::string_view key, float value) {
    Put(floatsValues_, SlotFor(key, ValueType::Float, floatsValues_.size()), value);
}

int StreamedPersistentData::GetInt(std::string_view key, int defaultValue) const {
    const Value* value = Find(key, ValueType::Int);
    return value ? intsValues_[value->offsetInArray] : defaultValue;
}
void StreamedPersistentData::SetInt(std::string_view key, int value) {
    Put(intsValues_, SlotFor(key, ValueType::Int, intsValues_.size()), value);
}

int64_t StreamedPersistentData::GetLong(std::string_view key, int64_t defaultValue) const {
    const Value* value = Find(key, ValueType::Long);
    return value ? longsValues_[value->offsetInArray] : defaultValue;
}
void StreamedPersistentData::SetLong(std::string_view key, int64_t value) {
    Put(longsValues_, SlotFor(key, ValueType::Long, longsValues_.size()), value);
}

std::string StreamedPersistentData::GetString(std::string_view key, std::string_view defaultValue) const {
    const Value* value = Find(key, ValueType::String);
    return value ? stringsValues_[value->offsetInArray] : std::string(defaultValue);
}
void StreamedPersistentData::SetString(std::string_view key, std::string_view value) {
    Put(stringsValues_, SlotFor(key, ValueType::String, stringsValues_.size()), value);
}

engine::DateTime StreamedPersistentData::GetUtcDate(std::string_view key) const {
    return {GetLong(key, 0), engine::DateKind::Utc};
}
void StreamedPersistentData::SetUtcDate(std::string_view key, engine::DateTime date) {
    SetLong(key, date.ticks);
}

bool StreamedPersistentData::GetBool(std::string_view key, bool defaultValue) const {
    const Value* value = Find(key, ValueType::Bool);
    return value ? boolsValues_[value->offsetInArray] : defaultValue;
}
void StreamedPersistentData::SetBool(std::string_view key, bool value) {
    Put(boolsValues_, SlotFor(key, ValueType::Bool, boolsValues_.size()), value);
}

bool StreamedPersistentData::HasKey(std::string_view key) const {
    Hash<Value>::Iterator found;
    return Find(key, found);
}

void StreamedPersistentData::DeleteAll() {
    std::istream* input = inputStream_;
    std::ostream* output = outputStream_;
    *this = {};
    isDirty_ = true;
    inputStream_ = input;
    outputStream_ = output;
}

void StreamedPersistentData::DeleteKey(std::string_view key) {
    isDirty_ = true;
    Hash<Value>::Iterator found;
    if (Find(key, found)) values_.Remove(found);  // the last one takes its place
}

void StreamedPersistentData::SetOutputStream(std::ostream* stream) {
    isDirty_ |= stream != outputStream_;
    outputStream_ = stream;
}

void StreamedPersistentData::OverridePersistentData() const {
    IPersistentData& target = PersistentData::Implementation();
    for (int i = 0; i < values_.Count(); ++i) {
        const Value& value = values_[i];
        size_t slot = static_cast<size_t>(value.offsetInArray);
        switch (value.type) {
            case ValueType::Float:
                target.SetFloat(value.key, floatsValues_[slot]);
                break;
            case ValueType::Int:
                target.SetInt(value.key, intsValues_[slot]);
                break;
            case ValueType::Long:
                target.SetLong(value.key, longsValues_[slot]);
                break;
            case ValueType::String:
                target.SetString(value.key, stringsValues_[slot]);
                break;
            case ValueType::Bool:
                target.SetBool(value.key, boolsValues_[slot]);
                break;
        }
    }
}

// --- The stream

namespace {

template <class T>
void WriteNumber(std::ostream& stream, T value) {
    stream.write(reinterpret_cast<const char*>(&value), sizeof value);
}

void WriteText(std::ostream& stream, std::string_view text) {  // its length in groups of 7 bits, lowest first
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7) WriteNumber(stream, static_cast<uint8_t>(length | 0x80));
    WriteNumber(stream, static_cast<uint8_t>(length));
    stream << text;
}

template <class T>
void WriteList(std::ostream& stream, const std::vector<T>& values) {
    WriteNumber(stream, static_cast<int32_t>(values.size()));
    for (const T& value : values) {
        if constexpr (std::is_same_v<T, std::string>)
            WriteText(stream, value);
        else
            WriteNumber(stream, value);
    }
}

template <class T>
T ReadNumber(std::istream& stream) {
    T value;
    if (!stream.read(reinterpret_cast<char*>(&value), sizeof value))
        throw std::runtime_error("the stream ends too early");
    return value;
}

int ReadCount(std::istream& stream) {
    int count = ReadNumber<int32_t>(stream);
    if (count < 0) throw std::runtime_error("a count is negative");
    return count;
}

std::string ReadText(std::istream& stream) {
    uint64_t length = 0;
    for (int shift = 0;; shift += 7) {
        uint8_t part = ReadNumber<uint8_t>(stream);
        if (shift > 28) throw std::runtime_error("a text is too long");
        length |= uint64_t{part & 0x7Fu} << shift;
        if (part < 0x80) break;
    }
    std::string text;
    while (text.size() < length) {  // in pieces: a wrong length must not allocate too much
        size_t begin = text.size();
        text.resize(std::min<uint64_t>(length, begin + 4096));
        if (!stream.read(text.data() + begin, static_cast<std::streamsize>(text.size() - begin)))
            throw std::runtime_error("the stream ends within a text");
    }
    return text;
}

template <class T>
void ReadList(std::istream& stream, std::vector<T>& values) {
    for (int count = ReadCount(stream); count > 0; --count) {
        if constexpr (std::is_same_v<T, std::string>)
            values.push_back(ReadText(stream));
        else
            values.push_back(ReadNumber<T>(stream));
    }
}

}  // namespace

void StreamedPersistentData::Write(std::ostream& stream) const {
    WriteNumber(stream, kMagic);
    WriteNumber(stream, kVersion);
    WriteNumber(stream, static_cast<int32_t>(values_.Count()));
    for (int i = 0; i < values_.Count(); ++i) {
        const Value& value = values_[i];
        WriteText(stream, value.key);
        WriteNumber(stream, value.type);
        WriteNumber(stream, static_cast<int32_t>(value.offsetInArray));
    }
    WriteList(stream, floatsValues_);
    WriteList(stream, intsValues_);
    WriteList(stream, longsValues_);
    WriteList(stream, stringsValues_);
    WriteNumber(stream, static_cast<int32_t>(boolsValues_.size()));
    for (size_t i = 0; i < boolsValues_.size(); i += 32) {
        uint32_t word = 0;
        for (size_t bit = 0; bit < 32 && i + bit < boolsValues_.size(); ++bit)
            word |= uint32_t{boolsValues_[i + bit]} << bit;
        WriteNumber(stream, word);
    }
}

void StreamedPersistentData::Save() {
    if (!outputStream_ || !isDirty_) return;
    Write(*outputStream_);
    isDirty_ = !*outputStream_;
    if (isDirty_) engine::Log::Error("A store of values can't be written to its stream");
}

void StreamedPersistentData::Load() {
    if (!inputStream_) return;
    std::istream& stream = *inputStream_;
    if (ReadNumber<uint32_t>(stream) != kMagic || ReadNumber<uint8_t>(stream) != kVersion) {
        DeleteAll();
        isDirty_ = false;  // nothing is written over a foreign stream until a value is set
        return;
    }
    StreamedPersistentData read;
    for (int count = ReadCount(stream); count > 0; --count) {
        Value value;
        value.key = ReadText(stream);
        value.type = ReadNumber<ValueType>(stream);
        value.offsetInArray = ReadNumber<int32_t>(stream);
        read.values_.Add(HashOf(value.key), value);
    }
    ReadList(stream, read.floatsValues_);
    ReadList(stream, read.intsValues_);
    ReadList(stream, read.longsValues_);
    ReadList(stream, read.stringsValues_);
    int flags = ReadCount(stream);
    for (uint32_t word = 0, bit = 0; bit < static_cast<uint32_t>(flags); ++bit, word >>= 1) {
        if (bit % 32 == 0) word = ReadNumber<uint32_t>(stream);
        read.boolsValues_.push_back(word & 1);
    }
    const size_t counts[] = {read.floatsValues_.size(), read.intsValues_.size(), read.longsValues_.size(),
                             read.stringsValues_.size(), read.boolsValues_.size()};
    for (int i = 0; i < read.values_.Count(); ++i) {
        const Value& value = read.values_[i];
        size_t type = static_cast<size_t>(value.type);
        if (type >= std::size(counts) || static_cast<uint32_t>(value.offsetInArray) >= counts[type])
            throw std::runtime_error(engine::Str("'", value.key, "' has no value"));
    }
    read.inputStream_ = inputStream_;
    read.outputStream_ = outputStream_;
    *this = std::move(read);
}

// --- As base64 text

bool StreamedPersistentData::LoadFrom(std::string_view base64, StreamedPersistentData& data) {
    data = {};
    if (base64.empty()) return false;
    std::string packed, bytes;
    if (!engine::FromBase64(base64, packed)) throw std::runtime_error("the text is no Base64");
    if (packed.empty()) return false;
    if (!engine::UnpackLzf(packed, bytes)) throw std::runtime_error("the text can't be unpacked");
    std::istringstream stream(bytes);
    data.SetInputStream(&stream);
    try {
        data.Load();
    } catch (...) {
        data = {};
        throw;
    }
    data.SetInputStream(nullptr);
    return true;
}

bool StreamedPersistentData::LoadFrom(IPersistentData& src, std::string_view key, StreamedPersistentData& data) {
    return LoadFrom(src.GetString(key, {}), data);
}

bool StreamedPersistentData::SaveTo(IPersistentData& dst, std::string_view key, const StreamedPersistentData& data) {
    std::ostringstream stream;
    data.Write(stream);
    dst.SetString(key, engine::ToBase64(engine::PackLzf(stream.str())));
    return true;
}

}  // namespace Vosk::Core
