#include "progression/achievements/AchievementsManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementFunction.h"

DESCRIBE(AchievementsManager) {
    METHODS(AchievementUpdate);
}

AchievementsManager* AchievementsManager::Instance() {
    return *engine::instanceOf<AchievementsManager>;
}

void AchievementsManager::OnCreate() {
    *engine::instanceOf<AchievementsManager> = this;
}

bool AchievementsManager::IsReady() const {
    if (!initialized_)
        engine::Log::Warning(
            "Requested function while AchievementsManager is not initialized. Call Initialize function.");
    return initialized_;
}

// --- Initialization

void AchievementsManager::Initialize(int clientVersion, const std::string& userId, const Achievements& achievements) {
    clientVersion_ = clientVersion;
    userIdForPlayerPref = userId;
    inputAchievements_ = achievements;
    catchingUp_.Stop();
    if (handlers_.empty())
        for (auto& handler : AchievementFunction::CreateAll()) handlers_.insert(std::move(handler));

    achievements_.clear();
    groups_.clear();
    byLevelId_.clear();
    for (const Item& achievement : inputAchievements_) {
        const bool isTooNew = achievement->minClientVersion > std::max(clientVersion, 0);
        const bool isTooOld = achievement->maxClientVersion > 0 && achievement->maxClientVersion < clientVersion;
        if (isTooNew || isTooOld || !handlers_.contains(achievement->ActionType)) continue;
        achievement->ForgetRequests();
        if (!WithId(achievement->ID)) achievements_.push_back(achievement);
        for (int levelId : achievement->LevelIds) byLevelId_[levelId] = achievement;
        if (Achievements& group = groups_[achievement->ActionType]; std::ranges::count(group, achievement) == 0)
            group.push_back(achievement);
    }
    initialized_ = true;  // first; otherwise the next line would store the server's levels for the previous user
    AchiServerSynchReq();
    catchingUp_ = StartRoutine(CatchUp());
}

void AchievementsManager::ResetAllAchievements() {
    if (IsReady()) Initialize(clientVersion_, userIdForPlayerPref, inputAchievements_);
}

void AchievementsManager::AchiServerSynchReq() {
    for (int levelId : *completedAchiesLevels)
        if (const Item owner = GetAchievementByLevelId(levelId))
            owner->SynchCompletionState(levelId, std::ranges::count(*achiLevelsToCollect, levelId) > 0, false);
}

// The login may still be in progress, so this starts in the next frame.
engine::Routine AchievementsManager::CatchUp() {
    co_await engine::NextFrame();
    auto owing = handlers_;
    while (!owing.empty()) {
        std::erase_if(owing, [](const auto& handler) { return handler.second->ThrowEventsForBackwardCompatibility(); });
        co_await engine::Seconds(1);
    }
    for (const Item& achievement : achievements_) achievement->SynchGooglePlayAchi();
}

// --- Counting

void AchievementsManager::AchievementEvent(std::string_view handler, const EventData& data) {
    for (const Item& achievement : GetAchievementsGroup(handler))
        handlers_.find(handler)->second->Invoke(*achievement, data);
}

void AchievementsManager::AchievementUpdate(int id, int amount) {
    if (const Item achievement = IsReady() ? WithId(id) : nullptr) achievement->Update(amount);
}

// --- Levels and rewards

void AchievementsManager::SendAchievementLevelUpRequest(const Item& achievement, int levelId) {
    if (IsReady()) OnAchievementLevelUpRequest.Invoke({achievement, levelId});
}

void AchievementsManager::AchievementLevelUpResponse(int levelId, bool success) {
    if (const Item owner = GetAchievementByLevelId(levelId)) owner->LevelUpResponse(levelId, success);
}

void AchievementsManager::SendAchievementLevelRewardCollectRequest(const Item& achievement, int levelId) {
    if (IsReady()) OnAchievementRewardCollectRequest.Invoke({achievement, levelId});
}

void AchievementsManager::AchievementLevelRewardCollect(int levelId, bool success) {
    if (const Item owner = GetAchievementByLevelId(levelId)) owner->RewardCollectedResponse(levelId, success);
    updatingInterface_.Stop();
    updatingInterface_ = StartRoutine(UpdateInterfaceSoon());
}

engine::Routine AchievementsManager::UpdateInterfaceSoon() {
    co_await engine::Seconds(0.85);
    OnUpdateInterface.Invoke();
}

void AchievementsManager::NotifyAchievementLevelUnlocked(const Item& achievement, int /*level*/) {
    OnAchievementLeveledUp.Invoke({achievement});
}

void AchievementsManager::NotifyAchievementRewardCollected(const Item& achievement, int /*level*/) {
    OnAchievementRewardCollected.Invoke({achievement});
}

void AchievementsManager::NotifyAchievementProgress(const Item& achievement, const std::string& androidId,
                                                    float percent, Done callback) {
    OnAchievementProgress.Invoke({achievement, androidId, percent, std::move(callback)});
}

void AchievementsManager::NotifyAchievementUnlock(const Item& achievement, const std::string& androidId,
                                                  Done callback) {
    OnAchievementUnlock.Invoke({achievement, androidId, 100, std::move(callback)});
}

// --- The latest achievements

void AchievementsManager::EnqueueLastestAchievement(const Item& achievement) {
    if (!IsReady() || achievement->hidden) return;
    if (latest_.size() >= LATEST_ACHI_AMOUNT) latest_.erase(latest_.begin());
    latest_.push_back(achievement);
    SaveLatestAchievements();
}

void AchievementsManager::SaveLatestAchievements() {
    if (!IsReady()) return;
    std::string text;
    for (const Item& achievement : latest_) text += engine::Str(text.empty() ? "" : ",", achievement->ID);
    engine::Settings::Shared().SetText(userIdForPlayerPref + "LatestAchievements", text);
    engine::Settings::Shared().Save();
    OnSaveLatestAchievement.Invoke(text);
}

void AchievementsManager::LoadLatestAchievements() {
    latest_ = GetLatestAchievementsFromString(
        engine::Settings::Shared().GetText(userIdForPlayerPref + "LatestAchievements", "none"));
}

void AchievementsManager::LoadFromServerLatestAchievements(const std::string& text) {
    if (!text.empty()) latest_ = GetLatestAchievementsFromString(text);
}

AchievementsManager::Achievements AchievementsManager::GetLatestAchievements() const {
    return latest_;
}

AchievementsManager::Achievements AchievementsManager::GetLatestAchievementsFromString(const std::string& text) const {
    Achievements list;
    if (text.find("none") != std::string::npos) return list;
    for (const std::string& entry : engine::Split(text, ','))
        if (int id = 0; engine::Parse(entry, id) && WithId(id)) list.push_back(WithId(id));
    return list;
}

// --- Lists and counts

AchievementsManager::Item AchievementsManager::WithId(int id) const {
    const auto found = std::ranges::find(achievements_, id, &Achievement::ID);
    return found == achievements_.end() ? nullptr : *found;
}

AchievementsManager::Item AchievementsManager::GetAchievementByLevelId(int levelId) const {
    const auto found = byLevelId_.find(levelId);
    return found == byLevelId_.end() ? nullptr : found->second;
}

AchievementsManager::Achievements AchievementsManager::GetAchievementsGroup(std::string_view handler) const {
    const auto found = IsReady() ? groups_.find(handler) : groups_.end();
    return found == groups_.end() ? Achievements() : found->second;
}

AchievementsManager::Achievements AchievementsManager::GetAchievementsListCopy(bool includeHidden) const {
    Achievements list = achievements_;
    std::erase_if(list, [&](const Item& achievement) { return achievement->hidden && !includeHidden; });
    std::ranges::stable_sort(list, {}, &Achievement::UISortingOrder);
    return list;
}

int AchievementsManager::GetTotalAchievementsCount(bool includeHidden) const {
    int levels = 0;
    for (const Item& achievement : GetAchievementsListCopy(includeHidden)) levels += achievement->GetMaxLevel();
    return levels;
}

int AchievementsManager::GetCompletedAchievementsCount(bool otherUser, bool includeHidden) const {
    int levels = 0;
    for (const Item& achievement : GetAchievementsListCopy(includeHidden))
        levels += achievement->GetLevelUI(otherUser) + 1;
    return levels;
}

int AchievementsManager::GetCollectableAchievementsCount(bool otherUser) const {
    return static_cast<int>(std::ranges::count_if(achievements_, [&](const Item& achievement) {
        return !achievement->hidden && achievement->GetIsCollectable(otherUser);
    }));
}

void AchievementsManager::SetUpAchievementsForOtherUser(const std::vector<int>& levelIds) {
    for (const Item& achievement : achievements_)
        achievement->OtherUserCompleted = achievement->OtherUserCollected = -1;
    for (int levelId : levelIds)
        if (const Item owner = GetAchievementByLevelId(levelId)) owner->SynchCompletionState(levelId, false, true);
}
