// Records as the game uses them: defaults, copies, names and printing.
#include <gtest/gtest.h>

#include "protocol/career_reward.h"
#include "protocol/create_session.h"
#include "protocol/disconnect.h"
#include "protocol/game_metadata.h"
#include "protocol/ping.h"
#include "protocol/req.h"
#include "protocol/session_state.h"
#include "protocol/shot_taken.h"
#include "protocol/tutorial_shown.h"
#include "protocol/user_info_update.h"
#include "protocol/vector.h"

using namespace vazizo;

TEST(RecordTest, CopiesShareNothing) {
    req reply{.type = req::type_enum::session_state};
    reply.session_state_data = session_state{};
    reply.session_state_data->tutorial_data = tutorial_shown{.index = 3, .completed_states = {1, 2}};

    req copy = reply;
    copy.session_state_data->tutorial_data->completed_states.push_back(3);
    copy.session_state_data->user_coins = 100;

    EXPECT_EQ(reply.session_state_data->tutorial_data->completed_states.size(), 2u);
    EXPECT_EQ(reply.session_state_data->user_coins, 0u);
    reply = std::move(copy);
    EXPECT_EQ(reply.session_state_data->user_coins, 100u);
    reply.session_state_data.Clear();
    EXPECT_FALSE(reply.session_state_data);
}

TEST(RecordTest, PrintsWhatIsSetButNoCredentials) {
    EXPECT_EQ(ToText(req{}), "req {}");
    EXPECT_EQ(engine::Str("got ", game_metadata{.tier_id = -2, .weather_condition = "sun"}),
              "got game_metadata {tier_id: -2, weather_condition: \"sun\"}");
    EXPECT_EQ(ToText(career_reward{.prize = {{.type = user_info_update::type_enum::cash, .delta_amount = 5}, {}}}),
              "career_reward {prize: [{type: cash, delta_amount: 5}, {}]}");
    EXPECT_EQ(ToText(shot_taken{.player_id = "", .start = vazizo::vector{1, 0.5}, .game_type = 0}),
              "shot_taken {player_id: \"\", start: {x: 1, y: 0.5}, game_type: 0}");
    EXPECT_EQ(ToText(create_session{.authentication_token = "abc", .username = "u", .password = "secret"}),
              "create_session {authentication_token: ***, username: \"u\", password: ***}");
}

TEST(RecordTest, EnumerationsHaveNamesAndHoldAnyNumber) {
    EXPECT_EQ(engine::NameOf(disconnect::reason_enum::login_elsewhere), "login_elsewhere");
    EXPECT_EQ(engine::NameOf(req{}.type), "0");
}
