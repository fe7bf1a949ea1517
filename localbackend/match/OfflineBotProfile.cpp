#include "localbackend/match/OfflineBotProfile.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "protocol/user_data.h"

using namespace engine;

vazizo::user_data OfflineBotProfile::MakeUp(Random& random) const {
    vazizo::user_data bot{.level = level, .xp = 25};
    MakeUpGames(bot, random);
    MakeUpStreaks(bot, random);
    MakeUpRecords(bot, random);
    return bot;
}

void OfflineBotProfile::MakeUpGames(vazizo::user_data& bot, Random& random) const {
    int winPercent = random.Range(20, 80);
    int games = level * random.Range(2, 6);
    int goals = level * random.Range(4, 11);
    if (isPlayerKnown) {
        double spread = 0.01 * random.Range(0, 10) * (level > playerLevel ? 1 : -1);
        games = level == playerLevel ? playerGames + hasLost : level + ToInt((1 + spread) * playerGames) - playerLevel;
        games = std::max(games, level);
        if (playerGames > 0) {
            int playerPercent = ToInt(100.0 * playerWins / playerGames);
            winPercent = std::clamp(ToInt(playerPercent * (0.9 + 0.01 * random.Range(0, 20))), 10, 90);
        }
        goals = ToInt((1 + 0.01 * random.Range(0, 15)) * playerGoals);
    }
    int wins = std::max({ToInt(winPercent * 0.01 * games), hasLost ? 0 : 1, level > 2 ? level : 0});
    if (hasLost && games == wins) ++games;

    bot.games_played = games;
    bot.games_won = wins;
    bot.total_winnings = wins;
    bot.goals_scored = games == 1 ? 1 : std::max(goals, 5 * games);
}

void OfflineBotProfile::MakeUpStreaks(vazizo::user_data& bot, Random& random) const {
    int streak = random.Range(1, 9), wins = bot.games_won;
    bot.win_streak = hasLost ? 0 : std::min(streak, wins);
    bot.loss_streak = hasLost ? std::min(streak, bot.games_played) : 0;
    if (wins == bot.games_played) bot.win_streak = wins;

    int best = std::max(std::min(random.Range(2, 10), wins), bot.win_streak);
    if (best != bot.win_streak) {
        if (wins < best + bot.win_streak) best = bot.win_streak;  // too few wins for two different streaks
        if (hasLost && bot.games_played == wins + 1 && best > 0) best = wins;
    }
    bot.best_win_streak = best;
}

void OfflineBotProfile::MakeUpRecords(vazizo::user_data& bot, Random& random) const {
    int wins = bot.games_won;
    bool isFirstWin = !hasLost && wins == 1;

    int scored = 10 + random.Range(1, 4), conceded = 4 + random.Range(1, 4);
    if (wasFreeKicks && (scored - conceded < points - playerPoints || isFirstWin)) {
        scored = pointsForBest;
        conceded = playerPointsForBest;
    }

    int usual = std::clamp(ToInt(2.5 * bot.goals_scored / std::max(bot.games_played, 1)), 25, 100);
    int bestRace = std::max({usual, random.Range(25, 50), points});
    if (bot.games_played == 1 || isFirstWin) bestRace = hasLost ? 0 : points;  // only this match can be his best
    if (wasFreeKicks) bestRace = 1;

    bool hasRace = bestRace != 0 && wins != 0 && !(isFirstWin && wasFreeKicks);
    bool hasKicks = wins != 0 && !(wins == 1 && hasRace) && (wasFreeKicks || !isFirstWin);
    bot.best_shots = hasRace ? ToText(bestRace) : "";
    bot.best_ad = hasKicks ? Str(scored, '-', conceded) : "";
}
