#include "progression/achievements/career.h"

#include <algorithm>

#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "progression/achievements/AchievementsManager.h"

static int MedalsOf(const CareerStageData& stage) {
    return std::max({stage.stars, stage.starsWon, 0});
}

// For "careerStarsCount", each chapter counts up to its first stage without gold.
void career::SendCareerAchievementEvent(const std::string& updateType) {
    const CareerManager& progress = *CareerManager::Instance();
    int chaptersCompleted = 0, stars = 0;
    for (const auto& [id, chapter] : progress.GetChaptersDataList()) {
        chaptersCompleted += std::ranges::all_of(chapter->stages, [&](const auto& stage) {
            stars += MedalsOf(*stage);
            return MedalsOf(*stage) > 2;
        });
    }
    const auto chapter = progress.GetCurrentChapterData();
    const auto stage = progress.GetStageData(progress.GetCurrentStageId());
    AchievementsManager::Instance()->AchievementEvent("career", {{"updateType", updateType},
                                                                 {"chaptersCompleted", chaptersCompleted},
                                                                 {"currentStageId", progress.GetCurrentStageId()},
                                                                 {"currentChapterId", progress.GetCurrentChapterID()},
                                                                 {"currentChapterStars", chapter ? chapter->stars : 0},
                                                                 {"currentStageStars", stage ? MedalsOf(*stage) : 0},
                                                                 {"careerStarsCount", stars},
                                                                 {"medals", progress.GetPlayerStars()}});
}
