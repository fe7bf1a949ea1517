// Compares the codec with protobuf's own generated code, for a player's session and a shot.
#include <benchmark/benchmark.h>

#include <stdexcept>

#include "benchmarks/stock.pb.h"
#include "protocol/career_status_data.h"
#include "protocol/free_coins_bonus.h"
#include "protocol/GameDTO.h"
#include "protocol/lucky_shot.h"
#include "protocol/session_state.h"
#include "protocol/shop_cards.h"
#include "protocol/shot_taken.h"
#include "protocol/tutorial_shown.h"
#include "protocol/vector.h"

using namespace vazizo;

// A player who has played for some months.
static session_state Session() {
    session_state session{
        .latest_configuration = 40,
        .current_game_state = session_state::current_game_state_enum::not_started,
        .user_id = "8f14e45fceea167a",
        .user_display_name = "Guest_20417",
        .user_coins = 1284500,
        .user_xp = 48210,
        .user_level = 37,
        .authentication_token = std::string(64, 't'),
        .free_coins_bonus = free_coins_bonus{1200, 14400, 500},
        .games_won = 812,
        .user_bucks = 390,
        .new_items = "",
        .daily_bonus_type = session_state::daily_bonus_enum::coins,
        .daily_bonus_quantity = 500,
        .tutorial_data = tutorial_shown{9, {1, 2, 3, 4, 5, 6, 7, 8}},
        .session_id = 1u << 30,
        .best_ad = "",
        .best_shots = "",
        .career_status = career_status_data{.lives = 3, .max_lives = 3, .secs_to_next_free_life = -1},
        .shop_card_data = shop_cards{.seconds_remaining = 3600},
        .server_props = "{}",
        .server_timestamp = 1700000000000,
        .country_code = "IT",
        .lucky_shot_status = lucky_shot{1, 2, 3600, {0, 1, 0, 0, 1}},
        .equipment_selected_slots = "1,2,3",
    };
    for (int i = 0; i < 150; ++i) session.products.push_back({5000 + i, 1 + i % 7});
    for (int i = 0; i < 20; ++i) session.tier_population.push_back({i, 30 * i});
    for (int i = 0; i < 40; ++i) session.achievements.push_back(100 + i);
    for (int i = 0; i < 8; ++i) session.equipped_items.push_back({i, "1001,1102,1203,1304,1405"});
    for (int i = 0; i < 12; ++i) session.user_abtests.push_back({"test_" + std::to_string(i), "default"});
    for (int i = 0; i < 120; ++i) session.career_status->stages.push_back({i + 1, i < 70 ? 1 + i % 3 : -1});
    for (int i = 0; i < 4; ++i)
        session.shop_card_data->cards.push_back({5010 + i, 1, {10, 20, 30}, {"cash", "cash", "cash"}, 3, 3});
    return session;
}

static shot_taken Shot() {
    vazizo::vector point{0.123456789, 1.5, -20};
    return {.player_id = "8f14e45fceea167a",
            .start = point,
            .target = point,
            .final_target = point,
            .lateral_force = point,
            .flyingTime = 0.8125,
            .exitAngle = 12.5,
            .strength = 0.75,
            .directShot = true,
            .timestamp = 31.25,
            .input_lag = 0.05,
            .time_multiplier = 1,
            .position_index = 3,
            .distance = shot_taken::distance_enum::mid,
            .fireball_active = true,
            .animation_id = 2,
            .speed = 1,
            .input_start_pos = point,
            .input_end_pos = point,
            .input_duration = 0.25,
            .input_length = 410.5,
            .input_speed = 1642,
            .lateral_input = 0.1,
            .screen_size = point,
            .screen_inches = 4.9,
            .adjust_y_val = 0.5,
            .screen_to_units = 0.01,
            .last_destination = point,
            .game_type = 0,
            .ball_id = 5001,
            .ball_level = 4,
            .auto_aim_offset = point,
            .myResult = point};
}

template <class Record>
static void Write(benchmark::State& state, const Record& record) {
    for (auto _ : state) {
        std::string bytes;
        if (!GameDTO::Write(record, bytes)) throw std::runtime_error("cannot write");
        benchmark::DoNotOptimize(bytes.data());
    }
}

template <class Record>
static void Read(benchmark::State& state, const Record& record) {
    std::string bytes;
    GameDTO::Write(record, bytes);
    for (auto _ : state) {
        Record read;
        if (!GameDTO::Read(bytes, read)) throw std::runtime_error("cannot read");
        benchmark::DoNotOptimize(&read);
    }
}

template <class Message, class Record>
static Message Stock(const Record& record) {
    std::string bytes;
    Message message;
    if (!GameDTO::Write(record, bytes) || !message.ParseFromString(bytes)) throw std::runtime_error("cannot convert");
    return message;
}

template <class Message>
static void StockWrite(benchmark::State& state, const Message& message) {
    for (auto _ : state) {
        std::string bytes;
        message.SerializeToString(&bytes);
        benchmark::DoNotOptimize(bytes.data());
    }
}

template <class Message>
static void StockRead(benchmark::State& state, const Message& message) {
    std::string bytes = message.SerializeAsString();
    for (auto _ : state) {
        Message read;
        read.ParseFromString(bytes);
        benchmark::DoNotOptimize(&read);
    }
}

BENCHMARK_CAPTURE(Read, session, Session());
BENCHMARK_CAPTURE(StockRead, session, Stock<stock::session_state>(Session()));
BENCHMARK_CAPTURE(Read, shot, Shot());
BENCHMARK_CAPTURE(StockRead, shot, Stock<stock::shot_taken>(Shot()));
BENCHMARK_CAPTURE(Write, session, Session());
BENCHMARK_CAPTURE(StockWrite, session, Stock<stock::session_state>(Session()));
BENCHMARK_CAPTURE(Write, shot, Shot());
BENCHMARK_CAPTURE(StockWrite, shot, Stock<stock::shot_taken>(Shot()));
