#include "protocol/GameDTO.h"

#include <cstddef>

#include "protocol/Schema.h"

namespace vazizo {
namespace {

// A single enumeration value is encoded like a record with one field.
struct Value {
    int32_t number = 0;
    UnknownFields extensionObject;
};

schema::Field ValueField(const schema::Enumeration& type) {
    return {"value", 1 << 3, schema::Type::Enum, schema::Label::Required, false, offsetof(Value, number), 0, "",
            &type,   nullptr};
}

schema::Message ValueMessage(const schema::Enumeration& type, const schema::Field& field) {
    return schema::TableFor<Value>(type.name, {&field, 1}, offsetof(Value, extensionObject));
}

}  // namespace

bool GameDTO::WriteValue(const schema::Enumeration& type, int32_t number, std::string& bytes, std::string* error) {
    schema::Field field = ValueField(type);
    Value value{number, {}};
    return WriteRecord(ValueMessage(type, field), &value, bytes, error);
}

bool GameDTO::ReadValue(const schema::Enumeration& type, std::string_view bytes, int32_t& number, std::string* error) {
    schema::Field field = ValueField(type);
    Value value;
    if (!ReadRecord(ValueMessage(type, field), bytes, &value, error)) return false;
    return number = value.number, true;
}

}  // namespace vazizo
