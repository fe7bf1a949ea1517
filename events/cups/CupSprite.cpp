#include "events/cups/CupSprite.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/UIImage.h"

DESCRIBE(CupSprite) {
    FIELDS(IconContainer, cupSprites);
}

void CupSprite::Initialize() {
    image_ = Get<engine::UIImage>();
}

void CupSprite::Setup(int cupIndex, const engine::SceneObject* logoTemplate) {
    if (!image_) Initialize();
    if (!cupSprites.empty()) image_->SetSprite(cupSprites[std::clamp<int>(cupIndex, 0, cupSprites.size() - 1)]);
    if (IconContainer && logoTemplate) engine::World::Clone(*logoTemplate, IconContainer);
}
