// Malicious bytes from the other side: no crash, no hang, no unlimited memory.
#include <gtest/gtest.h>

#include "protocol/envelope.h"
#include "protocol/Envelopes.h"
#include "protocol/req.h"
#include "tests/protocol/Hex.h"
#include "tests/protocol/Peer.h"
#include "tests/support/Damage.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);

using namespace vazizo;

static std::string Repeated(const std::string& hex, size_t times) {
    std::string all, bytes = FromHex(hex);
    for (; times > 0; --times) all += bytes;
    return all;
}

TEST(HostileInputTest, IsRefusedBeforeItCostsMuch) {
    req record;
    std::string error;
    for (const auto& [bytes, reason] : {
             std::pair{Repeated("00", GameDTO::MaxBytes + 1), "req is too long"},
             // Two bytes for each record, and for each text.
             {Repeated("CA 01 00", 5 << 18), "more records and texts than a message may hold"},
             {Repeated("82 04 00", 5 << 18), "more records and texts than a message may hold"},
             // Groups in groups, known and unknown; lengths beyond the end.
             {Repeated("13", 1 << 20), "create_session.client_version cannot be read"},
             {Repeated("A3 3E", 1 << 20), "req is cut short or broken"},
             {FromHex("1A FF FF FF FF 07"), "req.session_state_data cannot be read"},
             {FromHex("92 01 FF FF FF FF FF FF FF FF 7F"), "req.user_info_request_data cannot be read"},
         }) {
        EXPECT_FALSE(GameDTO::Read(bytes, record, &error));
        EXPECT_EQ(error, reason);
    }
}

// Sound messages with some bytes changed, cut out, doubled or moved.
TEST(HostileInputTest, ChangedMessagesDoNoHarm) {
    Peer peer(2);
    engine::Random random(3);
    for (int seed = 0; seed < 200; ++seed) {
        req record;
        envelope packed;
        std::string sound = peer.Make("req", random.Range(2, 172))->SerializeAsString();
        ASSERT_TRUE(GameDTO::Read(sound, record) && AddEnvelope(record, packed));
        if (seed % 4 == 0) GameDTO::Write(packed, sound = {});
        for (int round = 0; round < 200; ++round) {
            const std::string bytes = Damaged(sound, random);
            LLVMFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
        }
    }
}
