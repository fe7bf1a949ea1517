#pragma once
// Scrolls the main textures of materials with the game's time.
#include <memory>
#include <vector>

#include "core/Manager.h"

namespace engine {
class Material;
}

class TexShiftManager : public Manager<TexShiftManager> {
public:
    struct TexShiftDesc {
        std::shared_ptr<engine::Material> material;
        float dt = 1;  // seconds for one shift
        engine::Vector2 shift{1, 0};
        bool smooth = true;  // else in steps
    };
    std::vector<TexShiftDesc> texShiftDescs;

    static TexShiftManager* Instance() { return GetOrCreate(true); }

    void AddMaterial(const std::shared_ptr<engine::Material>& mat, float dt, engine::Vector2 shift, bool smooth);
    void ChangeMaterial(const std::shared_ptr<engine::Material>& mat, float dt, engine::Vector2 shift, bool smooth);
    void RemoveMaterial(const std::shared_ptr<engine::Material>& mat);  // and moves its texture back

    void OnFrame() override;
    void OnEnd() override;
};
