#pragma once
// An overlay for special moments: a notice, film bars, and a bar over which an arrow runs until the player taps.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UIGeneric : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;
    static constexpr float DUNK_ARROW_SPEED = 3.5f;  // world units a second

    // Set by the scene
    Object ShowtimeNotice, FilmBars;
    Object DunkBar, DunkArrow, ArrowRed, ArrowGreen;
    Object DunkStart_L, DunkEnd_R;    // where the arrow starts and ends
    Object DunkLimit_L, DunkLimit_R;  // the green zone
    Object DunkGold, MissedText;      // right end of the golden zone; the text shown if there is no such zone
    Object DunkSuccess, DunkFail, DunkSuccessGold;
    bool UseGold = true;
    float DunkBarAppearDelay = -1;  // seconds

    void ShowDunkBar();
    void HideDunkBar();
    void HideFilmBars();
    void ShowShowtimeNotice();  // the match's page stays hidden after it

    void OnStart() override;
    void OnFrame() override;

private:
    engine::Routine BringDunkBar();
    void ShowZone(bool isGood);

    double startDunkTime_ = 0;  // game time
};
