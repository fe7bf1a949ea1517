#pragma once
// Knows the stages of each chapter, and adds and removes their pads together with the chapter's stadium.
#include "career/CareerManager.h"
#include "career/map/Career3DStadiumHandler.h"
#include "career/map/Career3DStageInstantiator.h"

class Career3DStageHandler : public engine::Component {
public:
    engine::Event<> OnStagesChaged;                                                    // pads were added
    engine::Event<int, int> OnStageUpdateAnimationEnded, OnStageUnlockAnimationEnded;  // stage, step

    engine::Ref<Career3DStageInstantiator> instantiator;  // set by the scene
    std::optional<int> currentStage;                      // the stage shown as the player's

    void Configure(Career3DStadiumHandler& stadiumHandler, const CareerManager::Stages& stagesData);
    void Initialize(QuantizedDragMovementHandler* qdmh);
    void UpdateStages(const CareerManager::Stages& stagesData);
    void Free();
    void Prewarm();

    void AnimateStageUpdate(int stageId, int newMedals) { instantiator->AnimateStageUpdate(stageId, newMedals); }
    void AnimateStageUnlock(int stageId, int step) { instantiator->AnimateStageUnlock(stageId, step); }
    void AnimateStageToCurrent(int stageId) { instantiator->AnimateStageToCurrent(stageId); }
    void AnimateStageToNonCurrent(int stageId) { instantiator->AnimateStageToNonCurrent(stageId); }
    void AnimateLinkToState(int linkId, float duration, bool active) {
        instantiator->AnimateLinkToState(linkId, duration, active);
    }
    Career3DStageInstance* GetInGameStage(int id) const { return instantiator->GetInstantiatedStage(id); }

private:
    void GroupByChapter(const CareerManager::Stages& stagesData);
    void OnShowStadium(const Career3DStadiumHandler::OnStadiumEventArgs& stadium);
    void OnHideStadium(const Career3DStadiumHandler::OnStadiumEventArgs& stadium);
    void OnInstantiated() { OnStagesChaged.Invoke(); }
    void OnMedalsShown(int stageId, int step) { OnStageUpdateAnimationEnded.Invoke(stageId, step); }
    void OnUnlocked(int stageId, int step) { OnStageUnlockAnimationEnded.Invoke(stageId, step); }

    engine::Ref<Career3DStadiumHandler> stadiumHandler_;
    std::map<int, Career3DStageInstantiator::Stages> stagesByStadium_;
};
