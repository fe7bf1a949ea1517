#pragma once
// Sets the colour of the picture on the same object in every frame, so that an animation can drive it.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Graphic;
}

class ImageColor : public engine::Component {
public:
    engine::Color ImgColor;

    void OnStart() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Graphic> image_;
};
