// We can read what protobuf writes, and we write the same bytes again.
#include <gtest/gtest.h>

#include "protocol/req.h"
#include "tests/protocol/Hex.h"
#include "tests/protocol/Peer.h"

TEST(PeerTest, RecordsOfEveryKindPassBothWays) {
    Peer peer(1);
    const auto& fields = *Peer::Schema().FindMessageTypeByName("req");
    for (int i = 0; i < 30 * fields.field_count(); ++i) {
        int number = fields.field(i % fields.field_count())->number();
        std::string theirs = peer.Make("req", number)->SerializeAsString(), ours, error;
        vazizo::req record;
        ASSERT_TRUE(vazizo::GameDTO::Read(theirs, record, &error)) << error;
        ASSERT_TRUE(vazizo::GameDTO::Write(record, ours, &error)) << error;
        ASSERT_EQ(ToHex(ours), ToHex(theirs)) << ToText(record);
        ASSERT_FALSE(record.extensionObject);
    }
    // No `req` contains an envelope.
    EXPECT_EQ(static_cast<int>(peer.made.size()), Peer::Schema().message_type_count() - 1);
}
