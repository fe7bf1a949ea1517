#pragma once
// The track of the active event: a step for each stage, larger if it has a prize, and the lives of the run. After
// a match it moves on step by step, and hands each prize that it passes to the cup's screens.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "events/ActiveEventProgress.h"
#include "events/SpecialEventReward.h"

class ActiveEventState;
class LocalizedRtlText;
class SpecialEventProgressPrizeUI;
class SpecialEventProgressUI;
struct SpecialEventCupSO;
struct SpecialEventDataSO;
struct SpecialEventStageDescription;
namespace engine {
class Animator;
class RectTransform;
class Text;
class UIImage;
}  // namespace engine

class UISpecialEventProgressPanel : public engine::Component {
public:
    using RewardsWonListener = engine::Event<const SpecialEventRewards&>;

    static constexpr int smallCircleSize = 60, bigCircleSize = 70;  // of prize steps; the last stage's is big
    static inline engine::PerRun<RewardsWonListener> OnRewardsWon;  // for each prize step that is passed

    // Set by the scene
    engine::Ref<engine::RectTransform> progressBar;
    engine::Ref<SpecialEventProgressUI> progressItem;  // this, the next one and lifeItemTemplate are templates
    engine::Ref<SpecialEventProgressPrizeUI> prizeProgressItem;
    engine::Ref<engine::SceneObject> lifeItemTemplate, lifeItemContainer;
    engine::Ref<engine::Text> currentProgressText, maxProgressText, winsText;
    engine::Ref<engine::UIImage> bar;
    engine::Ref<LocalizedRtlText> lostText;  // the results page writes it

    // A new panel for the active event, or nullptr without an active event. The caller sets it up.
    static UISpecialEventProgressPanel* CreateIn(engine::SceneObject& container);

    virtual void Setup(bool usePrevProgress, bool interactable);
    virtual void ToggleProgress();
    virtual void ToggleParticle(bool value);
    virtual void AnimateProgressToState(const ActiveEventProgress& nextProgressState, float delay);
    bool StopOnGoingAnimation();  // returns whether one was running
    void ClearUIItems();
    void SetupProgressBar();
    void SetupLifes();
    void ToggleLifes();
    void RemoveLastLife();
    void PlayAnimation(const std::string& animName);

protected:
    bool TakeActiveEvent(bool usePrev);  // fills the members below; false without an event
    void SetupColors();
    int PositionOf(const ActiveEventProgress& progress) const;  // how many stages are won
    bool IsPrizeStage(int position) const;
    void ShowStepState(engine::Animator& step, int position) const;  // by the progress that is shown

    engine::Routine AnimateProgress(ActiveEventProgress prev, ActiveEventProgress next, float delay);
    virtual void OnStepActivated(int /*position*/) {}  // called when AnimateProgress begins to fill the step
    bool HandOverRewards(int position);                // returns whether a popup opens to collect them

    std::shared_ptr<ActiveEventState> activeEvent;
    std::vector<std::shared_ptr<SpecialEventStageDescription>> stages;
    std::shared_ptr<ActiveEventProgress> currentProgressState;  // the event's own record, not a copy
    std::shared_ptr<SpecialEventDataSO> so;                     // these two are none without their packages
    std::shared_ptr<SpecialEventCupSO> soCup;
    int maxLifes = 0, maxProgress = 0;
    bool usePrevProgress = false;

    std::vector<engine::Ref<engine::Animator>> lifeItemsList;
    std::vector<engine::Ref<SpecialEventProgressUI>> progressItemsList;  // by stage position
    engine::RoutineHandle AnimateProgressRoutine;

private:
    SpecialEventProgressUI& AddPrizeStep(int position);
    SpecialEventProgressUI& AddPlainStep();
    float PrizeStepSize(int position) const;
    float PlainStepWidth() const;
};
