#pragma once
// A stage's pad on the map: locked, open or the player's own, with its number and the medals that were won on it.
#include <array>
#include <memory>

#include "career/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

class Billboard;
class LinkPrizeItem;
class StateMaterialChanger;
class UIFriendsGroup;
struct CareerStageData;
namespace engine {
class ClipPlayer;
class ParticleSystem;
class Text;
}  // namespace engine

class Career3DStageInstance : public engine::Component {
public:
    enum class StageState { Off, On, Current };
    enum FriendsSide { Right = -1, ByScreen = 0, Left = 1, AsBefore = 2 };
    using Object = engine::Ref<engine::SceneObject>;
    using Effect = engine::Ref<engine::ParticleSystem>;

    engine::Event<int, int> OnMedalAnimationEnded, OnUnlockAnimationEnded;  // the stage's id, and the caller's step

    // Set by the scene
    engine::Ref<StateMaterialChanger> stateChanger;  // locked, open
    Object padlock, StageNumber, glowPlane, currentFx;
    engine::Ref<engine::ClipPlayer> padlockAnimation;  // optional
    engine::Ref<engine::Text> StageNumberText;
    std::vector<engine::Ref<Billboard>> billboards;
    Object BronzeMedal, SilverMedal, GoldMedal;
    Object medalTrioLeft, medalDuoLeft, medalCenter, medalDuoRight, medalTrioRight;
    Object playerLabelPlaceholder, prizePlaceholderRight, prizePlaceholderLeft;
    engine::Ref<UIFriendsGroup> friendsGroup;  // optional

    engine::Ref<LinkPrizeItem> prizeItemIngame;
    std::shared_ptr<CareerStageData> stageData;

    // `fakeNotPlayable` keeps it locked until its unlocking is shown. `isLeft` is a FriendsSide.
    void Setup(std::shared_ptr<CareerStageData> stage, bool isCurrent, bool fakeNotPlayable,
               engine::SceneObject& camera, int isLeft);
    void SetState(StageState state);
    int GetState() const;  // 0 looks locked, 1 open
    int GetId() const;
    CareerStageTypes GetStageType() const;
    int Medals() const { return currentMedals_; }

    void SetupFriends(int isPrizeLeft);
    void CollapseFriendGroup();
    void ToggleFriendLabelPosition();  // moves the friends sideways if the player is on this stage

    void AnimateMedalsReceived(int newMedals, Effect bronze, Effect silver, Effect gold);
    void AnimateStageUnlocked(Effect unlockParticleRef, int step) { StartRoutine(Unlock(unlockParticleRef, step)); }
    void AnimateToCurrentStage() { StartRoutine(BecomeCurrent()); }
    void AnimateToNonCurrentStage() { StartRoutine(LeaveCurrent()); }

    void Signal_OnSelected();

private:
    std::array<Object, 3> AllMedals() const { return {BronzeMedal, SilverMedal, GoldMedal}; }
    void SetupMedals(int medals);
    void SetupMedalsPositions(int medals) const;
    void PlayPadlockAnimation(std::string_view clipName) const;
    void ShowLocked(bool locked) const;
    engine::Routine ReceiveMedals(int newMedals, std::array<Effect, 3> effects);
    engine::Routine Unlock(Effect effect, int step);
    engine::Routine BecomeCurrent();
    engine::Routine LeaveCurrent();

    int currentMedals_ = 0;
};
