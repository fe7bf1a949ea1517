#include "engine/base/Bytes.h"

#include <liblzf/lzf.h>
#include <openssl/evp.h>

#include <algorithm>
#include <cerrno>

#include "engine/base/Random.h"

namespace engine {

constexpr size_t kMostUnpacked = 16 << 20;

static std::string Hex(const uint8_t* bytes, size_t count) {
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (size_t i = 0; i < count; ++i) text += {digits[bytes[i] >> 4], digits[bytes[i] & 15]};
    return text;
}

std::string Md5Text(std::string_view bytes) {
    uint8_t digest[16];
    EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr);
    return Hex(digest, sizeof digest);
}

std::string RandomGuid(Random& random) {
    uint8_t bytes[16];
    random.Fill(bytes, sizeof bytes);
    bytes[6] = (bytes[6] & 0x0F) | 0x40;  // version 4: random
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    return Hex(bytes, sizeof bytes);
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length = EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
                                 reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(length);
    return text;
}

bool FromBase64(std::string_view text, std::string& bytes) {
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    if (text.size() % 4 != 0 || text.substr(0, text.size() - padding).find_first_of("= \t\r\n") != text.npos)
        return false;
    std::string decoded(text.size() / 4 * 3, '\0');
    int length = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(decoded.data()),
                                 reinterpret_cast<const uint8_t*>(text.data()), static_cast<int>(text.size()));
    if (length < 0) return false;
    decoded.resize(length - padding);
    bytes = std::move(decoded);
    return true;
}

std::string PercentEncode(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    for (char c : text) {
        auto byte = static_cast<uint8_t>(c);
        if (plain.find(c) != plain.npos)
            result += c;
        else
            result += {'%', digits[byte >> 4], digits[byte & 15]};
    }
    return result;
}

std::string PackLzf(std::string_view bytes) {
    std::string packed(bytes.size() * 2 + 16, '\0');
    packed.resize(lzf_compress(bytes.data(), bytes.size(), packed.data(), packed.size()));
    return packed;
}

bool UnpackLzf(std::string_view packed, std::string& bytes) {
    if (packed.empty()) return bytes.clear(), true;
    for (size_t room = packed.size() * 2; room <= kMostUnpacked; room *= 2) {
        std::string unpacked(room, '\0');
        errno = 0;
        unsigned length = lzf_decompress(packed.data(), packed.size(), unpacked.data(), unpacked.size());
        if (length > 0) {
            unpacked.resize(length);
            bytes = std::move(unpacked);
            return true;
        }
        if (errno != E2BIG) return false;
    }
    return false;
}

}  // namespace engine
