// Decoding: reads one field after the other, and finds each in the record's table.
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/wire_format_lite.h>

#include "engine/base/Text.h"
#include "protocol/GameDTO.h"
#include "protocol/Schema.h"

namespace vazizo {
namespace {

using google::protobuf::internal::WireFormatLite;
using google::protobuf::io::CodedInputStream;
using schema::Field;
using schema::Label;
using schema::Message;
using schema::Type;

// Limits the memory for one message's records and texts: an empty record has only two bytes on the wire.
constexpr int64_t MaxMemory = 32 << 20;

template <class T>
T& As(void* value) {
    return *static_cast<T*>(value);
}

class Reader {
public:
    Reader(std::string_view bytes, std::string& error)
        : in_(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int>(bytes.size())), error_(error) {}

    // Reads to the end of the input or of the enclosing record, or to the tag `endOfGroup`.
    bool ReadRecord(const Message& message, void* record, uint32_t endOfGroup = 0) {
        const Field* next = message.fields.data();  // fields mostly arrive in order
        const Field* end = next + message.fields.size();
        for (;;) {
            if (next != end && next->type == Type::Double) next = ReadDoubles(next, end, record);
            if (!endOfGroup && in_.ExpectAtEnd()) return true;
            const Field* field = Expected(next, end);
            uint32_t wireType = field ? field->tag & 7 : 0;
            if (!field) {
                const char* start = Ahead().data();
                uint32_t tag = in_.ReadTag();
                if (endOfGroup && tag == endOfGroup) return true;
                field = Find(message, next, tag >> 3);
                wireType = tag & 7;
                if (!field) {
                    if (!KeepUnknown(message, record, start, tag)) return false;
                    continue;
                }
            }
            next = field + !IsList(*field);
            if (!ReadField(*field, wireType, record)) return Fail(message.name, ".", field->name, " cannot be read");
        }
    }

private:
    // The bytes that are left in the record that is being read.
    std::string_view Ahead() {
        const void* bytes;
        int count;
        in_.GetDirectBufferPointerInline(&bytes, &count);
        return {static_cast<const char*>(bytes), static_cast<size_t>(count)};
    }

    // One of the next three fields, if its usual tag comes next; else nullptr.
    const Field* Expected(const Field* next, const Field* end) {
        const Field* last = end - next < 3 ? end : next + 3;
        for (; next != last; ++next)
            if (in_.ExpectTag(next->tag)) return next;
        return nullptr;
    }

    static const Field* Find(const Message& message, const Field* next, uint32_t number) {
        const Field* first = message.fields.data();
        const Field* end = first + message.fields.size();
        const Field* field = next != end && Number(*next) <= number ? next : first;
        while (field != end && Number(*field) < number) ++field;
        return field != end && Number(*field) == number ? field : nullptr;
    }

    [[gnu::cold]] bool KeepUnknown(const Message& message, void* record, const char* start, uint32_t tag) {
        if (!WireFormatLite::SkipField(&in_, tag)) return Fail(message.name, " is cut short or broken");
        auto& unknown = As<UnknownFields>(static_cast<char*>(record) + message.extensionOffset);
        unknown.Make().append(start, Ahead().data());
        return true;
    }

    bool ReadField(const Field& field, uint32_t wireType, void* record) {
        void* value = static_cast<char*>(record) + field.offset;
        switch (field.type) {
            case Type::Int32:
                return IsList(field) ? ReadNumbers(wireType, As<std::vector<int32_t>>(value))
                                     : ReadWhole(wireType, As<int32_t>(value));
            case Type::UInt32:
                return ReadWhole(wireType, As<uint32_t>(value));
            case Type::Int64:
                return ReadWhole(wireType, As<int64_t>(value));
            case Type::UInt64:
                return ReadWhole(wireType, As<uint64_t>(value));
            case Type::Bool:
                return ReadBool(wireType, As<bool>(value));
            case Type::Enum:
                return ReadEnum(field, wireType, As<int32_t>(value));
            case Type::Double:
                return ReadDouble(wireType, As<double>(value));
            case Type::Text:
            case Type::Bytes:
                return wireType == WireFormatLite::WIRETYPE_LENGTH_DELIMITED && ReadText(field, value);
            case Type::Message:
                return ReadNested(field, wireType, value);
        }
        return false;
    }

    template <class T>
    bool ReadWhole(uint32_t wireType, T& value) {
        uint32_t narrow;
        uint64_t wide;
        switch (wireType) {
            case WireFormatLite::WIRETYPE_VARINT:
                if (!in_.ReadVarint64(&wide)) return false;
                return value = static_cast<T>(wide), true;
            case WireFormatLite::WIRETYPE_FIXED32:
                if (!in_.ReadLittleEndian32(&narrow)) return false;
                if constexpr (std::is_signed_v<T>)
                    value = static_cast<int32_t>(narrow);
                else
                    value = narrow;
                return true;
            case WireFormatLite::WIRETYPE_FIXED64:
                if (!in_.ReadLittleEndian64(&wide)) return false;
                return value = static_cast<T>(wide), true;
        }
        return false;
    }

    bool ReadNumbers(uint32_t wireType, std::vector<int32_t>& numbers) {
        if (wireType != WireFormatLite::WIRETYPE_LENGTH_DELIMITED) return ReadWhole(wireType, numbers.emplace_back());
        int length;
        if (!ReadLength(length)) return false;
        auto outer = in_.PushLimit(length);
        while (!Ahead().empty())
            if (!ReadWhole(WireFormatLite::WIRETYPE_VARINT, numbers.emplace_back())) return false;
        in_.PopLimit(outer);
        return true;
    }

    bool ReadBool(uint32_t wireType, bool& value) {
        uint64_t number;
        if (!ReadWhole(wireType, number) || number > 1) return false;
        return value = number != 0, true;
    }

    bool ReadEnum(const Field& field, uint32_t wireType, int32_t& value) {
        int64_t number;
        if (!ReadWhole(wireType, number)) return false;
        if (!field.enumeration->Find(number)) return Fail(field.enumeration->name, " has no value ", number);
        return value = static_cast<int32_t>(number), true;
    }

    bool ReadDouble(uint32_t wireType, double& value) {
        uint32_t narrow;
        uint64_t wide;
        switch (wireType) {
            case WireFormatLite::WIRETYPE_FIXED64:
                if (!in_.ReadLittleEndian64(&wide)) return false;
                return value = std::bit_cast<double>(wide), true;
            case WireFormatLite::WIRETYPE_FIXED32:
                if (!in_.ReadLittleEndian32(&narrow)) return false;
                return value = std::bit_cast<float>(narrow), true;
        }
        return false;
    }

    // A fast way to read several doubles in a row: a match's messages are full of them. Returns the field after them.
    const Field* ReadDoubles(const Field* next, const Field* end, void* record) {
        std::string_view ahead = Ahead();
        const auto* start = reinterpret_cast<const uint8_t*>(ahead.data());
        const uint8_t *at = start, *stop = start + ahead.size();
        for (; next != end && next->type == Type::Double; ++next) {
            if (stop - at < (next->tag < 0x80 ? 9 : 10)) break;
            const uint8_t* value = CodedInputStream::ExpectTagFromArray(at, next->tag);
            if (!value) break;
            uint64_t bits;
            at = CodedInputStream::ReadLittleEndian64FromArray(value, &bits);
            As<double>(static_cast<char*>(record) + next->offset) = std::bit_cast<double>(bits);
        }
        in_.Skip(static_cast<int>(at - start));
        return next;
    }

    // Fails if fewer bytes are left than the length says.
    bool ReadLength(int& length) {
        return in_.ReadVarintSizeAsInt(&length) && static_cast<size_t>(length) <= Ahead().size();
    }

    bool ReadText(const Field& field, void* value) {
        int length;
        if (!ReadLength(length)) return false;
        std::string_view text = Ahead().substr(0, length);
        in_.Skip(length);
        if (IsList(field)) {
            if (!Take(sizeof(std::string))) return false;
            As<std::vector<std::string>>(value).emplace_back(text);
        } else if (field.type == Type::Text && field.label == Label::Optional) {
            As<std::string>(value) = text;
        } else {
            auto& held = As<std::optional<std::string>>(value);
            if (!held || field.type == Type::Text) held.emplace();
            held->append(text);
        }
        return true;
    }

    bool ReadNested(const Field& field, uint32_t wireType, void* value) {
        const Message& message = *field.message;
        if (!Take(message.size)) return false;
        void* record = IsList(field) ? message.append(value) : message.make(value);
        if (wireType == WireFormatLite::WIRETYPE_START_GROUP)
            return ReadRecord(message, record, Number(field) << 3 | WireFormatLite::WIRETYPE_END_GROUP);
        int length;
        if (wireType != WireFormatLite::WIRETYPE_LENGTH_DELIMITED || !ReadLength(length)) return false;
        auto outer = in_.PushLimit(length);
        if (!ReadRecord(message, record)) return false;
        in_.PopLimit(outer);
        return true;
    }

    bool Take(size_t memory) {
        memory_ -= static_cast<int64_t>(memory);
        return memory_ >= 0 || Fail("more records and texts than a message may hold");
    }

    // Keeps the first reason, which comes from the innermost record.
    template <class... Parts>
    [[gnu::cold]] bool Fail(const Parts&... parts) {
        if (error_.empty()) error_ = engine::Str(parts...);
        return false;
    }

    CodedInputStream in_;
    int64_t memory_ = MaxMemory;
    std::string& error_;
};

}  // namespace

bool GameDTO::ReadRecord(const Message& message, std::string_view bytes, void* record, std::string* error) {
    std::string ignored;
    std::string& reason = error ? *error : ignored;
    reason.clear();
    if (bytes.size() > MaxBytes) return reason = engine::Str(message.name, " is too long"), false;
    return Reader(bytes, reason).ReadRecord(message, record);
}

}  // namespace vazizo
