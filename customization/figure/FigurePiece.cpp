#include "customization/figure/FigurePiece.h"

#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"

DESCRIBE(FigurePiece, engine::SkinnedMeshRenderer) {
    type.Field("color", &Self::GetColor, &Self::SetColor);
    type.Field("texture", &Self::GetTexture, &Self::SetTexture);
    PROPERTIES(Print);
}

engine::Color FigurePiece::GetColor() const {
    return SharedMaterial() ? SharedMaterial()->GetColor("_Color") : engine::Color();
}

void FigurePiece::SetColor(const engine::Color& color) {
    if (auto material = OwnMaterial()) material->Set("_Color", color);
}

FigurePiece::Picture FigurePiece::GetTexture() const {
    return SharedMaterial() ? SharedMaterial()->GetTexture("_Texture") : nullptr;
}

void FigurePiece::SetTexture(const Picture& texture) {
    if (auto material = OwnMaterial()) material->Set("_Texture", texture);
}

FigurePiece::Picture FigurePiece::Print() const {
    return SharedMaterial() ? SharedMaterial()->GetTexture("_Print") : nullptr;
}

void FigurePiece::SetPrint(const Picture& print) {
    if (auto material = OwnMaterial()) material->Set("_Print", print);
}
