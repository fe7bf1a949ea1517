#pragma once
// Calls its listener once, after a given game time. It runs as a routine of a component, and ends with that component.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class TimeOut {
public:
    class Listener {
    public:
        virtual void OnTimeOut(const std::string& id) = 0;

    protected:
        ~Listener() = default;
    };

    TimeOut(std::string id, engine::Component& owner, Listener& listener, float seconds = 30)
        : id_(std::move(id)), owner_(&owner), listener_(listener), seconds_(seconds) {}
    TimeOut(const TimeOut&) = delete;
    TimeOut& operator=(const TimeOut&) = delete;
    ~TimeOut() { StopTimeOut(); }

    void StartTimeOut();  // restarts it if it is running
    void StopTimeOut() { waiting_.Stop(); }

private:
    std::string id_;
    engine::Ref<engine::Component> owner_;
    Listener& listener_;
    float seconds_;
    engine::RoutineHandle waiting_;
};
