#include <gtest/gtest.h>
#include <zlib.h>

#include "protocol/envelope.h"
#include "protocol/Envelopes.h"
#include "protocol/req.h"
#include "tests/protocol/Hex.h"

using namespace vazizo;

static req Search(size_t length) {
    return {.type = req::type_enum::search_user_request, .search_user_request_data = std::string(length, 'a')};
}

TEST(EnvelopesTest, PacksWhatIsLongerThan80Bytes) {
    envelope packed;
    ASSERT_TRUE(AddEnvelope({.type = req::type_enum::quit_game}, packed));
    EXPECT_EQ(Written(packed), "08 00 12 02 08 12");

    for (auto [length, size] : {std::pair{75, 0}, {76, 81}}) {  // encoded, five bytes more
        ASSERT_TRUE(AddEnvelope(Search(length), packed));
        EXPECT_EQ(packed.uncompressed_size, size);
        EXPECT_EQ(packed.uncompressed_data ? 0 : 81, size);
        Nested<req> request;
        ASSERT_TRUE(RemoveEnvelope(packed, request));
        EXPECT_EQ(request->search_user_request_data.size(), static_cast<size_t>(length));
    }

    std::string error;
    EXPECT_FALSE(AddEnvelope(req{}, packed, &error));
    EXPECT_EQ(error, "req.type: req.type_enum has no value 0");
}

TEST(EnvelopesTest, RefusesBrokenAndSwollenData) {
    using compression = envelope::compression_type_enum;
    Nested<req> request = req{};
    EXPECT_TRUE(RemoveEnvelope({}, request));
    EXPECT_FALSE(request);

    std::string zeros(GameDTO::MaxBytes + 1, '\0'), bomb(compressBound(zeros.size()), '\0');
    uLongf size = bomb.size();
    compress(reinterpret_cast<Bytef*>(bomb.data()), &size, reinterpret_cast<const Bytef*>(zeros.data()), zeros.size());
    bomb.resize(size);
    envelope packed;
    ASSERT_TRUE(AddEnvelope(Search(500), packed));
    for (const std::string& data :
         {bomb, packed.compressed_data->substr(0, 12), std::string("no zlib"), std::string()}) {
        std::string error;
        EXPECT_FALSE(
            RemoveEnvelope({.compression_type = compression::compressed, .compressed_data = data}, request, &error));
        EXPECT_EQ(error, "envelope.compressed_data is broken or too long");
    }
    EXPECT_FALSE(request);
}

TEST(EnvelopesTest, FollowsItsLengthOnAConnection) {
    std::string bytes = "x";
    ASSERT_TRUE(GameDTO::WriteWithLength(Search(300), bytes));
    EXPECT_EQ(ToHex(bytes.substr(0, 7)), "78 00 00 01 32 08 31");
    EXPECT_EQ(GameDTO::ReadLength(std::string_view(bytes).substr(1)), bytes.size() - 5);
    EXPECT_FALSE(GameDTO::WriteWithLength(req{}, bytes));
    EXPECT_EQ(bytes.size(), 5 + 306u);
}
