#include "career/CareerManager.h"

#include "app/PlayerData.h"
#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using namespace engine;

DESCRIBE(CareerManager) {
    METHODS(OnConfigDataParsed);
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
}

void CareerManager::OnConfigDataParsed() {
    for (const auto& [id, chapter] : chaptersData_) chapter->Init();
}

// ---- Chapters and stages

template <class Record>
static std::shared_ptr<Record> Find(const ConfigTable<int, Record>& table, const char* kind, int id,
                                    const char* end = " not found in dictionary!") {
    auto record = table.Get(id);
    if (!record) Log::Warning(Str(kind, id, end));
    return record;
}

std::shared_ptr<CareerStageData> CareerManager::GetStageData(int id) const {
    return Find(stagesData_, "stage ", std::min(id, StageCount()));
}
std::shared_ptr<CareerChapterData> CareerManager::GetChapterData(int id) const {
    return Find(chaptersData_, "chapter ", id);
}
std::shared_ptr<CareerChapterUiData> CareerManager::GetChapterUIData(int id) const {
    return Find(chaptersUIData_, "chapter ", id, " UIdata not found in dictionary!");
}

std::shared_ptr<CareerStageData> CareerManager::GetPreviousStage(const CareerStageData* from) const {
    const CareerStageData& stage = *from;
    bool isFirst = stage.stageIndexOfChapter == 0;
    auto chapter = stage.chapterID < 1 ? nullptr : GetChapterData(isFirst ? stage.chapterID - 1 : stage.chapterID);
    if (!chapter || chapter->stages.empty()) return nullptr;
    return isFirst ? chapter->stages.back() : chapter->stages[stage.stageIndexOfChapter - 1];
}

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

// ---- The current stage

void CareerManager::UpdateCareerStatus(int startFromChapterId, int startFromStageId) {
    auto stage = stagesData_.Get(DetectCurrentStageId(startFromChapterId, startFromStageId));
    if (!stage) return;
    currentStageId_ = stage->ID;
    currentChapterID_ = stage->chapterID;
}

int CareerManager::DetectCurrentStageId(int startFromChapterId, int startFromStageId) const {
    auto start = stagesData_.Get(startFromStageId);
    std::shared_ptr<CareerStageData> furthest;
    for (const auto& [id, stage] : stagesData_) {
        if (stage->chapterID < startFromChapterId) continue;
        if (start && stage->chapterID == startFromChapterId && stage->numIdx < start->numIdx) continue;
        if (!furthest || stage->numIdx > furthest->numIdx) furthest = stage;
        if (stage->stars < 0) {
            furthest = stage;
            break;
        }
    }
    if (!furthest) return start ? start->ID : -1;

    auto chapter = chaptersData_.Get(furthest->chapterID);
    if (furthest->stageIndexOfChapter > 0 || !chapter || GetPlayerStars() >= chapter->requiredStars)
        return furthest->ID;
    auto previous = furthest->chapterID > 1 ? GetPreviousStage(furthest.get()) : nullptr;
    return previous ? previous->ID : furthest->ID;
}

void CareerManager::OnFrame() {}
