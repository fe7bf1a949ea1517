#pragma once
// A `req` is sent inside an `envelope`, and is compressed if its encoding is longer than 80 bytes.
#include <string>

#include "protocol/Record.h"

namespace vazizo {

bool AddEnvelope(const req& request, envelope& result, std::string* error = nullptr);

// If the envelope is empty, `request` is left empty, and the result is still true.
bool RemoveEnvelope(envelope received, Nested<req>& request, std::string* error = nullptr);

// Zlib streams. Inflate fails if the data is invalid, or longer than a message may be.
std::string Deflated(const std::string& bytes);
bool Inflate(const std::string& compressed, std::string& bytes);

}  // namespace vazizo
