#pragma once
// Lets the head on the same object look sad while its figure grieves over a lost match.
#include <memory>

#include "engine/scene/Component.h"

namespace engine {
class Texture;
}

class Grief : public engine::Component {
public:
    std::shared_ptr<engine::Texture> man, woman;  // their prints

    void OnFrame() override;
};
