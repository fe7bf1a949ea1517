#pragma once
// The older wrapping, for texts: their UTF-8 bytes, as a zlib stream when they are long.
#include <string>
#include <string_view>

class Envelope {
public:
    static constexpr int PACKET_COMPRESS_TRESHOLD = 90;  // characters

    static std::string Pack(std::string_view text);
    static std::string Unpack(const std::string& bytes);  // what doesn't inflate is the text itself
};
