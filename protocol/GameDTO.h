#pragma once
// Encodes and decodes every record and enumeration of the protocol: protobuf's wire format with proto2's rules, except
// for these differences, on which other programs rely.
//
// Writing: an optional field is written only if it differs from its default. A required text or nested record that
// isn't set is left out. A number that its enumeration lacks is an error. Unknown fields are written last.
//
// Reading adds to the given record: lists and bytes are appended. A missing required field is no error. Errors are: a
// number that its enumeration lacks, a boolean other than 0 and 1, and a wire type that doesn't fit the field. Whole
// numbers accept every numeric wire type, doubles also floats, and records also groups.
#include <string>
#include <string_view>
#include <type_traits>

#include "protocol/Record.h"

namespace vazizo {

namespace schema {
struct Message;
struct Enumeration;
template <class T>
const Message& MessageOf();
template <class T>
const Enumeration& EnumerationOf();
}  // namespace schema

class GameDTO {
public:
    // Longer messages are refused before allocating memory, and so are messages that would grow to many times their
    // length.
    static constexpr size_t MaxBytes = 4 << 20;

    // Appends the record's encoding to `bytes`. On failure `bytes` stays as it was, and `error` says what was wrong.
    template <Record T>
    static bool Write(const T& record, std::string& bytes, std::string* error = nullptr) {
        return WriteRecord(schema::MessageOf<T>(), &record, bytes, error);
    }
    // After a failure the record is only partly filled: don't use it.
    template <Record T>
    static bool Read(std::string_view bytes, T& record, std::string* error = nullptr) {
        return ReadRecord(schema::MessageOf<T>(), bytes, &record, error);
    }

    // On a connection, each message follows its length: four bytes, the most significant first.
    template <Record T>
    static bool WriteWithLength(const T& record, std::string& bytes, std::string* error = nullptr) {
        size_t start = bytes.size();
        bytes.append(LengthBytes, '\0');
        if (!Write(record, bytes, error)) return bytes.resize(start), false;
        for (size_t i = 0, length = bytes.size() - start - LengthBytes; i < LengthBytes; ++i)
            bytes[start + i] = static_cast<char>(length >> 8 * (LengthBytes - 1 - i));
        return true;
    }
    // The length in the first four bytes. Close the connection if it is more than MaxBytes.
    static size_t ReadLength(std::string_view bytes) {
        size_t length = 0;
        for (char c : bytes.substr(0, LengthBytes)) length = length << 8 | static_cast<unsigned char>(c);
        return length;
    }
    static constexpr size_t LengthBytes = 4;

    // A single enumeration value is written as field 1.
    template <class E>
        requires std::is_enum_v<E>
    static bool Write(E value, std::string& bytes, std::string* error = nullptr) {
        return WriteValue(schema::EnumerationOf<E>(), static_cast<int32_t>(value), bytes, error);
    }
    template <class E>
        requires std::is_enum_v<E>
    static bool Read(std::string_view bytes, E& value, std::string* error = nullptr) {
        int32_t number = 0;
        if (!ReadValue(schema::EnumerationOf<E>(), bytes, number, error)) return false;
        value = static_cast<E>(number);
        return true;
    }

private:
    static bool WriteRecord(const schema::Message& message, const void* record, std::string& bytes, std::string* error);
    static bool ReadRecord(const schema::Message& message, std::string_view bytes, void* record, std::string* error);
    static bool WriteValue(const schema::Enumeration& type, int32_t number, std::string& bytes, std::string* error);
    static bool ReadValue(const schema::Enumeration& type, std::string_view bytes, int32_t& number, std::string* error);
};

}  // namespace vazizo
