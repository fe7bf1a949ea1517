#include "engine/ui/TextMesh.h"

#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/Letters.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

namespace engine {

#define STYLE_FIELD(name) type.Field(#name, &Self::Get<&TextStyle::name>, &Self::Set<&TextStyle::name>)
DESCRIBE(TextMesh, Renderer) {
    type.Field("text", &Self::GetText, &Self::SetText);
    type.Field("fontSize", &Self::FontSize, &Self::SetFontSize);
    type.Field("characterSize", &Self::CharacterSize, &Self::SetCharacterSize);
    type.Field("box", &Self::Box, &Self::SetBox);
    STYLE_FIELD(color);
    STYLE_FIELD(font);
    STYLE_FIELD(bold);
    STYLE_FIELD(italic);
    STYLE_FIELD(tags);
    STYLE_FIELD(rightToLeft);
    STYLE_FIELD(persianDigits);
    STYLE_FIELD(wrap);
    STYLE_FIELD(lineSpacing);
    STYLE_FIELD(alignment);
}
#undef STYLE_FIELD

TextMesh::TextMesh() {
    castsShadows = receivesShadows = false;
    style_.alignment = TextAlignment::MiddleCenter;
}

void TextMesh::SetText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    due_ = true;
}

void TextMesh::SetFontSize(int size) {
    fontSize_ = size;
    due_ = true;
}

void TextMesh::SetCharacterSize(float size) {
    characterSize_ = size;
    due_ = true;
}

void TextMesh::SetBox(const Rect& box) {
    box_ = box;
    due_ = true;
}

void TextMesh::LayOut() const {
    bool outlined = SlotMaterial(0)->GetFloat("_OutlineWidth") > 0;
    if (!due_ && outlined == outlined_) return;
    due_ = false;
    outlined_ = outlined;
    TextStyle style = style_;
    style.size = static_cast<float>(fontSize_) * characterSize_ / 10;
    TextLayout layout(text_, style, box_);
    bounds_ = layout.bounds;
    mesh_.Clear();
    AddText(mesh_, layout, outlined);
}

Rect TextMesh::LocalBounds() const {
    LayOut();
    return bounds_;
}

Bounds TextMesh::WorldBounds() const {
    Rect area = LocalBounds();
    return Moved({area.Center(), area.Size() / 2}, Owner().WorldMatrix());
}

const Material* TextMesh::SlotMaterial(int) const {
    return SharedMaterial() ? SharedMaterial().get() : LetterMaterial().get();
}

void TextMesh::Draw(RenderPass& pass, int) {
    LayOut();
    pass.Shapes().Draw(mesh_, LetterTexture(), Owner().WorldMatrix(), {},
                       SharedMaterial() ? SharedMaterial() : LetterMaterial());
}

}  // namespace engine
