#pragma once
// A ball's look: the equipped design, or the red and the blue ball of the keeper's mini-game.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

struct BallCustomizationModelSO;
namespace engine {
class Material;
}

class BallGraphics : public engine::Component {
public:
    std::vector<std::shared_ptr<engine::Material>> ballMats;  // the design, blue, red
    bool ControlUiRotation = false;                           // a ball in a menu, turned as its design says

    // Changes all balls that share the first material. Each side has one of its own.
    void updateBallGraphics(const BallCustomizationModelSO& design);
    void ResetMaterial();
    void SetRedAndBlueBall(bool red);
    engine::Routine SetRedAndBlueBallWithDelay(bool red, float delay);

private:
    void Show(size_t material, const engine::Color& trail);
};
