#include "career/map/Career3DStageHandler.h"

#include "career/CareerStageData.h"
#include "career/map/Career3DManager.h"
#include "engine/scene/Type.h"

DESCRIBE(Career3DStageHandler) {
    FIELDS(instantiator);
}

static std::optional<int> StageStillToUnlock() {
    const Career3DManager::ProgressAnimationData* animation = Career3DManager::Get()->GetAnimation();
    return animation ? animation->stageToMoveTo : std::nullopt;
}

void Career3DStageHandler::Configure(Career3DStadiumHandler& stadiumHandler, const CareerManager::Stages& stagesData) {
    stadiumHandler_ = &stadiumHandler;
    stadiumHandler.OnShowStadium.Add(this, &Career3DStageHandler::OnShowStadium);
    stadiumHandler.OnHideStadium.Add(this, &Career3DStageHandler::OnHideStadium);
    GroupByChapter(stagesData);
}

void Career3DStageHandler::GroupByChapter(const CareerManager::Stages& stagesData) {
    stagesByStadium_.clear();
    for (const auto& [id, stage] : stagesData) stagesByStadium_[stage->chapterID].push_back(stage);
}

void Career3DStageHandler::Initialize(QuantizedDragMovementHandler* qdmh) {
    instantiator->Initialize(qdmh);
    instantiator->OnStageUpdateAnimationEnded.Add(this, &Career3DStageHandler::OnMedalsShown);
    instantiator->OnStageUnlockAnimationEnded.Add(this, &Career3DStageHandler::OnUnlocked);
    instantiator->OnStagesIntantiated.Add(this, &Career3DStageHandler::OnInstantiated);
}

void Career3DStageHandler::UpdateStages(const CareerManager::Stages& stagesData) {
    GroupByChapter(stagesData);
    for (const auto& [chapterId, stages] : stagesByStadium_)
        instantiator->UpdateGroup(chapterId, stages, currentStage, StageStillToUnlock());
}

void Career3DStageHandler::Free() {
    if (stadiumHandler_) {
        stadiumHandler_->OnShowStadium.Remove(this);
        stadiumHandler_->OnHideStadium.Remove(this);
    }
    instantiator->FreeAll();
    instantiator->OnStageUpdateAnimationEnded.Remove(this);
    instantiator->OnStageUnlockAnimationEnded.Remove(this);
    instantiator->OnStagesIntantiated.Remove(this);
}

void Career3DStageHandler::Prewarm() {
    if (instantiator) instantiator->Prewarm();
}

void Career3DStageHandler::OnShowStadium(const Career3DStadiumHandler::OnStadiumEventArgs& stadium) {
    if (const auto stages = stagesByStadium_.find(stadium.id); stages != stagesByStadium_.end())
        instantiator->InstantiateGroup(stadium.id, stages->second, *stadium.stadiumPosition, stadium.isLeft,
                                       currentStage, StageStillToUnlock());
}

void Career3DStageHandler::OnHideStadium(const Career3DStadiumHandler::OnStadiumEventArgs& stadium) {
    instantiator->FreeGroup(stadium.id);
}
