#include "ui/effects/BlurredImage.h"

#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "ui/effects/LinearBlur.h"

DESCRIBE(BlurredImage) {
    FIELDS(radius, iterations);
}

void BlurredImage::OnEnable() {
    auto* image = Get<engine::UIImage>();
    if (!image) return;
    engine::Image screen = LinearBlur::Blur(engine::GraphicsDevice::ReadScreen(), radius, iterations);
    image->SetSprite(engine::Sprite::Whole(std::make_shared<engine::Texture>(std::move(screen))));
    image->SetColor(engine::Color::White());
}
