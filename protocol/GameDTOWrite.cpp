// Encodes from the last byte to the first: a nested record is complete when its length must be written before it.
#include <google/protobuf/io/coded_stream.h>

#include <cstring>

#include "engine/base/Text.h"
#include "protocol/GameDTO.h"
#include "protocol/Schema.h"

namespace vazizo {
namespace {

using google::protobuf::io::CodedOutputStream;
using schema::Field;
using schema::Label;
using schema::Message;
using schema::Type;

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

class Writer {
public:
    explicit Writer(std::string& error) : error_(error) {}

    std::string_view Bytes() const { return {reinterpret_cast<const char*>(first_), Size()}; }

    bool WriteRecord(const Message& message, const void* record) {
        const auto& unknown = As<UnknownFields>(static_cast<const char*>(record) + message.extensionOffset);
        if (unknown) WriteRaw(*unknown);
        const Field* first = message.fields.data();
        for (const Field* field = first + message.fields.size(); field != first;)
            if (!WriteField(message, *--field, record)) return false;
        return true;
    }

private:
    size_t Size() const { return static_cast<size_t>(end_ - first_); }

    // Makes room for `count` bytes before the bytes that are written already.
    uint8_t* Before(size_t count) {
        if (static_cast<size_t>(first_ - room_) < count) Grow(count);
        return first_ -= count;
    }

    [[gnu::cold]] void Grow(size_t count) {
        size_t size = Size();
        std::vector<uint8_t> larger(2 * (size + count));
        std::memcpy(larger.data() + larger.size() - size, first_, size);
        heap_.swap(larger);
        room_ = heap_.data();
        end_ = room_ + heap_.size();
        first_ = end_ - size;
    }

    // The same, and writes the field's tag before the room.
    uint8_t* Before(const Field& field, size_t count) {
        if (field.tag < 0x80) {
            uint8_t* to = Before(1 + count);
            *to = static_cast<uint8_t>(field.tag);
            return to + 1;
        }
        return CodedOutputStream::WriteTagToArray(field.tag, Before(2 + count));
    }

    void WriteVarint(const Field& field, uint64_t value) {
        if (value < 0x80) {
            *Before(field, 1) = static_cast<uint8_t>(value);
            return;
        }
        size_t size = CodedOutputStream::VarintSize64(value);
        CodedOutputStream::WriteVarint64ToArray(value, Before(field, size));
    }

    void WriteRaw(const std::string& text) { CodedOutputStream::WriteStringToArray(text, Before(text.size())); }

    bool WriteField(const Message& message, const Field& field, const void* record) {
        const void* value = static_cast<const char*>(record) + field.offset;
        if (field.type == Type::Double) return WriteDouble(field, As<double>(value));  // the most frequent type
        if (IsList(field)) return WriteList(field, value);
        switch (field.type) {
            case Type::Int32:
                return WriteNumber(field, As<int32_t>(value));
            case Type::UInt32:
                return WriteNumber(field, As<uint32_t>(value));
            case Type::Int64:
                return WriteNumber(field, As<int64_t>(value));
            case Type::UInt64:
                return WriteNumber(field, static_cast<int64_t>(As<uint64_t>(value)));
            case Type::Bool:
                return WriteNumber(field, As<bool>(value));
            case Type::Enum:
                return WriteEnum(message, field, As<int32_t>(value));
            case Type::Double:
                break;
            case Type::Text:
                if (field.label == Label::Optional)
                    return As<std::string>(value) == field.defaultText || WriteText(field, As<std::string>(value));
                [[fallthrough]];
            case Type::Bytes: {
                const auto& text = As<std::optional<std::string>>(value);
                return !text || WriteText(field, *text);
            }
            case Type::Message: {
                const void* nested = schema::RecordIn(value);
                return !nested || WriteNested(field, nested);
            }
        }
        return false;
    }

    bool WriteNumber(const Field& field, int64_t value) {
        if (field.label == Label::Optional && value == field.defaultNumber) return true;
        WriteVarint(field, static_cast<uint64_t>(value));
        return true;
    }

    bool WriteEnum(const Message& message, const Field& field, int32_t number) {
        bool leftOut = field.label == Label::Optional && number == field.defaultNumber;
        if (leftOut || field.enumeration->Find(number)) return WriteNumber(field, number);
        error_ = engine::Str(message.name, '.', field.name, ": ", field.enumeration->name, " has no value ", number);
        return false;
    }

    bool WriteDouble(const Field& field, double value) {
        if (field.label == Label::Optional && value == field.defaultNumber) return true;
        CodedOutputStream::WriteLittleEndian64ToArray(std::bit_cast<uint64_t>(value), Before(field, sizeof value));
        return true;
    }

    bool WriteText(const Field& field, const std::string& text) {
        WriteRaw(text);
        WriteVarint(field, text.size());
        return true;
    }

    bool WriteNested(const Field& field, const void* record) {
        size_t after = Size();
        if (!WriteRecord(*field.message, record)) return false;
        WriteVarint(field, Size() - after);
        return true;
    }

    bool WriteList(const Field& field, const void* list) {
        if (field.label == Label::Packed) return WritePacked(field, As<std::vector<int32_t>>(list));
        auto [first, count, size] = ElementsOf(field, list);
        for (const char* element = first + count * size; element != first;) {
            element -= size;
            if (field.type == Type::Int32)
                WriteNumber(field, As<int32_t>(element));
            else if (field.type == Type::Text)
                WriteText(field, As<std::string>(element));
            else if (!WriteNested(field, element))
                return false;
        }
        return true;
    }

    bool WritePacked(const Field& field, const std::vector<int32_t>& numbers) {
        size_t after = Size();
        for (size_t i = numbers.size(); i-- > 0;) {
            auto number = static_cast<uint64_t>(int64_t{numbers[i]});
            CodedOutputStream::WriteVarint64ToArray(number, Before(CodedOutputStream::VarintSize64(number)));
        }
        WriteVarint(field, Size() - after);
        return true;
    }

    // The bytes are at the end of the buffer: this array, or the heap if the array is too small.
    uint8_t array_[1024];
    std::vector<uint8_t> heap_;
    uint8_t* room_ = array_;
    uint8_t* end_ = array_ + sizeof array_;
    uint8_t* first_ = end_;
    std::string& error_;
};

}  // namespace

bool GameDTO::WriteRecord(const Message& message, const void* record, std::string& bytes, std::string* error) {
    std::string ignored;
    Writer writer(error ? *error : ignored);
    if (!writer.WriteRecord(message, record)) return false;
    bytes += writer.Bytes();
    return true;
}

}  // namespace vazizo
