#include "ui/widgets/InfoBalloonSprite.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"

using namespace engine;

DESCRIBE(InfoBalloonSprite) {
    FIELDS(topTriangle, bottomTriangle, topPivot, bottomPivot, textMesh);
}

void InfoBalloonSprite::Setup(const std::string& text, const Vector3& worldPos, bool upsideDown) {
    textMesh->SetText(text);
    topTriangle->SetActive(upsideDown);
    bottomTriangle->SetActive(!upsideDown);
    Owner().SetPosition(worldPos - (upsideDown ? topPivot : bottomPivot)->LocalPosition());
}

void InfoBalloonSprite::Setup(const std::string& text, const Renderer& anchoredObj, const Vector3& anchorPivot,
                              const Vector3& offset, bool upsideDown) {
    Bounds bounds = anchoredObj.WorldBounds();
    Vector3 size = bounds.Size();
    Vector3 corner{bounds.Min().x, bounds.Max().y, bounds.Min().z};
    Vector3 place{anchorPivot.x * size.x, -anchorPivot.y * size.y, anchorPivot.z * size.z};
    Setup(text, corner + place + offset, upsideDown);
}

void InfoBalloonSprite::SetColor(const Color& color) {
    textMesh->SetColor(color);
}
