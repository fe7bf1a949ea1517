#pragma once
// Converts records and their bytes to texts, for tables of test cases.
#include <string>

#include "engine/base/Text.h"
#include "protocol/GameDTO.h"

// "08 12"
inline std::string ToHex(std::string_view bytes) {
    std::string text;
    for (unsigned char byte : bytes) {
        if (!text.empty()) text += ' ';
        for (int digit : {byte >> 4, byte & 15}) text += "0123456789ABCDEF"[digit];
    }
    return text;
}

inline std::string FromHex(const std::string& text) {
    std::string bytes;
    for (const std::string& byte : engine::Split(text, ' '))
        if (!byte.empty()) bytes += static_cast<char>(std::stoi(byte, nullptr, 16));
    return bytes;
}

// The record's bytes, or the error.
template <class T>
std::string Written(const T& record) {
    std::string bytes, error;
    return vazizo::GameDTO::Write(record, bytes, &error) ? ToHex(bytes) : error;
}

// The record that the bytes contain, or the error.
template <vazizo::Record T>
std::string Read(const std::string& hex, T record = {}) {
    std::string error;
    return vazizo::GameDTO::Read(FromHex(hex), record, &error) ? ToText(record) : error;
}
