#pragma once
// A cup as a flat picture, with the event's logo on it.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class UIImage;
}  // namespace engine

class CupSprite : public engine::Component {
public:
    // Set by the template
    engine::Ref<engine::SceneObject> IconContainer;
    std::vector<std::shared_ptr<const engine::Sprite>> cupSprites;  // from bronze on

    void Initialize();
    void Setup(int cupIndex, const engine::SceneObject* logoTemplate);  // 0 is bronze; `logoTemplate` may be nullptr

private:
    engine::Ref<engine::UIImage> image_;
};
