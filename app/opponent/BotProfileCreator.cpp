#include "app/opponent/BotProfileCreator.h"

#include <algorithm>
#include <cmath>

#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/user_data.h"

using engine::ToInt;

// `from` or more, but less than `below`; `from` if there is no such number.
static int Draw(int from, int below) {
    return from < below ? engine::Random::Shared().Range(from, below) : from;
}

static float Draw(float from, float to) {
    return engine::Random::Shared().Range(from, to);
}

// By how many per cent the bot has done more than the player; negative: less.
static int DrawLead(int levelGap, int below) {
    return (levelGap > 0 ? 1 : -1) * Draw(8, below) + levelGap;
}

int BotProfileCreator::GetRandomBotLevel(int minimumLevel) {
    const int level = PlayerData::Instance()->userData.Level(), spread = level <= 5 ? 1 : level <= 10 ? 3 : 5;
    return level < 2 ? 1 : Draw(std::max(level - spread, minimumLevel), std::min(level + spread, 150));
}

vazizo::user_data BotProfileCreator::GenerateFakeUserData(const Info& info, GameplayTypes gameplayType, bool botWon,
                                                          const TierData& /*tier*/) {
    const Player& player = PlayerData::Instance()->userData;
    const int difficulty = static_cast<int>(info.botDifficulty) + 1, levelGap = info.botLevel - player.Level();
    const int winPerc = Draw(40, 55) + difficulty * 2;
    Record record;
    GenerateFakeUserDataHeader(info, record, difficulty);
    GenerateFakeUserBallData(info, record);
    GenerateFakeUserGameStats(record, player, levelGap, winPerc, botWon);
    GenerateFakeUserBestShotData(info.botLastMatchScore, record, botWon, gameplayType == GameplayTypes::Penaltykick);
    GenerateFakeUserCareerData(info.botLevel, record);
    GenerateFakeUserAchievmentsData(info.botLevel, record);
    GenerateFakeUserRankRecord(info.botLevel, record, player);
    GenerateFakeUserTotalWinnings(record, player, levelGap);
    return record;
}

vazizo::user_data& BotProfileCreator::ModifyFakeUserData(Record& record, const Info& info,
                                                         GameplayTypes /*gameplayType*/, bool botWon,
                                                         const TierData& tier) {
    if (record.equipped_ball.value_or("").empty()) GenerateFakeUserBallData(info, record);
    record.total_winnings = std::max(record.games_won, 0);
    record.win_streak = botWon ? std::max(record.win_streak, 1) : 0;
    record.best_win_streak = std::max(record.best_win_streak, record.win_streak);
    int best;
    if (tier.gameplayType == GameplayTypes::TargetRace &&
        (!engine::Parse(record.best_shots.value_or(""), best) || best < info.botLastMatchScore))
        record.best_shots = engine::ToText(info.botLastMatchScore);
    return record;
}

// --- Country and cups

static std::string DrawCountry(const std::string& playersCountry) {
    if (Draw(1, 100) <= 70) return playersCountry;
    std::vector<std::string> flags = engine::Sprite::NamesIn("flags");
    std::erase(flags, "flags/DEFAULT");
    return flags.empty() ? playersCountry : flags[Draw(0, static_cast<int>(flags.size()))].substr(std::size("flags"));
}

static bool CouldHavePlayed(const TimedSpecialEventDescription& event, int botLevel) {
    if (!event.HasBeenVisibleForUsers() || botLevel < event.minEntryLevel) return false;
    return botLevel > 30 || (PlayerData::currentServerDateTime() - *event.startDate).TotalDays() <
                                BotProfileCreator::GetDayThresholdByLevel(botLevel);
}

void BotProfileCreator::GenerateFakeUserDataHeader(const Info& info, Record& record, int difficulty) {
    record.level = info.botLevel;
    record.display_name = info.botName;
    record.user_id = info.botId;
    record.country_code = DrawCountry(info.botCountryCode);
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (!events) return;
    for (const auto& [id, description] : events->GetAllEvents()) {
        const auto* event = dynamic_cast<const TimedSpecialEventDescription*>(description.get());
        if (!event || !CouldHavePlayed(*event, info.botLevel) || Draw(0, 100) > (info.botLevel <= 30 ? 85 : 70))
            continue;
        int quantity = 1;
        while (quantity < 3 && Draw(0, 100) <= DeterminProbability(info.botLevel, difficulty, quantity + 1)) ++quantity;
        vazizo::product_info& cup = record.cups.emplace_back();
        cup.id = event->myCupItemId;
        cup.quantity = quantity;
    }
}

int BotProfileCreator::GetDayThresholdByLevel(int botLevel) {
    if (botLevel > 30) return 0;
    return botLevel > 20 ? 20 * botLevel - 280 : botLevel > 10 ? 10 * botLevel - 80 : 2 * std::max(botLevel, 1);
}

int BotProfileCreator::DeterminProbability(int botLevel, int botDifficulty, int taskDifficulty) {
    return std::clamp(ToInt(botLevel / 3.0f + 40.0f / taskDifficulty + botDifficulty * 8.0f), 0, 80);
}

float BotProfileCreator::GenerateFermiDistributionValue(float value, float thresholdValue, float spread) {
    if (spread == 0) return value >= thresholdValue ? 1 : 0;
    return 1 / (std::exp((thresholdValue - value) / spread) + 1);
}

// --- The ball

int BotProfileCreator::GenerateStandardBallLevel(int botLevel) {
    if (botLevel <= 2) return 1;
    if (botLevel > 30) return 5;
    const int least = std::min((botLevel + 4) / 5, 4);  // one more for each five levels
    return Draw(least, least + 2);
}

int BotProfileCreator::GeneratePremiumBallLevel(int botLevel) {
    if (botLevel <= 10) return botLevel <= 5 ? 1 : 2;
    if (botLevel <= 20) return botLevel <= 15 ? Draw(2, 4) : Draw(3, 5);
    return Draw(0, 100) <= 20 ? 5 : 4;
}

int BotProfileCreator::GenerateVipBallLevel(int botLevel) {
    if (botLevel <= 15) return 1;
    return botLevel <= 20 ? Draw(1, 3) : Draw(2, botLevel <= 30 ? 4 : 5);
}

void BotProfileCreator::GenerateFakeUserBallData(const Info& info, Record& record) {
    record.equipped_ball = engine::ToText(info.ballId);
    record.equipped_ball_level = 1;
    const auto ball = BallsManager::Get()->GetBall(info.ballId);
    if (!ball) return;
    const BallCategory category = ball->BallData->category;
    if (category == BallCategory::common) record.equipped_ball_level = GenerateStandardBallLevel(info.botLevel);
    if (category == BallCategory::premium) record.equipped_ball_level = GeneratePremiumBallLevel(info.botLevel);
    if (category == BallCategory::vip) record.equipped_ball_level = GenerateVipBallLevel(info.botLevel);
}

// --- Matches

void BotProfileCreator::GenerateFakeUserGameStats(Record& record, const Player& player, int levelGap, int winPerc,
                                                  bool botWon) {
    const int moreGames = DrawLead(levelGap, 10), moreGoals = DrawLead(levelGap, 15);
    record.games_played = std::max(ToInt(moreGames / 100.0f * player.gamesPlayed + player.gamesPlayed), 1);
    record.goals_scored = std::max(ToInt(moreGoals / 100.0f * player.goals_scored + player.goals_scored), 0);
    record.games_won = std::max(ToInt(winPerc * 0.01f * record.games_played), botWon ? 1 : 0);
    if (record.level > 2) record.games_won = std::max(record.games_won, record.level);
    record.games_played = std::max(record.games_played, record.games_won + (botWon ? 0 : 1));
    GenerateFakeWinStreak(record, botWon);
}

void BotProfileCreator::GenerateFakeWinStreak(Record& record, bool botWon) {
    const int won = record.games_won;
    int &streak = record.win_streak, &best = record.best_win_streak;
    streak = botWon ? std::min(Draw(1, 8), won) : 0;
    best = ToInt(2 * std::pow(static_cast<float>(won), 0.33f) + PlayerData::Instance()->userData.best_win_streak) / 2;
    if (won == record.games_played) {
        streak = best = won;
        return;
    }
    best = std::max(std::min(best, won), streak);
    if (best == streak) return;
    if (best + streak > won) best = streak;
    if (!botWon && won == record.games_played - 1 && best > 0) best = won;  // his only loss was the last match
}

void BotProfileCreator::GenerateFakeUserBestShotData(int lastScore, Record& record, bool botWon, bool wasPenaltyKick) {
    const std::string& playersBest = PlayerData::Instance()->userData.best_result_shooting;
    int top = 50;
    if (!playersBest.starts_with('0') && engine::Parse(playersBest, top)) top = ToInt((Draw(0, 10) * 0.01f + 1) * top);
    const int usual = ToInt(static_cast<float>(record.goals_scored) / std::max(record.games_played, 1) * 2.5f);
    int best = std::max(Draw(25, top), usual < 25 ? 25 : std::min(usual, top));
    if (record.games_won == 0 || (botWon && wasPenaltyKick && record.games_won == 1))
        best = 0;
    else if (best >= 75)
        best = 75 - Draw(0, 5);
    if (best < lastScore || record.games_played == 1) best = lastScore;
    record.best_shots = engine::ToText(best);
}

void BotProfileCreator::GenerateFakeUserTotalWinnings(Record& record, const Player& player, int levelGap) {
    const int likePlayer = levelGap == 0 ? 0 : player.gamesWon + DrawLead(levelGap, 10) * player.gamesWon / 100;
    record.total_winnings = likePlayer > 0 ? std::min(likePlayer, record.games_won) : record.games_won;
}

// --- Career, achievements and ranks

void BotProfileCreator::GenerateFakeUserCareerData(int botLevel, Record& record) {
    record.career_stage = 1;
    record.career_stars = 0;
    if (record.level < *CareerManager::CAREER_UNLOCK_LEVEL) return;
    const CareerManager& career = *CareerManager::Instance();
    const int last = std::max(career.GetCareerMaxStageID(), 1);
    const int nearPlayer = std::clamp(career.GetCurrentStageId() + Draw(-5, 5), 1, last);
    const int byLevel = std::clamp(ToInt(Draw(2.5f, 3.2f) * botLevel), 1, last);
    const int id = (nearPlayer + byLevel) / 2, stars = ToInt(Draw(1.5f, 2.5f) * id);
    const auto stage = career.GetStageData(id);
    const auto chapter = stage ? career.GetChapterData(stage->chapterID) : nullptr;
    if (!chapter) return;
    record.career_stage = id;
    record.career_stars =
        chapter->requiredStars > stars ? chapter->requiredStars + Draw(1, 4) * stage->stageIndexOfChapter : stars;
}

void BotProfileCreator::GenerateFakeUserAchievmentsData(int botLevel, Record& record) {
    const float perLevel = botLevel <= 5    ? Draw(2.4f, 3.4f)
                           : botLevel <= 10 ? Draw(2.8f, 3.0f)
                           : botLevel <= 15 ? Draw(2.2f, 2.8f)
                                            : Draw(1.8f, 2.0f);
    const int scaled = ToInt(perLevel * botLevel);
    const int most = AchievementsManager::Instance()->GetTotalAchievementsCount(false) - Draw(5, 15);
    const int count = botLevel <= 2   ? botLevel - 1
                      : botLevel == 3 ? Draw(2, 4)
                      : scaled >= 5   ? std::min(scaled, most)
                                      : 5;
    for (int i = 0; i < count; ++i) record.achievements_data.push_back(i);
}

// A higher level gives a better rank, moved at random by up to the player's own rank / `share`.
static int DrawRank(int botLevel, int scale, int playersRank, float share, int worst) {
    int rank = scale / botLevel + 100;
    if (playersRank > 0) rank += ToInt(Draw(-playersRank / share, playersRank / share));
    return std::clamp(rank, 100, worst);
}

void BotProfileCreator::GenerateFakeUserRankRecord(int botLevel, Record& record, const Player& player) {
    record.best_rank_country = record.best_rank_global = 0;
    if (botLevel <= 4) return;
    constexpr int kCountryScales[] = {30'000, 6000, 300}, kWorldScales[] = {1'800'000, 240'000, 18'000};
    const int band = botLevel <= 40 ? 0 : botLevel <= 60 ? 1 : 2;
    record.best_rank_country = DrawRank(botLevel, kCountryScales[band], player.best_rank_country, 100, 150'000);
    record.best_rank_country += Draw(5, 50);
    record.best_rank_global = DrawRank(botLevel, kWorldScales[band], player.best_rank_global, 1000, 770'000);
    record.best_rank_global += Draw(5, 100);
}
