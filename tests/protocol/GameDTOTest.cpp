// The encoding of the protocol, above all where it differs from plain proto2.
#include <gtest/gtest.h>

#include <cmath>

#include "protocol/career_stage.h"
#include "protocol/collect_free_coins_result.h"
#include "protocol/customization_info.h"
#include "protocol/envelope.h"
#include "protocol/free_coins_bonus.h"
#include "protocol/game_metadata.h"
#include "protocol/game_timeout_state.h"
#include "protocol/GameDTO.h"
#include "protocol/gift_action.h"
#include "protocol/gifting_exchange_party.h"
#include "protocol/leaderboard.h"
#include "protocol/minimize_game.h"
#include "protocol/ping.h"
#include "protocol/req.h"
#include "protocol/setting.h"
#include "protocol/shop_card.h"
#include "protocol/shot_taken.h"
#include "protocol/tutorial_shown.h"
#include "protocol/user_data.h"
#include "protocol/user_mission_progress.h"
#include "tests/protocol/Hex.h"

using namespace vazizo;
using type = req::type_enum;

struct Case {
    std::string is, expected;
};

static void Check(const std::vector<Case>& cases) {
    for (const Case& c : cases) EXPECT_EQ(c.is, c.expected);
}

TEST(GameDTOTest, WritesExactBytes) {
    leaderboard_entry entry{.user_id = "u1",
                            .display_name = "A",
                            .level = 5,
                            .rank = 1,
                            .winnings = 300,
                            .country_code = "IT",
                            .league = 1};
    Check({
        {Written(req{.type = type::quit_game}), "08 12"},
        {Written(req{.type = type::equipment_update_request}), "08 B6 01"},
        {Written(req{.type = type::pom_prize_request, .pom_products_list = {3, 5}}), "08 8E 01 D0 08 03 D0 08 05"},
        {Written(leaderboard{.top_world_leaderboard = {entry}, .country = "IT", .league = 1}),
         "2A 14 0A 02 75 31 12 01 41 18 05 20 01 28 AC 02 3A 02 49 54 40 01 6A 02 49 54 70 01"},
        {Written(type::shot_outcome), "08 0F"},
        {Written(envelope{envelope::compression_type_enum::compressed, {}, "", 81}), "08 01 1A 00 20 51"},
        // A required number is always written, an optional one unless it has its default.
        {Written(ping{}), "08 00"},
        {Written(ping{.player_rtt = -0.0, .timestamp = NAN}), "08 00 19 00 00 00 00 00 00 F8 7F"},
        {Written(career_stage{.id = 1, .status = -1}), "08 01 10 FF FF FF FF FF FF FF FF FF 01"},
        {Written(game_timeout_state{.game_state = game_timeout_state::game_state_enum::interstitial}), "28 00 30 04"},
        {Written(game_metadata{}), "78 00 80 01 00"},
        {Written(game_metadata{.game_type = game_metadata::game_type_enum::all_in}), "08 03 78 00 80 01 00"},
        // A required text is written if it is set, an optional one unless it has its default.
        {Written(customization_info{.slot_id = 3}), "08 03"},
        {Written(customization_info{.slot_id = 3, .equipped_items = ""}), "08 03 12 00"},
        {Written(req{.type = type::quit_game, .stat_data = ""}), "08 12 92 06 00"},
        {Written(gift_action{gift_action_type::consume_gift, gifting_exchange_party{"u7"}, 50}),
         "08 03 12 04 0A 02 75 37 18 32"},
        {Written(gift_action{gift_action_type::send_gift}), "08 01"},
        // One list is packed, and is written even if it is empty.
        {Written(user_data{.level = 2}),
         "18 02 20 00 28 00 30 00 38 00 48 00 60 00 68 00 70 00 78 00 80 01 00 88 01 00 AA 01 00 B0 01 00 C0 01 00"},
        // A value that the enumeration lacks makes the whole record fail.
        {Written(req{}), "req.type: req.type_enum has no value 0"},
        {Written(req{.type = type::gift_action_request, .gift_action_request_data = gift_action{}}),
         "gift_action.type: gift_action_type has no value 0"},
        {Written(setting{}), "setting.name: setting.setting_enum has no value 0"},
        {Written(type{9}), "req.type_enum.value: req.type_enum has no value 9"},
    });
}

TEST(GameDTOTest, ReadsWhatPeersMaySend) {
    Check({
        {Read<req>(""), "req {}"},
        {Read<req>("08 B6 01"), "req {type: equipment_update_request}"},
        {Read<user_mission_progress>("0A 00 15 00 00 00 3F"), "user_mission_progress {user_id: \"\", progress: 0.5}"},
        {Read<ping>("09 05 00 00 00 00 00 00 00"), "ping {id: 5}"},
        {Read<ping>("0D FE FF FF FF"), "ping {id: -2}"},
        {Read<shop_card>("18 07 1A 03 03 AC 02 18 05"), "shop_card {prizes: [7, 3, 300, 5]}"},
        {Read<collect_free_coins_result>("0B 08 07 0C 0A 02 10 09"),
         "collect_free_coins_result {next_bonus: {secs_since_last: 7, interval_in_secs: 9}}"},
        // Reading adds to the record: the last number or text is kept, lists and bytes are appended.
        {Read<tutorial_shown>("08 02 10 04", {.index = 1, .completed_states = {3}}),
         "tutorial_shown {index: 2, completed_states: [3, 4]}"},
        {Read<envelope>("08 01 1A 02 41 42 1A 01 43"),
         "envelope {compression_type: compressed, compressed_data: 3 bytes}"},
        // Each of these makes the whole record fail.
        {Read<req>("08 09"), "req.type_enum has no value 9"},
        {Read<envelope>("08 00 12 02 08 09"), "req.type_enum has no value 9"},
        {Read<minimize_game>("08 02"), "minimize_game.pause cannot be read"},
        {Read<ping>("0A 01 05"), "ping.id cannot be read"},
        {Read<user_mission_progress>("08 05"), "user_mission_progress.user_id cannot be read"},
        {Read<user_mission_progress>("0A 02 75"), "user_mission_progress.user_id cannot be read"},
        {Read<collect_free_coins_result>("0A 03 08 07"), "collect_free_coins_result.next_bonus cannot be read"},
        {Read<collect_free_coins_result>("0B 08 07"), "free_coins_bonus is cut short or broken"},
        {Read<ping>("00"), "ping is cut short or broken"},
    });
}

TEST(GameDTOTest, KeepsUnknownFieldsBehindTheKnownOnes) {
    // A text, a group, and a number whose field header is longer than necessary.
    std::string unknown = "9A 3E 02 68 69 A3 3E 08 01 A4 3E A8 BE 80 00 05";
    ping record;
    ASSERT_TRUE(GameDTO::Read(FromHex(unknown + " 08 01"), record));
    EXPECT_EQ(Written(record), "08 01 " + unknown);
}
