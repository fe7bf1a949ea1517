#pragma once
// Fits the shaders' level of detail to the device: the highest in the menus, and by its mark in a match.
#include "engine/scene/Component.h"

class GraphicPerformanceManager : public engine::Component {
public:
    static constexpr float minOffGameMark = 1, maxOffGameMark = 1;
    static constexpr float minInGameMark = 0, maxInGameMark = 0.66f;
    static constexpr float maxShaderLodVariation = 3;

    int minShaderLOD = 1;

    static GraphicPerformanceManager* Instance();  // the first one, or none

    void OnStartGame() { SetLevel(minInGameMark, maxInGameMark); }
    void OnSetupForOffGame(bool menus);

    void OnCreate() override;

private:
    void SetLevel(float minMark, float maxMark) const;
};
