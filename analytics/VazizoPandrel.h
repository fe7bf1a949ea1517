#pragma once
// Switches the events of VazizoAnalyticsEvents on and off.
#include "engine/scene/Component.h"

class PandrelManager : public engine::Component {
public:
    bool IsRunning() const { return isRunning_; }
    void PandrelStart() { isRunning_ = true; }
    void PandrelStop() { isRunning_ = false; }  // events are dropped until the next session

private:
    bool isRunning_ = true;
};

class VazizoPandrel : public PandrelManager {
public:
    static VazizoPandrel* Instance();  // or nullptr

    void OnCreate() override;
};
