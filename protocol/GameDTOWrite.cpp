// Encoding. One walk over the record's table serves twice: first it measures, then it writes.
#include <google/protobuf/io/coded_stream.h>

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

enum WireType : uint32_t { VarintWire = 0, Fixed64Wire = 1, LengthWire = 2 };

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

// Counts the bytes, and notes the length of every nested record in the order in which the writing asks for them.
class Measure {
public:
    explicit Measure(std::vector<uint32_t>& lengths) : lengths_(lengths) {}
    size_t Bytes() const { return bytes_; }

    void Varint(uint64_t value) { bytes_ += CodedOutputStream::VarintSize64(value); }
    void Fixed64(double) { bytes_ += 8; }
    void Raw(const std::string& text) { bytes_ += text.size(); }

    template <class Content>
    bool Nested(const Content& content) {
        size_t place = lengths_.size(), start = bytes_;
        lengths_.push_back(0);
        if (!content()) return false;
        lengths_[place] = static_cast<uint32_t>(bytes_ - start);
        Varint(lengths_[place]);
        return true;
    }

private:
    std::vector<uint32_t>& lengths_;
    size_t bytes_ = 0;
};

class Output {
public:
    Output(const std::vector<uint32_t>& lengths, char* to)
        : length_(lengths.data()), to_(reinterpret_cast<uint8_t*>(to)) {}

    void Varint(uint64_t value) { to_ = CodedOutputStream::WriteVarint64ToArray(value, to_); }
    void Fixed64(double value) {
        to_ = CodedOutputStream::WriteLittleEndian64ToArray(std::bit_cast<uint64_t>(value), to_);
    }
    void Raw(const std::string& text) { to_ = CodedOutputStream::WriteStringToArray(text, to_); }

    template <class Content>
    bool Nested(const Content& content) {
        Varint(*length_++);
        return content();
    }

private:
    const uint32_t* length_;
    uint8_t* to_;
};

template <class Sink>
class Walk {
public:
    Walk(Sink& sink, std::string& error) : sink_(sink), error_(error) {}

    bool Record(const Message& message, const void* record) {
        for (const Field& field : message.fields)
            if (!OneField(message, field, static_cast<const char*>(record) + field.offset)) return false;
        const auto& unknown = As<UnknownFields>(static_cast<const char*>(record) + message.extensionOffset);
        if (unknown) sink_.Raw(*unknown);
        return true;
    }

private:
    bool OneField(const Message& message, const Field& field, const void* value) {
        if (IsList(field)) return List(field, value);
        bool mayStayOut = field.label == Label::Optional;
        switch (field.type) {
            case Type::Int32:
                return Number(field, As<int32_t>(value), mayStayOut);
            case Type::UInt32:
                return Number(field, As<uint32_t>(value), mayStayOut);
            case Type::Int64:
                return Number(field, As<int64_t>(value), mayStayOut);
            case Type::UInt64:
                return Number(field, static_cast<int64_t>(As<uint64_t>(value)), mayStayOut);
            case Type::Bool:
                return Number(field, As<bool>(value), mayStayOut);
            case Type::Enum:
                return (mayStayOut && As<int32_t>(value) == field.defaultNumber) ||
                       (Check(message, field, As<int32_t>(value)) && Number(field, As<int32_t>(value), false));
            case Type::Double:
                if (mayStayOut && As<double>(value) == field.defaultNumber) return true;
                Tag(field, Fixed64Wire);
                sink_.Fixed64(As<double>(value));
                return true;
            case Type::Text:
                if (mayStayOut)
                    return As<std::string>(value) == field.defaultText || Text(field, As<std::string>(value));
                [[fallthrough]];
            case Type::Bytes: {
                const auto& text = As<std::optional<std::string>>(value);
                return !text || Text(field, *text);
            }
            case Type::Message: {
                const void* nested = field.message->get(value);
                return !nested || NestedRecord(field, nested);
            }
        }
        return false;
    }

    void Tag(const Field& field, WireType wireType) { sink_.Varint(field.number << 3 | wireType); }

    bool Number(const Field& field, int64_t value, bool mayStayOut) {
        if (mayStayOut && value == field.defaultNumber) return true;
        Tag(field, VarintWire);
        sink_.Varint(static_cast<uint64_t>(value));
        return true;
    }

    bool Text(const Field& field, const std::string& text) {
        Tag(field, LengthWire);
        sink_.Varint(text.size());
        sink_.Raw(text);
        return true;
    }

    bool NestedRecord(const Field& field, const void* record) {
        Tag(field, LengthWire);
        return sink_.Nested([&] { return Record(*field.message, record); });
    }

    bool List(const Field& field, const void* list) {
        if (field.label == Label::Packed) {
            Tag(field, LengthWire);
            return sink_.Nested([&] {
                for (int64_t number : As<std::vector<int32_t>>(list)) sink_.Varint(static_cast<uint64_t>(number));
                return true;
            });
        }
        auto [first, count, size] = ElementsOf(field, list);
        for (size_t i = 0; i < count; ++i) {
            const char* element = first + i * size;
            if (field.type == Type::Text) Text(field, As<std::string>(element));
            else if (field.type == Type::Int32) Number(field, As<int32_t>(element), false);
            else if (!NestedRecord(field, element)) return false;
        }
        return true;
    }

    bool Check(const Message& message, const Field& field, int32_t number) {
        if (field.enumeration->Find(number)) return true;
        error_ = engine::Str(message.name, '.', field.name, ": ", field.enumeration->name, " has no value ", number);
        return false;
    }

    Sink& sink_;
    std::string& error_;
};

}  // namespace

bool GameDTO::WriteRecord(const Message& message, const void* record, std::string& bytes, std::string* error) {
    std::string ignored;
    std::vector<uint32_t> lengths;
    Measure measure(lengths);
    if (!Walk(measure, error ? *error : ignored).Record(message, record)) return false;
    size_t start = bytes.size();
    bytes.resize(start + measure.Bytes());
    Output output(lengths, bytes.data() + start);
    return Walk(output, ignored).Record(message, record);
}

}  // namespace vazizo
