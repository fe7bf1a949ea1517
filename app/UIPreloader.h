#pragma once
// The first thing that runs: waits for the configuration, brings in the game's scene, starts it and goes.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UIPreloader : public engine::Component {
public:
    void OnStart() override { StartRoutine(LoadLevel()); }

private:
    engine::Routine LoadLevel();
};
