#include "localbackend/profile/OfflineFakeUserFactory.h"

#include <algorithm>
#include <functional>

#include "app/GameUtils.h"
#include "app/opponent/AIPlayerDatabase.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "protocol/m_user_info.h"
#include "protocol/user_data.h"

using namespace engine;

// A name that nobody else has, if one is left: the same name twice, or twice in a row, looks made up. It keeps the
// gender of `before`, because the face on the leaderboards stays the same.
static std::string NewName(const OfflineBackendState& state, std::string_view before = {}) {
    const auto fits = [&](const std::string& name) {
        return (before.empty() || AIPlayerDatabase::IsWomansName(name) == AIPlayerDatabase::IsWomansName(before)) &&
               !SameIgnoringCase(name, state.displayName) &&
               std::ranges::count(state.fakeUsers, name, &OfflineFakeUserData::displayName) == 0;
    };
    const std::string name = AIPlayerDatabase::GetRandomName(state.displayName);
    if (fits(name)) return name;
    std::vector<std::string> others =
        AIPlayerDatabase::Current().GetNamesForLanguage(AIPlayerDatabase::ResolveLanguageId({}));
    std::erase_if(others, std::not_fn(fits));
    return others.empty() ? name : GameUtils::Random(others);
}

static OfflineFakeUserData MakeUpPlayer(int index, Random& random, const OfflineBackendState& state) {
    int baseLevel = random.Range(0, 25);
    int gamesFactor = random.Range(3, 8);
    double winShare = random.NextDouble();

    OfflineFakeUserData user;
    user.userId = "fake_" + ToText(10'001 + index).substr(1);
    user.displayName = NewName(state);
    user.level = baseLevel + 1;
    user.xp = baseLevel * 25 + random.Range(0, 50) + 25;
    user.gamesPlayed = gamesFactor * user.level;
    user.gamesWon = ToInt((winShare * 0.4 + 0.3) * user.gamesPlayed);
    user.goalsScored = user.gamesPlayed * random.Range(3, 10);
    user.countryCode = OfflineFakeUserFactory::Countries[index % OfflineFakeUserFactory::Countries.size()];
    user.totalWinnings = user.gamesWon;
    user.leaderboardScore = random.Range(0, 5000) + 50;
    return user;
}

void OfflineFakeUserFactory::EnsureFakeUsers(OfflineBackendState& state) {
    constexpr int kCount = 30;
    if (state.fakeUsers.size() >= kCount) return;
    state.fakeUsers.clear();
    Random random(424'242);  // their numbers are the same in every profile
    for (int index = 0; index < kCount; ++index) state.fakeUsers.push_back(MakeUpPlayer(index, random, state));
}

void OfflineFakeUserFactory::RenameForeigners(OfflineBackendState& state) {
    for (OfflineFakeUserData& user : state.fakeUsers)
        if (AIPlayerDatabase::IsForeignName(user.displayName)) user.displayName = NewName(state, user.displayName);
}

const OfflineFakeUserData& OfflineFakeUserFactory::PickOpponent(OfflineBackendState& state, int playerLevel) {
    EnsureFakeUsers(state);
    Random& random = Random::Shared();
    OfflineFakeUserData& opponent = state.fakeUsers[random.Range(0, static_cast<int>(state.fakeUsers.size()))];
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const int highest = configuration ? configuration->LastLevel() : 0;
    opponent.level = std::max(1, std::min(SaturatedInt(int64_t{playerLevel} + random.Range(-2, 3)), highest));
    opponent.displayName = NewName(state, opponent.displayName);
    return opponent;
}

std::optional<OfflineFakeUserData> OfflineFakeUserFactory::FindById(OfflineBackendState& state,
                                                                    std::string_view userId) {
    if (userId.empty()) return std::nullopt;
    if (userId == state.userId) return ToFakeUser(state);
    EnsureFakeUsers(state);
    auto user = std::ranges::find(state.fakeUsers, userId, &OfflineFakeUserData::userId);
    return user == state.fakeUsers.end() ? std::nullopt : std::optional(*user);
}

OfflineFakeUserData OfflineFakeUserFactory::ToFakeUser(const OfflineBackendState& state) {
    return {.userId = state.userId,
            .displayName = state.displayName,
            .level = state.level,
            .xp = state.xp,
            .gamesPlayed = state.gamesPlayed,
            .gamesWon = state.gamesWon,
            .goalsScored = state.goalsScored,
            .countryCode = state.countryCode,
            .totalWinnings = static_cast<uint64_t>(std::max(state.gamesWon, 0)),
            .leaderboardScore = state.leaderboardScore,
            .winStreak = state.winStreak,
            .lossStreak = state.lossStreak,
            .bestWinStreak = state.bestWinStreak,
            .bestShots = state.bestShots};
}

vazizo::user_data OfflineFakeUserFactory::ToUserData(const OfflineFakeUserData& fake) {
    vazizo::user_data user{.user_id = fake.userId,
                           .display_name = fake.displayName,
                           .level = fake.level,
                           .games_played = fake.gamesPlayed,
                           .games_won = fake.gamesWon,
                           .country_code = fake.countryCode,
                           .total_winnings = fake.totalWinnings,
                           .goals_scored = fake.goalsScored,
                           .win_streak = fake.winStreak,
                           .loss_streak = fake.lossStreak,
                           .xp = fake.xp,
                           .league = 1,
                           .best_win_streak = fake.bestWinStreak};
    if (fake.bestWinStreak < 1 && fake.gamesWon > 0) user.best_win_streak = std::max(1, fake.gamesWon / 3);
    if (!fake.bestShots.empty()) user.best_shots = fake.bestShots;
    return user;
}

vazizo::m_user_info OfflineFakeUserFactory::ToMUserInfo(const OfflineFakeUserData& fake) {
    return {.user_id = fake.userId, .display_name = fake.displayName, .level = fake.level};
}
