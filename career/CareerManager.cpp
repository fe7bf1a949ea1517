#include "career/CareerManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "career/map/Career3DManager.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "ui/UIManager.h"

using namespace engine;

DESCRIBE(CareerManager) {
    FIELDS(use3DCareer, Health, MaxHealth);
    METHODS(OnConfigDataParsed, GetCurrentStageId, GetCurrentChapterID, GetPlayerStars);
    METHODS(ResetCareerDataTest, SetNextFreeLifeTimeForTest, PlaceFriendForTest);
}

CareerManager* CareerManager::Instance() {
    return *instanceOf<CareerManager>;
}

void CareerManager::OnCreate() {
    *instanceOf<CareerManager> = this;
}

bool CareerManager::IsUnlocked() {
    const PlayerData* player = PlayerData::Instance();
    return player && player->userData.Level() >= *CAREER_UNLOCK_LEVEL;
}

void CareerManager::Initialize(Chapters chapters, Stages stages, ChapterUis chapterUi, Prizes prizes) {
    chaptersData_ = std::move(chapters);
    stagesData_ = std::move(stages);
    chaptersUIData_ = std::move(chapterUi);
    prizesData_ = std::move(prizes);
    stagesToBeAnimated_.clear();
}

void CareerManager::OnConfigDataParsed() {
    for (const auto& [id, chapter] : chaptersData_) chapter->Init();
    firstStage_ = nullptr;
    for (const auto& [id, stage] : stagesData_)
        if (!firstStage_ || id < firstStage_->ID) firstStage_ = stage;
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        friendProgressRequestTimer_ = configuration->GetInt("friendProgressRequestTimer", 1800);
    SetupEndlessInfiniteMatches();  // PlayerData needs the product's id early in the login
}

// On these pages the stars of a status have to wait, because the map must show the last result first.
static bool IsPageOfCareerOrMatch(std::string_view page) {
    static constexpr std::string_view kPages[] = {"WaitingPage", "MatchMakingPage", "IngamePage", "RewardPage",
                                                  "Career3DPage"};
    return std::ranges::count(kPages, page) > 0;
}

// Whether the map will still show the last match's result, or is showing it now.
static bool WillMapTell() {
    const UIManager* screens = *GameManager::isInCareerMode ? UIManager::Get() : nullptr;
    if (!screens) return false;
    const Career3DManager* map = Career3DManager::Instance();
    return screens->ActivePageName() != "Career3DPage" || (map && map->GetAnimation());
}

static bool IsInSession() {
    const ServerConnection* connection = ServerConnection::Instance();
    const PlayerData* player = PlayerData::Instance();
    return connection && connection->state != ServerConnection::ClientState::Connecting && connection->IsConnected() &&
           player && !player->loginData.offlineMode;
}

void CareerManager::OnFrame() {
    if (TimeManager::time() - lastPollTime_ > 1) {
        lastPollTime_ = TimeManager::time();
        TryPollFreeLifeRefillIfDue();
        TryPollInfiniteMatchExpiryIfDue();
    }

    if (prizeMoney_ && !WillMapTell()) {
        prizeMoney_.reset();
        if (UIManager* screens = UIManager::Get()) screens->Owner().Broadcast("UpdateInterface");
    }
    const UIManager* screens = deferredStatus_ || *GameManager::isInCareerMode ? UIManager::Get() : nullptr;
    if (!screens) return;
    std::string page = screens->ActivePageName();
    if (deferredStatus_ && !IsPageOfCareerOrMatch(page) && IsInSession()) UpdateCareerDataAfterMatch(true);
    if (*GameManager::isInCareerMode && page == "MainPage")
        *GameManager::isInCareerMode = *GameManager::wasInCareerModeBefore = false;
}

// ---- Chapters and stages

template <class Record>
static std::shared_ptr<Record> FindOrWarn(const ConfigTable<int, Record>& table, const char* kind, int id,
                                          const char* end = " not found in dictionary!") {
    auto record = table.Get(id);
    if (!record) Log::Warning(Str(kind, id, end));
    return record;
}

static int IdOfStage(const CareerManager::Stage& stage) {
    return stage ? stage->ID : -1;
}

CareerManager::Stage CareerManager::GetStageData(int id) const {
    return FindOrWarn(stagesData_, "stage ", std::min(id, StageCount()));
}

CareerManager::Chapter CareerManager::GetChapterData(int id) const {
    return FindOrWarn(chaptersData_, "chapter ", id);
}

std::shared_ptr<CareerChapterUiData> CareerManager::GetChapterUIData(int id) const {
    return FindOrWarn(chaptersUIData_, "chapter ", id, " UIdata not found in dictionary!");
}

std::vector<std::shared_ptr<CareerChapterUiData>> CareerManager::GetAllChaptersUIData() const {
    std::vector<std::shared_ptr<CareerChapterUiData>> all;
    for (const auto& [id, data] : chaptersUIData_) all.push_back(data);
    return all;
}

std::vector<int> CareerManager::GetChapterIdsList() const {
    std::vector<int> ids;
    for (const auto& [id, data] : chaptersUIData_) ids.push_back(id);
    return ids;
}

int CareerManager::GetStageIdx(int id) const {
    Stage stage = GetStageData(id);
    return stage ? stage->numIdx : -1;
}

CareerManager::Stage CareerManager::GetNextStage(const CareerStageData* stage) const {
    Chapter chapter = stage ? GetChapterData(stage->chapterID) : nullptr;
    if (!chapter) return nullptr;
    size_t next = stage->stageIndexOfChapter + 1;
    if (next < chapter->stages.size()) return chapter->stages[next];
    chapter = chaptersData_.Get(stage->chapterID + 1);
    return chapter && !chapter->stages.empty() ? chapter->stages.front() : nullptr;
}

CareerManager::Stage CareerManager::GetPreviousStage(const CareerStageData* stage) const {
    if (!stage) return nullptr;
    bool isFirst = stage->stageIndexOfChapter == 0;
    Chapter chapter = chaptersData_.Get(isFirst ? stage->chapterID - 1 : stage->chapterID);
    if (!chapter || chapter->stages.empty()) return nullptr;
    return isFirst ? chapter->stages.back() : chapter->stages[stage->stageIndexOfChapter - 1];
}

int CareerManager::GetNextStageId(const CareerStageData* stage) const {
    return IdOfStage(GetNextStage(stage));
}

int CareerManager::GetPreviousStageId(const CareerStageData* stage) const {
    return IdOfStage(GetPreviousStage(stage));
}

// ---- Progress

int CareerManager::GetPlayerStars() const {
    int stars = 0;
    for (const auto& [id, chapter] : chaptersData_) stars += chapter->stars;
    return stars;
}

int CareerManager::GetCareerMaxStars() const {
    int stars = 0;
    for (const auto& [id, chapter] : chaptersData_) stars += chapter->maxStars;
    return stars;
}

bool CareerManager::IsStageUnlocked(int id) const {
    Stage stage = GetStageData(id);
    return stage && stage->numIdx <= GetStageIdx(currentStageId_);
}

bool CareerManager::IsStagePlayable(int id) const {
    Stage stage = stagesData_.Get(id);
    return stage && stage->IsStageUnlocked() && IsStageUnlocked(id);
}

bool CareerManager::IsChapterUnlocked(const CareerChapterData* chapter) const {
    return chapter && GetPlayerStars() >= chapter->thisSessionRequiredStars;
}

int CareerManager::DetectCurrentStageId(int startFromChapterId, int startFromStageId) const {
    Stage start = stagesData_.Get(startFromStageId), found;
    for (const auto& [id, stage] : stagesData_) {
        if (stage->chapterID < startFromChapterId) continue;
        if (start && stage->chapterID == startFromChapterId && stage->numIdx < start->numIdx) continue;
        if (!found || stage->numIdx > found->numIdx || !stage->AlreadyPlayed()) found = stage;
        if (!stage->AlreadyPlayed()) break;
    }
    if (!found) found = start;
    if (!found) return -1;

    Chapter chapter = chaptersData_.Get(found->chapterID);
    bool lacksStars = found->stageIndexOfChapter == 0 && chapter && GetPlayerStars() < chapter->requiredStars;
    Stage previous = lacksStars ? GetPreviousStage(found.get()) : nullptr;
    return previous ? previous->ID : found->ID;
}

void CareerManager::UpdateCareerStatus(int startFromChapterId, int startFromStageId) {
    Stage stage = stagesData_.Get(DetectCurrentStageId(startFromChapterId, startFromStageId));
    if (!stage) return;
    currentStageId_ = stage->ID;
    currentChapterID_ = stage->chapterID;
}

// Also updates the sum of its chapter.
void CareerManager::SetStars(CareerStageData& stage, int stars) {
    if (Chapter chapter = chaptersData_.Get(stage.chapterID))
        chapter->stars += std::max(stars, 0) - std::max(stage.stars, 0);
    stage.stars = stars;
}

void CareerManager::WonAtStage(int stageId, int starsWon, bool checkingLock) {
    Stage stage = GetStageData(stageId);
    if (!stage) return;
    bool hasGained = starsWon > std::max(stage->stars, 0);
    SetStars(*stage, std::max(stage->stars, starsWon));
    if (hasGained) OnStarsWon();
    if (stageId == currentStageId_) AdvanceNextStage(checkingLock);
}

void CareerManager::AdvanceNextStage(bool checkingLock) {
    if (currentStageId_ >= StageCount()) return Log::Warning("Reached Max Stage Level!");
    Stage next = GetNextStage(GetStageData(currentStageId_).get());
    if (!next || (checkingLock && !next->IsStageUnlocked())) return;
    currentStageId_ = next->ID;
    if (next->chapterID != currentChapterID_) AdvanceNextChapter();
}

void CareerManager::AdvanceNextChapter() {
    if (currentChapterID_ >= GetCareerMaxChapterID()) return Log::Warning("Reached Max Career Level!");
    ++currentChapterID_;
}

void CareerManager::ResetStagesStatus() {
    for (const auto& [id, stage] : stagesData_) stage->stars = -1;
}

void CareerManager::ResetProgressStatus() {
    ResetStagesStatus();
    for (const auto& [id, chapter] : chaptersData_) chapter->stars = 0;
    currentStageId_ = currentChapterID_ = 1;
}

void CareerManager::SetupProgressStatus(const vazizo::career_status_data& status, bool checkStagesData) {
    if (!checkStagesData || status.stages.empty()) return;
    ResetProgressStatus();
    for (const vazizo::career_stage& told : status.stages)
        if (Stage stage = stagesData_.Get(told.id)) SetStars(*stage, told.status);
    UpdateCareerStatus(-1, -1);
}

void CareerManager::ResetCareerDataTest() {
    ResetProgressStatus();
    Health = MaxHealth;
    nextFreeLife_ = {};
}

// ---- What the map still has to show

void CareerManager::SetStageAsToBeAnimated(int id) {
    if (!IsStageWaitingForAnimation(id)) stagesToBeAnimated_.push_back(id);
}

void CareerManager::SetStageAsNotAnimated(int id) {
    std::erase(stagesToBeAnimated_, id);
}

bool CareerManager::IsStageWaitingForAnimation(int id) const {
    return std::ranges::count(stagesToBeAnimated_, id) > 0;
}

void CareerManager::SetStageAsToBeAnimated(const CareerStageData& stage) {
    SetStageAsToBeAnimated(stage.ID);
}

void CareerManager::SetStageAsNotAnimated(const CareerStageData& stage) {
    SetStageAsNotAnimated(stage.ID);
}

bool CareerManager::IsStageWaitingForAnimation(const CareerStageData& stage) const {
    return IsStageWaitingForAnimation(stage.ID);
}
