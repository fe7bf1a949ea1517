#pragma once
// A speech bubble in the world. The code that asks for it must activate it.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace engine {
class Renderer;
class TextMesh;
}  // namespace engine

class InfoBalloonSprite : public engine::Component {
public:
    engine::Ref<engine::SceneObject> topTriangle, bottomTriangle, topPivot,
        bottomPivot;  // as in InfoBalloonImage
    engine::Ref<engine::TextMesh> textMesh;

    engine::Event<InfoBalloonSprite*> onDisable;

    void Setup(const std::string& text, const engine::Vector3& worldPos, bool upsideDown);
    // Points at a place on `anchoredObj`: `anchorPivot` is a share of its bounds, in y from the upper edge down.
    void Setup(const std::string& text, const engine::Renderer& anchoredObj, const engine::Vector3& anchorPivot,
               const engine::Vector3& offset, bool upsideDown);
    void SetColor(const engine::Color& color);

    void OnDisable() override { onDisable.Invoke(this); }
};
