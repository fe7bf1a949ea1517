#pragma once
// The older format for texts: UTF-8 bytes, compressed with zlib if the text is long.
#include <string>
#include <string_view>

class Envelope {
public:
    static constexpr int PACKET_COMPRESS_TRESHOLD = 90;  // characters

    static std::string Pack(std::string_view text);
    static std::string Unpack(const std::string& bytes);  // bytes that can't be decompressed are returned unchanged
};
