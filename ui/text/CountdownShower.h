#pragma once
// Counts down to zero in its text, alone or inside a sentence. The time runs on while the game is in the background.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class RtlTextEx;

class CountdownShower : public engine::Component {
public:
    engine::Event<> OnCountdownEnded;  // sent only with useFinishedText
    // Each sentence is a text key, and is used when its switch is on.
    bool useActiveText = false;
    std::string activeTextId;
    std::string targetToReplace = "$";  // replaced by the time
    bool useFinishedText = false;
    std::string finishedTextId;
    bool useNotSetText = false;
    std::string notSetTextId;
    bool UseClockFormatIfOnlyDaytime = false;  // 05:20.07 for less than a day

    void SetRemainigTime(float time, const std::string& activeString = {});  // empty: keeps the sentence
    void Reset();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override { Refresh(); }

private:
    void Refresh();
    bool IsSet() const { return remainingTimeAtSetup_ >= 0; }
    void ShowNotSet();

    engine::Ref<RtlTextEx> textUi_;
    std::string activeText_, notSetText_, finishedText_;
    float remainingTimeAtSetup_ = -1;  // seconds; -1: not set
    double timeAtSetup_ = 0;           // real time
    double lastUpdateTime_ = 0;        // game time
    bool shouldUpdate_ = false, forceUpdate_ = false;
};
