#pragma once
// Passes the baked light of the surroundings, and its exposure, to all shaders.
#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

namespace engine {
class CubeMap;
class Texture;
}  // namespace engine

namespace Vosk::IBL {

class IBLSettings : public engine::Component {
public:
    static inline engine::PerRun<engine::Ref<IBLSettings>> current;  // the settings applied last, or nullptr

    float exposure = 1, lmExposure = 1;
    float gamma = 2.2f;
    bool applyOnEnable = false;
    std::shared_ptr<engine::Texture> bdrfLUT;
    std::shared_ptr<engine::CubeMap> irrMap, envMap;

    void Apply();

    void OnEnable() override;
    void OnFrame() override;
};

}  // namespace Vosk::IBL
