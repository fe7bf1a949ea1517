// Compares the schema with two lists that were written independently.
#include <gtest/gtest.h>

#include <fstream>
#include <map>
#include <sstream>

#include "tests/protocol/Peer.h"

using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;

static std::string Name(const std::string& fullName) {
    return fullName.substr(std::string("vazizo.").size());
}

static std::string Line(const FieldDescriptor& field) {
    std::ostringstream line;
    line << "  " << field.number() << ' ';
    line << (field.is_packed()     ? "packed"
             : field.is_repeated() ? "repeated"
             : field.is_required() ? "required"
                                   : "optional");
    line << ' ';
    if (field.message_type())
        line << Name(field.message_type()->full_name());
    else if (field.enum_type())
        line << Name(field.enum_type()->full_name());
    else
        line << field.type_name();
    line << ' ' << field.name();
    if (field.has_default_value()) {
        if (field.enum_type())
            line << " = " << field.default_value_enum()->name();
        else if (field.cpp_type() == FieldDescriptor::CPPTYPE_STRING)
            line << " = " << field.default_value_string();
        else
            line << " = " << field.default_value_int32();
    }
    return line.str() + '\n';
}

// Every type of the schema in the form of reading.txt.
static std::map<std::string, std::string> Types() {
    std::map<std::string, std::string> types;
    auto addEnum = [&](const EnumDescriptor& type) {
        std::map<int, std::string> values;
        for (int i = 0; i < type.value_count(); ++i) values[type.value(i)->number()] = type.value(i)->name();
        std::string& text = types[Name(type.full_name())];
        for (const auto& [number, name] : values) text += "  " + std::to_string(number) + ' ' + name + '\n';
    };
    const auto& schema = Peer::Schema();
    for (int i = 0; i < schema.enum_type_count(); ++i) addEnum(*schema.enum_type(i));
    for (int i = 0; i < schema.message_type_count(); ++i) {
        const auto& message = *schema.message_type(i);
        std::string& text = types[message.name()];
        for (int j = 0; j < message.field_count(); ++j) text += Line(*message.field(j));
        for (int j = 0; j < message.enum_type_count(); ++j) addEnum(*message.enum_type(j));
    }
    return types;
}

TEST(SchemaTest, HasEveryTypeThatPeersKnowAndNoOther) {
    std::ifstream file("tests/protocol/types.txt");
    std::string name;
    std::getline(file, name);  // the comment
    auto types = Types();
    while (file >> name) EXPECT_EQ(types.erase(name), 1u) << name;
    for (const auto& [left, text] : types) ADD_FAILURE() << "unknown to peers: " << left;
}

TEST(SchemaTest, AgreesWithTheSecondReading) {
    std::ifstream file("tests/protocol/reading.txt");
    std::map<std::string, std::string> reading;
    std::string* type = nullptr;
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == ' ')
            *type += line + '\n';
        else
            type = &reading[line];
    }
    ASSERT_FALSE(reading.empty());
    auto types = Types();
    for (const auto& [name, text] : reading) EXPECT_EQ(types[name], text) << name;
}
