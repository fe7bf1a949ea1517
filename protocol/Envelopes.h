#pragma once
// A `req` travels in an `envelope`: as it is, or compressed when its encoding is longer than 80 bytes.
#include <string>

#include "protocol/Record.h"

namespace vazizo {

bool AddEnvelope(const req& request, envelope& result, std::string* error = nullptr);

// Leaves `request` empty where the envelope holds none, which is no failure.
bool RemoveEnvelope(envelope received, Nested<req>& request, std::string* error = nullptr);

// Zlib streams. Inflating refuses what is broken, or more than a message may hold.
std::string Deflated(const std::string& bytes);
bool Inflate(const std::string& compressed, std::string& bytes);

}  // namespace vazizo
