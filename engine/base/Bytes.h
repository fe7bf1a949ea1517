#pragma once
// Hashes and encodings of bytes. A std::string holds bytes as well as text.
#include <string>
#include <string_view>

namespace engine {

class Random;

std::string Md5Text(std::string_view bytes);  // 32 lower-case hexadecimal digits
std::string RandomGuid(Random& random);       // 32 lower-case hexadecimal digits, without dashes

std::string ToBase64(std::string_view bytes);
bool FromBase64(std::string_view text, std::string& bytes);  // false, and `bytes` untouched, when it isn't Base64

// For a part of a URL: everything but letters, digits and -._~ becomes %XX.
std::string PercentEncode(std::string_view text);

// Raw LZF data, without header or length. Unpacking fails on broken data, and on too much: the limit is between 8 and
// 16 MB, depending on the packed size.
std::string PackLzf(std::string_view bytes);
bool UnpackLzf(std::string_view packed, std::string& bytes);

}  // namespace engine
