#include "localbackend/profile/OfflineCareerHelper.h"

#include <algorithm>

#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/career_reward.h"
#include "protocol/career_status_data.h"

using namespace engine;

static PerRun<vazizo::career_reward> pendingCareerReward;

static float CareerSecondsUntil(int64_t unixMs) {
    int64_t left = unixMs - OfflineProtobufBuilders::CurrentServerTimestampMs();
    return unixMs > 0 && left > 0 ? static_cast<float>(left) / 1000 : -1;
}

static std::vector<std::shared_ptr<CareerStageData>> CareerStagesInOrder() {
    std::vector<std::shared_ptr<CareerStageData>> stages;
    const CareerManager* career = CareerManager::Instance();
    if (!career) return stages;
    for (int id : career->GetChapterIdsList())
        if (auto chapter = career->HasChapterData(id) ? career->GetChapterData(id) : nullptr)
            stages.insert(stages.end(), chapter->stages.begin(), chapter->stages.end());
    return stages;
}

// ---- Lives

int OfflineCareerHelper::GetEffectiveLives(const OfflineBackendState& state) {
    return std::clamp(state.careerLives, 0, DefaultMaxLives);
}

// The wait for the next life begins when this one is granted, not when it was due.
void OfflineCareerHelper::TickFreeLifeRefill(OfflineBackendState& state, int refillIntervalSeconds) {
    int64_t now = OfflineProtobufBuilders::CurrentServerTimestampMs();
    int64_t& due = state.careerNextFreeLifeAtUnixMs;
    while (state.careerLives < DefaultMaxLives && due >= 1 && now >= due) {
        ++state.careerLives;
        due = now + refillIntervalSeconds * int64_t{1000};
    }
    if (state.careerLives >= DefaultMaxLives) due = -1;
    state.careerSecsToNextFreeLife = ComputeSecsToNextFreeLife(state);
}

float OfflineCareerHelper::ComputeSecsToNextFreeLife(const OfflineBackendState& state) {
    return CareerSecondsUntil(state.careerNextFreeLifeAtUnixMs);
}

void OfflineCareerHelper::ApplyRefill(OfflineBackendState& state) {
    state.careerLives = DefaultMaxLives;
    state.careerNextFreeLifeAtUnixMs = -1;
    state.careerSecsToNextFreeLife = -1;
}

// ---- Unlimited play

void OfflineCareerHelper::EnsureInfiniteMatchEndsAtMigrated(OfflineBackendState& state) {
    if (state.careerInfiniteMatchEndsAtUnixMs < 1 && state.careerSecsToInfiniteMatchEnd > 0)
        state.careerInfiniteMatchEndsAtUnixMs =
            OfflineProtobufBuilders::CurrentServerTimestampMs() + ToInt64(state.careerSecsToInfiniteMatchEnd * 1000.0);
}

float OfflineCareerHelper::ComputeSecsToInfiniteMatchEnd(OfflineBackendState& state) {
    EnsureInfiniteMatchEndsAtMigrated(state);
    return CareerSecondsUntil(state.careerInfiniteMatchEndsAtUnixMs);
}

bool OfflineCareerHelper::IsInfiniteMatchesActive(OfflineBackendState& state) {
    return ComputeSecsToInfiniteMatchEnd(state) > 0;
}

void OfflineCareerHelper::TickInfiniteMatch(OfflineBackendState& state) {
    state.careerSecsToInfiniteMatchEnd = ComputeSecsToInfiniteMatchEnd(state);
    if (state.careerSecsToInfiniteMatchEnd <= 0) state.careerInfiniteMatchEndsAtUnixMs = -1;
}

void OfflineCareerHelper::ApplyInfiniteMatch(OfflineBackendState& state, int durationSeconds) {
    EnsureInfiniteMatchEndsAtMigrated(state);
    int64_t& end = state.careerInfiniteMatchEndsAtUnixMs;
    end = std::max(end, OfflineProtobufBuilders::CurrentServerTimestampMs()) + durationSeconds * int64_t{1000};
    state.careerSecsToInfiniteMatchEnd = ComputeSecsToInfiniteMatchEnd(state);
}

// ---- Stages

int OfflineCareerHelper::GetStageStars(const OfflineBackendState& state, int stageId) {
    auto entry = std::ranges::find(state.careerStageStars, stageId, &OfflineCareerStageEntry::stageId);
    return entry == state.careerStageStars.end() ? -1 : entry->stars;
}

void OfflineCareerHelper::SetStageStars(OfflineBackendState& state, int stageId, int stars) {
    auto entry = std::ranges::find(state.careerStageStars, stageId, &OfflineCareerStageEntry::stageId);
    if (entry == state.careerStageStars.end())
        state.careerStageStars.push_back({stageId, stars});
    else
        entry->stars = stars;
}

void OfflineCareerHelper::ApplyStageEnd(OfflineBackendState& state, int playerWins, int careerStageId) {
    TickFreeLifeRefill(state, DefaultRefillLifeSeconds);
    TickInfiniteMatch(state);
    if (playerWins >= 1 && careerStageId >= 1) {
        int before = GetStageStars(state, careerStageId);
        SetStageStars(state, careerStageId, std::max(before, playerWins));
        if (before < 0) GrantStageSpecialPrize(state, careerStageId);
    } else if (playerWins < 1 && !IsInfiniteMatchesActive(state) && state.careerLives > 0) {
        if (--state.careerLives < DefaultMaxLives && state.careerNextFreeLifeAtUnixMs < 1)
            state.careerNextFreeLifeAtUnixMs =
                OfflineProtobufBuilders::CurrentServerTimestampMs() + DefaultRefillLifeSeconds * 1000;
    }
    RecomputeCurrentStage(state);
    state.careerSecsToNextFreeLife = ComputeSecsToNextFreeLife(state);
}

void OfflineCareerHelper::GrantStageSpecialPrize(OfflineBackendState& state, int careerStageId) {
    const CareerManager* career = CareerManager::Instance();
    auto stage = career && career->HasStageData(careerStageId) ? career->GetStageData(careerStageId) : nullptr;
    if (!stage || stage->specialPrizeType == CareerPrizeTypes::none || stage->specialPrizeAmount <= 0) return;
    const std::string& prize = stage->specialPrizeID;  // the career calls coins "cash", and cash "gold"
    if (prize != "cash" && prize != "gold") return;
    pendingCareerReward->prize = {OfflineCurrencyHelper::Credit(state, prize == "gold", stage->specialPrizeAmount)};
    OfflineLog::Info("career stage prize stage=", careerStageId, " id=", prize, " amount=", stage->specialPrizeAmount);
}

void OfflineCareerHelper::RecomputeCurrentStage(OfflineBackendState& state) {
    std::shared_ptr<CareerStageData> current;
    for (const auto& stage : CareerStagesInOrder())
        if (!current && GetStageStars(state, stage->ID) < 0) current = stage;
    const CareerManager* career = CareerManager::Instance();
    if (!current && career && career->HasStageData(career->GetCareerMaxStageID()))
        current = career->GetStageData(career->GetCareerMaxStageID());
    state.careerStageId = current ? current->ID : std::max(state.careerStageId, 1);
    state.careerChapterId = current ? current->chapterID : std::max(state.careerChapterId, 1);
}

// ---- Replies

vazizo::career_status_data OfflineCareerHelper::BuildCareerStatusData(OfflineBackendState& state) {
    RecomputeCurrentStage(state);
    TickFreeLifeRefill(state, DefaultRefillLifeSeconds);
    TickInfiniteMatch(state);
    return {.lives = static_cast<uint32_t>(GetEffectiveLives(state)),
            .max_lives = DefaultMaxLives,
            .secs_to_next_free_life = ToInt(state.careerSecsToNextFreeLife),
            .secs_to_infinite_match_end = ToInt(state.careerSecsToInfiniteMatchEnd),
            .stages = BuildStageList(state)};
}

std::vector<vazizo::career_stage> OfflineCareerHelper::BuildStageList(const OfflineBackendState& state) {
    std::vector<vazizo::career_stage> list;
    for (const auto& stage : CareerStagesInOrder())
        list.push_back({.id = stage->ID, .status = GetStageStars(state, stage->ID)});
    return list;
}

void OfflineCareerHelper::DispatchCareerStatusUpdate(OfflineBackendState& state) {
    OfflineProtobufBuilders::Reply(vazizo::req::type_enum::career_status_update,
                                   &vazizo::req::career_status_update_data, BuildCareerStatusData(state));
}

void OfflineCareerHelper::DispatchCareerUpdates(OfflineBackendState& state) {
    DispatchCareerStatusUpdate(state);
    OfflineProtobufBuilders::Reply(vazizo::req::type_enum::career_reward, &vazizo::req::career_reward_data,
                                   std::exchange(*pendingCareerReward, {}));
}
