#include "net/Envelope.h"

#include "engine/base/Text.h"
#include "protocol/Envelopes.h"

std::string Envelope::Pack(std::string_view text) {
    std::string bytes(text);
    return engine::Utf16Length(text) > PACKET_COMPRESS_TRESHOLD ? vazizo::Deflated(bytes) : bytes;
}

std::string Envelope::Unpack(const std::string& bytes) {
    std::string text;
    return vazizo::Inflate(bytes, text) ? text : bytes;
}
