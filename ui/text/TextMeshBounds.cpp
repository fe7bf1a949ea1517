#include "ui/text/TextMeshBounds.h"

#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"

using namespace engine;

DESCRIBE(TextMeshBounds) {
    FIELDS(bounds, isDynamic, fillBounds, textMesh);
}

void TextMeshBounds::OnCreate() {
    if (!textMesh) textMesh = Get<TextMesh>();
    prevRatio_ = std::max(Owner().LocalScale().x, Owner().LocalScale().y);
    oldText_ = textMesh->GetText();
    UpdateInBounds();
}

void TextMeshBounds::OnFrame() {
    if (!isDynamic || textMesh->GetText() == oldText_) return;
    oldText_ = textMesh->GetText();
    UpdateInBounds();
}

void TextMeshBounds::UpdateInBounds() {
    Owner().SetLocalScale(Vector3::One());
    Vector3 size = textMesh->WorldBounds().Size();
    float ratio = size.x > 0 && size.y > 0 ? std::min(bounds.x / size.x, bounds.y / size.y) : prevRatio_;
    if (!fillBounds) ratio = std::min(ratio, prevRatio_);
    Owner().SetLocalScale(Vector3::One() * ratio);
}
