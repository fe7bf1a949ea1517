// The results of the last competition, kept in the settings: one text for each leaderboard, in which the players' rows
// end with "|##|" and their fields are separated by "|".
#include "app/PlayerData.h"
#include "engine/storage/Settings.h"
#include "protocol/leaderboard_result_info_list.h"

using namespace engine;
using vazizo::leaderboard_entry;
using vazizo::leaderboard_result;

static constexpr std::string_view kEnd = "|##|";

static std::string KeyOf(leaderboard_result::result_type type) {
    return "leaderboard_tp_" + NameOf(type);
}

static std::string RowOf(const leaderboard_entry& player) {
    // A name may hold a "|", since the fields around it are found from both ends. But it must not end the row.
    std::string name = player.display_name.value_or("");
    while (Str('|', name, '|').find(kEnd) != std::string::npos) name = Replace(name, "##", "#");
    return Str(player.country_code.value_or(""), '|', name, '|', player.facebook_id, '|', player.league, '|',
               player.level, '|', player.rank, '|', player.user_id.value_or(""), '|', player.winnings, kEnd);
}

template <class Whole>
static bool ParseWhole(std::string_view text, Whole& value) {
    int64_t number;
    if (!Parse(text, number)) return false;
    value = static_cast<Whole>(number);
    return true;
}

static bool ReadRow(std::string_view row, leaderboard_entry& player) {
    std::vector<std::string> parts = Split(row, '|');
    if (parts.size() < 8) return false;
    const std::string* last = &parts.back();
    size_t behindName = parts.size() - 6;
    std::string name = parts[1];
    for (size_t i = 2; i < behindName; ++i) name += "|" + parts[i];
    player.country_code = parts[0];
    player.display_name = name;
    player.facebook_id = last[-5];
    player.user_id = last[-1];
    return ParseWhole(last[-4], player.league) && ParseWhole(last[-3], player.level) &&
           ParseWhole(last[-2], player.rank) && ParseWhole(last[0], player.winnings);
}

void PlayerData::SaveCompetitionResult(uint32_t competitionId, const vazizo::leaderboard_result_info_list& list) {
    Settings& settings = Settings::Shared();
    // The results are the previous competition's.
    settings.SetInt("leaderboard_compid", static_cast<int>(competitionId) - 1);
    for (const leaderboard_result& result : list.leaderboards) {
        std::string rows;
        for (const leaderboard_entry& player : result.top_players) rows += RowOf(player);
        settings.SetText(KeyOf(result.type), rows);
        if (result.type == leaderboard_result::result_type::league_t)
            settings.SetText("leaderboard_league", ToText(result.league));
        if (result.type == leaderboard_result::result_type::country_t)
            settings.SetText("leaderboard_country", result.country);
    }
}

bool PlayerData::GetCompetitionResult(int competitionId, int type, std::vector<leaderboard_entry>& list,
                                      std::string& aux) {
    const Settings& settings = Settings::Shared();
    if (competitionId != settings.GetInt("leaderboard_compid", -1)) return false;
    auto board = static_cast<leaderboard_result::result_type>(type);
    std::string rows = settings.GetText(KeyOf(board));
    for (size_t from = 0, end; (end = rows.find(kEnd, from)) != std::string::npos; from = end + kEnd.size()) {
        leaderboard_entry player;
        if (ReadRow(std::string_view(rows).substr(from, end - from), player)) list.push_back(player);
    }
    if (board == leaderboard_result::result_type::country_t) aux = settings.GetText("leaderboard_country");
    if (board == leaderboard_result::result_type::league_t) aux = settings.GetText("leaderboard_league");
    return true;
}
