#pragma once
// Sets the shaders' level of detail: the highest in the menus, in a match by the device's performance mark.
#include "engine/scene/Component.h"

class GraphicPerformanceManager : public engine::Component {
public:
    static constexpr float minOffGameMark = 1, maxOffGameMark = 1;
    static constexpr float minInGameMark = 0, maxInGameMark = 0.66f;
    static constexpr float maxShaderLodVariation = 3;

    int minShaderLOD = 1;

    static GraphicPerformanceManager* Instance();  // the first one, or nullptr

    void OnStartGame() { SetLevel(minInGameMark, maxInGameMark); }
    void OnSetupForOffGame(bool menus);

    void OnCreate() override;

private:
    void SetLevel(float minMark, float maxMark) const;
};
