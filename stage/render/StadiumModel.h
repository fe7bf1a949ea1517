#pragma once
// One model that stands many times around the pitch, in step with the pictures of a StadiumRing of the same measures:
// masts, tents, railings. Its parts are profiles turned about an axis. Its x runs along the ring, its z outwards.
//
//     <StadiumModel materials="Stone" size="43 62" corner="6" out="20" tile="18.5" at="0.5">
//         <parts><part profile="0.4 0; 0.2 15" color="$cream"/></parts>       a mast
//     </StadiumModel>
#include <memory>
#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {
class Mesh;
}

class StadiumModel : public engine::Renderer {
public:
    struct Part {
        engine::Vector3 position;
        engine::Quaternion rotation;
        engine::Vector3 scale = engine::Vector3::One();
        std::vector<engine::Vector2> profile;  // from below: distance of the sides from the axis, and height
        int sides = 4;                         // one of them faces the pitch
        std::vector<engine::Color> color;      // of the sides; repeated if there are more sides than colours
        bool paired = false;                   // with its mirror image, on the other side of x = 0
    };

    engine::Vector2 size;  // as in StadiumRing
    float corner = 5;
    float tile = 10;
    float out = 0;             // metres from the ring to the model's origin
    std::vector<float> at{0};  // where it stands within each tile, 0 to 1
    std::vector<Part> parts;

    void OnCreate() override;
    engine::Bounds WorldBounds() const override;
    void Draw(engine::RenderPass& pass, int slot) override;

private:
    std::shared_ptr<engine::Mesh> mesh_;
    std::vector<engine::Matrix4> places_;
    engine::Bounds bounds_;  // around all of them
};
