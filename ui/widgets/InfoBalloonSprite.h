#pragma once
// A speech bubble in the world. Whoever asks for it activates it.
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
        bottomPivot;  // as InfoBalloonImage has them
    engine::Ref<engine::TextMesh> textMesh;

    engine::Event<InfoBalloonSprite*> onDisable;

    void Setup(const std::string& text, const engine::Vector3& worldPos, bool upsideDown);
    // At a place of something's bounds: shares of its size, downwards from the upper edge in y.
    void Setup(const std::string& text, const engine::Renderer& anchoredObj, const engine::Vector3& anchorPivot,
               const engine::Vector3& offset, bool upsideDown);
    void SetColor(const engine::Color& color);

    void OnDisable() override { onDisable.Invoke(this); }
};
