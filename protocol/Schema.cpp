#include "protocol/Schema.h"

#include "engine/base/Text.h"

namespace vazizo::schema {
namespace {

template <class T>
const T& As(const void* value) {
    return *static_cast<const T*>(value);
}

const void* At(const void* record, uint32_t offset) {
    return static_cast<const char*>(record) + offset;
}

std::string EnumText(const Enumeration& enumeration, int32_t number) {
    const Member* member = enumeration.Find(number);
    return member ? std::string(member->name) : engine::ToText(number);
}

std::string FieldsText(const Message& message, const void* record);

std::string ValueText(const Field& field, const void* value) {
    switch (field.type) {
        case Type::Int32:
            return engine::ToText(As<int32_t>(value));
        case Type::UInt32:
            return engine::ToText(As<uint32_t>(value));
        case Type::Int64:
            return engine::ToText(As<int64_t>(value));
        case Type::UInt64:
            return engine::ToText(As<uint64_t>(value));
        case Type::Bool:
            return engine::ToText(As<bool>(value));
        case Type::Double:
            return engine::ToText(As<double>(value));
        case Type::Enum:
            return EnumText(*field.enumeration, As<int32_t>(value));
        case Type::Text:
            return engine::Str('"', As<std::string>(value), '"');
        case Type::Bytes:
            return engine::Str(As<std::string>(value).size(), " bytes");
        case Type::Message:
            return FieldsText(*field.message, value);
    }
    return {};
}

std::string ListText(const Field& field, const void* list) {
    std::string text;
    Elements elements = ElementsOf(field, list);
    for (size_t i = 0; i < elements.count; ++i)
        text += (i ? ", " : "") + ValueText(field, elements.first + i * elements.size);
    return engine::Str('[', text, ']');
}

// A single value, without the std::optional<> or Nested<> that it may be in.
const void* Plain(const Field& field, const void* value) {
    if (field.type == Type::Message) return RecordIn(value);
    bool optional = field.type == Type::Bytes || (field.type == Type::Text && field.label == Label::Required);
    return optional ? &*As<std::optional<std::string>>(value) : value;
}

std::string FieldsText(const Message& message, const void* record) {
    std::string text;
    for (const Field& field : message.fields) {
        const void* value = At(record, field.offset);
        if (IsDefault(field, value)) continue;
        text += engine::Str(text.empty() ? "" : ", ", field.name, ": ");
        if (field.secret)
            text += "***";
        else
            text += IsList(field) ? ListText(field, value) : ValueText(field, Plain(field, value));
    }
    return engine::Str('{', text, '}');
}

}  // namespace

Elements ElementsOf(const Field& field, const void* list) {
    if (field.type == Type::Message) return field.message->elements(list);
    return field.type == Type::Text ? ElementsIn<std::string>(list) : ElementsIn<int32_t>(list);
}

bool IsDefault(const Field& field, const void* value) {
    if (IsList(field)) return ElementsOf(field, value).count == 0;
    switch (field.type) {
        case Type::Int32:
        case Type::UInt32:
        case Type::Enum:
            return As<int32_t>(value) == field.defaultNumber;
        case Type::Int64:
        case Type::UInt64:
            return As<int64_t>(value) == field.defaultNumber;
        case Type::Bool:
            return As<bool>(value) == (field.defaultNumber != 0);
        case Type::Double:
            return As<double>(value) == field.defaultNumber;
        case Type::Text:
            if (field.label == Label::Optional) return As<std::string>(value) == field.defaultText;
            [[fallthrough]];
        case Type::Bytes:
            return !As<std::optional<std::string>>(value);
        case Type::Message:
            return !RecordIn(value);
    }
    return false;
}

std::string Print(const Message& message, const void* record) {
    return engine::Str(message.name, ' ', FieldsText(message, record));
}

}  // namespace vazizo::schema
