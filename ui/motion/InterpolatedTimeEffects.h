#pragma once
// Changes the speed of the game gradually from one factor to another. Effects run one after the other. It has a clock
// of its own, by which a UIAnimationsUpdater goes on while the game is paused.
#include <vector>

#include "engine/scene/Component.h"

class TimeSource;

class InterpolatedTimeEffects : public engine::Component {
public:
    class InterpEffect {
    public:
        InterpEffect(float duration, float timeFactorStart, float timeFactorEnd, ::TimeSource& timesource);
        bool Update(::TimeSource& master) const;  // true when it has ended

    private:
        float duration_, timeFactorStart_, timeFactorEnd_;
        double startTime_;
        engine::Ref<::TimeSource> timesource_;
        float prevFixedDeltaTime_;
    };

    void AddInterpEffect(float duration, float timeFactorStart, float timeFactorEnd);
    void RemoveAllInterpEffects() { interpEffects_.clear(); }
    ::TimeSource* TimeSource() const { return myTimeSource_; }  // nullptr before its first frame
    void OnPause();
    void OnResume();

    void OnStart() override;
    void OnFrame() override;

private:
    std::vector<InterpEffect> interpEffects_;
    engine::Ref<::TimeSource> myTimeSource_;
};
