#pragma once
// Turns every record and enumeration of the protocol into bytes and back: protobuf's wire format under proto2 rules,
// with these differences, on which peers depend:
//
// Writing: an optional field goes out only when it differs from its default; a text or nested record that is required
// but unset is left out; a number that its enumeration lacks fails the whole record. Unknown fields go out last.
//
// Reading merges into the given record: lists grow, and so do bytes. A missing required field is no error. These fail
// the whole record: a number that its enumeration lacks, a boolean other than 0 and 1, and a field that arrives in a
// wire type that its own type cannot take. Whole numbers take every numeric form, doubles also floats, records groups.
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
    // What is longer is refused before anything is allocated for it; so is what would swell to many times its length.
    static constexpr size_t MaxBytes = 4 << 20;

    // Appends the record's encoding to `bytes`. On failure `bytes` stays as it was, and `error` says what was wrong.
    template <Record T>
    static bool Write(const T& record, std::string& bytes, std::string* error = nullptr) {
        return WriteRecord(schema::MessageOf<T>(), &record, bytes, error);
    }
    // After a failure the record is half filled: drop it.
    template <Record T>
    static bool Read(std::string_view bytes, T& record, std::string* error = nullptr) {
        return ReadRecord(schema::MessageOf<T>(), bytes, &record, error);
    }

    // On a connection each message follows its length: four bytes, the most significant first.
    template <Record T>
    static bool WriteWithLength(const T& record, std::string& bytes, std::string* error = nullptr) {
        size_t start = bytes.size();
        bytes.append(LengthBytes, '\0');
        if (!Write(record, bytes, error)) return bytes.resize(start), false;
        for (size_t i = 0, length = bytes.size() - start - LengthBytes; i < LengthBytes; ++i)
            bytes[start + i] = static_cast<char>(length >> 8 * (LengthBytes - 1 - i));
        return true;
    }
    // The length that the first four bytes announce. Hang up on more than MaxBytes.
    static size_t ReadLength(std::string_view bytes) {
        size_t length = 0;
        for (char c : bytes.substr(0, LengthBytes)) length = length << 8 | static_cast<unsigned char>(c);
        return length;
    }
    static constexpr size_t LengthBytes = 4;

    // A value by itself is written as field 1.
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
