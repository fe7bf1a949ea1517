#include "career/CareerChapterData.h"

#include "career/CareerStageData.h"

void CareerChapterData::Init() {
    maxStars = 0;
    for (const auto& stage : stages)
        if (stage->stageType == CareerStageTypes::multi) maxStars += 3;
}
