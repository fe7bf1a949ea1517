#pragma once
// A widget of the menus that is locked until the tutorial, the player's level and the connection allow it. Its animator
// has the looks: "offline", "locked", "idle", "unlock" and "locked_feedback".
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/scene/Routine.h"
#include "progression/tutorial/items/TutorialGroupMember.h"

namespace engine {
class Text;
}

class TutorialItem : public TutorialGroupMember {
public:
    enum class UnlockType { TutorialOnly, MinLevelCareer, Network };

    // Set by the scene.
    engine::Ref<engine::Text> unlocksAtLevelTf;  // or nullptr
    std::string unlockAudioClipName;
    float unlockDelay = 0;  // seconds of game time
    bool lockedOffline = true;
    bool forcedActiveOffline = false;
    UnlockType unlockType = UnlockType::TutorialOnly;

    bool lockGfxActive = false;
    bool usable = true;
    bool isUnlocking = false;
    bool IsConnected = false;  // when its look was last updated

    void CheckUnlockState();
    void BeginUnlockAnimationFromTutorial();

    void OnTutorialSessionStart() override;
    void OnTutorialStateChanged(bool gfxLocked, bool usable, int tutorialState, int tutorialStep) override;
    void OnTutorialsEnded() override;

    void OnCreate() override;
    void OnEnable() override { CheckUnlockState(); }
    void OnFrame() override;
    void OnDisable() override;

protected:
    static bool IsOnline();
    void PlayLook(std::string_view state);

private:
    bool IsCareerFeatureDisabled() const;
    bool ApplyCareerDisabledState();  // returns whether the career is disabled
    void ReadMinLevel();
    void ApplyCurrentUnlockState(bool askTutorial);
    void SetUsableInternal(bool isUsable, bool lockGfx);
    void StartUnlockRun();  // an inactive item starts when it is enabled
    void StopUnlockRun();
    engine::Routine UnlockRun();

    engine::RoutineHandle unlockRun_;
    bool pendingUnlockRun_ = false;
    int unlockMinLevel_ = 0;
    int lastPlayerLevel_ = 0;
    int tutorialState_ = -1;  // the last known state
    bool animate_ = false;    // whether items were animated at the last check
};

template <>
struct engine::EnumNames<TutorialItem::UnlockType> {
    using Type = TutorialItem::UnlockType;
    static constexpr EnumName<Type> names[] = {
        {"TutorialOnly", Type::TutorialOnly}, {"MinLevelCareer", Type::MinLevelCareer}, {"Network", Type::Network}};
};
