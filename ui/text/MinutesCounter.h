#pragma once
// Shows the minutes that are left, rounded up: "5 minutes".
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class RtlTextEx;

class MinutesCounter : public engine::Component {
public:
    engine::Event<> Driiin;  // the time has run out
    engine::Ref<RtlTextEx> TextField;

    void SetTime(float secondsToWait);  // of game time
    void Stop();                        // the text stays
    int GetCurrentMinutes() const;
    void UpdateText();

    void OnFrame() override;

private:
    double finalTime_ = -1;  // game time; -1: stopped
    int minutes_ = 0;        // as shown
};
