#pragma once
// The schema as tables, for code that handles all records alike: the codec and printing. Tables.cpp is generated.
#include <algorithm>
#include <cstring>
#include <span>
#include <string_view>

#include "protocol/Record.h"

namespace vazizo::schema {

enum class Type : uint8_t { Int32, UInt32, Int64, UInt64, Bool, Enum, Double, Text, Bytes, Message };

// A packed list is written as one field; every other list has a field for each element.
enum class Label : uint8_t { Required, Optional, Repeated, Packed };

struct Member {
    std::string_view name;
    int32_t number;
};

struct Enumeration {
    std::string_view name;
    std::span<const Member> members;  // by number

    const Member* Find(int64_t number) const {
        auto member = std::ranges::lower_bound(members, number, {}, &Member::number);
        return member != members.end() && member->number == number ? &*member : nullptr;
    }
};

struct Message;

// The elements of a list.
struct Elements {
    const char* first;
    size_t count;
    size_t size;  // of one element, in bytes
};

// A field's C++ type is int32_t, uint32_t, int64_t, uint64_t, bool or double; an enumeration of int32_t's size;
// std::optional<std::string> for bytes and a required text, std::string for an optional text; Nested<> for a message;
// std::vector<> of int32_t, std::string or records for a list.
struct Field {
    std::string_view name;
    uint32_t tag;  // field number and wire type, as written
    Type type;
    Label label;
    bool secret;
    uint32_t offset;
    int32_t defaultNumber;
    std::string_view defaultText;
    const Enumeration* enumeration;
    const Message* message;
};

struct Message {
    std::string_view name;
    std::span<const Field> fields;  // by number
    uint32_t size;                  // of a record, in bytes
    uint32_t extensionOffset;       // of its UnknownFields
    void* (*make)(void* nested);    // returns the record in a Nested<>; creates it if there is none
    void* (*append)(void* list);    // appends a new record to a list, and returns it
    Elements (*elements)(const void* list);
};

template <class T>
const Message& MessageOf();  // of a record
template <class T>
const Enumeration& EnumerationOf();

template <class T>
Elements ElementsIn(const void* list) {
    const auto& elements = *static_cast<const std::vector<T>*>(list);
    return {reinterpret_cast<const char*>(elements.data()), elements.size(), sizeof(T)};
}

template <class T>
constexpr Message TableFor(std::string_view name, std::span<const Field> fields, uint32_t extensionOffset) {
    static_assert(sizeof(Nested<T>) == sizeof(void*));
    return {name,
            fields,
            sizeof(T),
            extensionOffset,
            [](void* nested) -> void* { return &static_cast<Nested<T>*>(nested)->Make(); },
            [](void* list) -> void* { return &static_cast<std::vector<T>*>(list)->emplace_back(); },
            ElementsIn<T>};
}

inline uint32_t Number(const Field& field) {
    return field.tag >> 3;
}
inline bool IsList(const Field& field) {
    return field.label == Label::Repeated || field.label == Label::Packed;
}
Elements ElementsOf(const Field& field, const void* list);

// The record in a Nested<> of any type, or nullptr. A Nested<> is nothing but a pointer.
inline const void* RecordIn(const void* nested) {
    const void* record;
    std::memcpy(&record, nested, sizeof record);
    return record;
}

// True if the value is the same as in a field that was never set.
bool IsDefault(const Field& field, const void* value);

std::string Print(const Message& message, const void* record);

}  // namespace vazizo::schema

namespace vazizo {

template <class T>
T* CopyRecord(const T& record) {
    return new T(record);
}
template <class T>
void DeleteRecord(T* record) {
    delete record;
}
template <Record T>
std::string ToText(const T& record) {
    return schema::Print(schema::MessageOf<T>(), &record);
}

}  // namespace vazizo
