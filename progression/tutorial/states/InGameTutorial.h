#pragma once
// Base of the lessons on the pitch. They borrow the match's figures, balls and camera, and move them by hand: no match
// runs meanwhile.
#include <functional>

#include "engine/base/Math.h"
#include "progression/tutorial/TutorialState.h"

class GameplayManager;
class StateData;
class UITutorialIngamePage;

class InGameTutorial : public TutorialState {
public:
    void Initialize();
    void DisableUnNeededObjects();

    void OnStart() override { Initialize(); }

protected:
    static UITutorialIngamePage& Page();
    engine::Vector2 OnScreen(const engine::Vector3& place) const;

    void ClearPitch();  // ends a running match, and bad weather
    void EnterStadium(bool fadeIn, std::function<void()> onLoaded = {});
    void StartAtmosphere(int tierId);  // camera, crowd and music
    void LeaveStadium();               // for the menus
    static void StartBotMatch(int tierId);

    void ShowTapHandIn(float seconds);  // of game time
    void UpdateTapHand();

    engine::Ref<GameplayManager> gameplayManager;
    engine::Ref<StateData> data;

private:
    double showTapHandTime_ = -1;
};
