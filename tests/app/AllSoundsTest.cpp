// Checks that apply to every sound that the build makes.
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <set>
#include <sstream>

#include "engine/audio/Sound.h"
#include "engine/base/Installation.h"
#include "engine/base/Math.h"

namespace {

using engine::Sound;
using Samples = std::vector<float>;

// Sounds that code plays by name. Names in the content are checked where the content is read.
constexpr const char* kPlayedByName = R"(
    321 achievement achievement_popup baloon_rematch_no baloon_rematch_yes baloon_want_to_play bar_challenge
    buzz_time_out career_red_box challenge click courtyard_exult0 courtyard_exult1 courtyard_exult2 dd_cards dd_light
    dd_light_small dunk_fail_notice dunk_success_notice final_whistle fire_ball free_golden_switch goal_sound hurry_up
    interface jingle lucky_ball_ready lucky_circle_vanishes lucky_shot_center lucky_shot_paper lucky_shot_target
    medal_bronze medal_gold medal_silver menu_achievement_cup menu_bag_light menu_bag_unlock menu_big_panel_close
    menu_big_panel_open menu_button_collect menu_card_fx menu_career_bonuspath menu_career_camera_back
    menu_career_circle_light_level menu_career_crowd menu_career_fireworks menu_career_go_to_billboard
    menu_career_padlock_open menu_career_unlocked menu_career_unlocked_end menu_click menu_close_sticker
    menu_congratulation_panel menu_cup_bar_won menu_cup_fireworks menu_labelplayer_fadein menu_labelplayer_fadeout
    menu_level_up menu_money_in menu_money_out menu_number_stats menu_open_bag_zip menu_panel menu_player_move
    menu_rew_bag_bounce menu_rew_bag_house menu_rew_bag_light menu_rew_players menu_rew_questionmark_bag
    menu_rew_rematch menu_roulette_click menu_roulette_end menu_roulette_wheel_music menu_roulette_win
    menu_selected_opponent menu_side_panel menu_skills_level_up menu_skills_sticker menu_skills_sticker_short
    menu_slot_opponent menu_stats_upgrade_pressed menu_stats_upgrade_ready menu_sticker_common menu_sticker_epic
    menu_sticker_premium menu_stickers_animation menu_winner_opponent menu_winner_player menu_xp oooh padlock_open
    rain rebound single_whistle spk_amazing spk_showtime swish swoosh uuuh vip_pass_bounce vip_pass_change_color
    vip_pass_infinity vip_pass_unlock wall_impact)";

bool IsLoop(const std::string& name) {
    static const std::set<std::string> loops = {
        "crowd_ambience",     "hurry_up", "interface",    "menu_career_unlocked", "menu_roulette_wheel_music",
        "menu_slot_opponent", "rain",     "thunder_loop", "wheel_ticks"};
    return loops.contains(name) || name.starts_with("crowd_song");
}

Samples LeftOf(const Sound& sound) {
    const std::vector<int16_t> all = sound.Samples();
    Samples left;
    for (size_t i = 0; i < all.size(); i += static_cast<size_t>(sound.Channels())) left.push_back(all[i] / 32768.0f);
    return left;
}

// The level of the loudest 0.2 seconds, in dB.
double Level(const Samples& samples) {
    constexpr size_t kWindow = 8820;
    double sum = 0, most = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        sum += samples[i] * samples[i];
        if (i >= kWindow) sum -= samples[i - kWindow] * samples[i - kWindow];
        most = std::max(most, sum);
    }
    return 10 * std::log10(most / kWindow);
}

// What remains of a sound on a loudspeaker that fades out below 300 Hz.
Samples OnAPhone(Samples samples) {
    constexpr float kStep = 2 * engine::kPi * 300 / 44100;
    float low = 0, band = 0;
    for (float& sample : samples) {
        low += kStep * band;
        sample -= low + 1.41f * band;
        band += kStep * sample;
    }
    return samples;
}

// How sharply the wave bends between its end and its beginning, relative to the sharpest bend nearby.
float Seam(const Samples& samples) {
    const auto at = [&](int i) {
        return samples[i < 0 ? samples.size() - static_cast<size_t>(-i) : static_cast<size_t>(i)];
    };
    float seam = 0, around = 0.001f;
    for (int i = -300; i < 300; ++i) {
        if (i == 0) continue;  // a note may begin here
        float& most = i == -1 ? seam : around;
        most = std::max(most, std::abs(at(i - 1) - 2 * at(i) + at(i + 1)));
    }
    return seam / around;
}

TEST(AllSounds, WhatIsPlayedByNameExists) {
    std::istringstream names(kPlayedByName);
    for (std::string name; names >> name;) EXPECT_TRUE(Sound::Get(name)) << name;
}

TEST(AllSounds, AreLevelAndCleanAndHeardOnAPhone) {
    for (const auto& file : std::filesystem::directory_iterator(engine::Installation::MadeContent() + "/sounds")) {
        if (file.path().extension() != ".wav") continue;
        const std::string name = file.path().stem();
        SCOPED_TRACE(name);
        const Samples samples = LeftOf(*Sound::Get(name));
        double sum = 0;
        float peak = 0;
        for (float sample : samples) {
            sum += sample;
            peak = std::max(peak, std::abs(sample));
        }
        const double level = Level(samples);
        EXPECT_LT(peak, 0.9f);
        EXPECT_LT(std::abs(sum) / static_cast<double>(samples.size()), 0.001) << "off the middle line";
        EXPECT_LT(level, -13);
        EXPECT_GT(level, -32);
        EXPECT_GT(Level(OnAPhone(samples)), level - 5.5);
        if (IsLoop(name))
            EXPECT_LT(Seam(samples), 1.2f);
        else
            EXPECT_LT(std::max(std::abs(samples.front()), std::abs(samples.back())), 0.005f) << "it clicks";
    }
}

}  // namespace
