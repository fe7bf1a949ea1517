// One input of hostile bytes, for HostileInputTest and for a coverage-guided fuzzer (fuzz.sh).
#include <cstdlib>

#include "protocol/envelope.h"
#include "protocol/Envelopes.h"
#include "protocol/GameDTO.h"
#include "protocol/req.h"

using namespace vazizo;

// Every record that can be read must be printable, and the same after it was written and read again.
static void Check(const req& record) {
    std::string once, twice;
    if (ToText(record).empty()) std::abort();
    if (!GameDTO::Write(record, once)) return;  // a field that never arrived may lack a valid value
    req again;
    if (!GameDTO::Read(once, again) || !GameDTO::Write(again, twice) || once != twice) std::abort();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view bytes(reinterpret_cast<const char*>(data), size);
    envelope received;
    Nested<req> request;
    if (GameDTO::Read(bytes, received) && RemoveEnvelope(std::move(received), request) && request) Check(*request);
    req record;
    if (GameDTO::Read(bytes, record)) Check(record);
    return 0;
}
