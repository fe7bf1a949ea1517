#pragma once
// The career: its chapters and stages, and how far the player has come. Ids of both run from 1 without gaps.
#include "career/types.h"
#include "config/ConfigTable.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

struct CareerChapterData;
struct CareerChapterUiData;
struct CareerStageData;

class CareerManager : public engine::Component {
public:
    using CareerStageTypes = ::CareerStageTypes;
    using CareerPrizeTypes = ::CareerPrizeTypes;
    using CareerStarsData = ::CareerStarsData;
    using CareerPrizeData = ::CareerPrizeData;

    using Chapters = ConfigTable<int, CareerChapterData>;
    using Stages = ConfigTable<int, CareerStageData>;
    using ChapterUis = ConfigTable<int, CareerChapterUiData>;
    using Prizes = engine::OrderedMap<std::string, CareerPrizeData>;

    static CareerManager* Instance();

    static inline engine::PerRun<int> CAREER_UNLOCK_LEVEL{3};  // of the player
    static inline engine::PerRun<bool> CAREER_TIER_POPUP_AUTO_OPEN{true};

    static bool IsUnlocked();  // to a player of this level

    // Takes what the configuration knows.
    void Initialize(Chapters chapters, Stages stages, ChapterUis chapterUi, Prizes prizes);
    void OnConfigDataParsed();

    // Finds the current stage: the first that was never played, from that chapter and stage on; -1: from the beginning.
    // The player waits before a chapter for which he lacks stars.
    void UpdateCareerStatus(int startFromChapterId, int startFromStageId);

    bool HasStageData(int id) const { return stagesData_.contains(id); }
    bool HasChapterData(int id) const { return chaptersData_.contains(id); }
    std::shared_ptr<CareerStageData> GetStageData(int id) const;  // beyond the last one: the last one
    std::shared_ptr<CareerChapterData> GetChapterData(int id) const;
    std::shared_ptr<CareerChapterUiData> GetChapterUIData(int id) const;
    const Stages& StagesData() const { return stagesData_; }
    const Prizes& PrizesData() const { return prizesData_; }

    int StageCount() const { return static_cast<int>(stagesData_.size()); }
    int GetCareerMaxChapterID() const { return static_cast<int>(chaptersData_.size()); }
    int GetCurrentStageId() const { return currentStageId_; }
    int GetCurrentChapterID() const { return currentChapterID_; }
    std::shared_ptr<CareerStageData> GetPreviousStage(const CareerStageData& stage) const;
    int GetPlayerStars() const;
    bool IsEndlessInfiniteMatchesProductId(int id) const;  // what lets the player play without losing lives, for good
    int GetCareerMaxStars() const;

    void OnCreate() override;

private:
    std::shared_ptr<CareerStageData> DetectCurrentStage(int startFromChapterId, int startFromStageId) const;

    Chapters chaptersData_;
    Stages stagesData_;
    ChapterUis chaptersUIData_;
    Prizes prizesData_;
    int currentStageId_ = 1;
    int currentChapterID_ = 1;
};
