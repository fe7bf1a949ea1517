#include "engine/ui/Text.h"

#include <map>
#include <utility>

#include "engine/draw/gpu/Letters.h"
#include "engine/draw/Material.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

#define STYLE_FIELD(name) type.Field(#name, &Self::Get<&TextStyle::name>, &Self::Set<&TextStyle::name>)
DESCRIBE(Text, Graphic) {
    type.Field("style", &Self::StyleName, &Self::SetStyleName);
    type.Field("color", &Self::GetColor, &Self::SetColor);  // again after `style`, to override the style's colour
    STYLE_FIELD(font);
    STYLE_FIELD(bold);
    STYLE_FIELD(italic);
    STYLE_FIELD(tags);
    STYLE_FIELD(rightToLeft);
    STYLE_FIELD(persianDigits);
    STYLE_FIELD(wrap);
    STYLE_FIELD(autoSize);
    STYLE_FIELD(size);
    STYLE_FIELD(smallestSize);
    STYLE_FIELD(largestSize);
    STYLE_FIELD(lineSpacing);
    STYLE_FIELD(alignment);
    STYLE_FIELD(overflow);
    type.Field("outlineColor", &Self::OutlineColor, &Self::SetOutlineColor);
    type.Field("outlineWidth", &Self::OutlineWidth, &Self::SetOutlineWidth);
    type.Field("shadowColor", &Self::ShadowColor, &Self::SetShadowColor);
    type.Field("shadowOffset", &Self::ShadowOffset, &Self::SetShadowOffset);
    type.Field("text", &Self::GetText, &Self::SetText);
    type.Field("key", &Self::Key, &Self::SetKey);
}
#undef STYLE_FIELD

static std::function<std::string(const std::string&)> translate;

Text::Text() {
    touchable = false;
    style_.size = 28;
    style_.alignment = TextAlignment::MiddleCenter;
}

// --- Text and style

void Text::Changed() {
    layoutDue_ = true;
    SetDirty();
    Layout::MarkDirty(Owner());
}

void Text::SetText(std::string_view text) {
    key_.clear();
    if (text == text_) return;
    text_ = text;
    Changed();
}

void Text::SetKey(const std::string& key) {
    if (!key.empty()) SetText(translate ? translate(key) : key);
    key_ = key;
}

void Text::SetTranslator(std::function<std::string(const std::string&)> translator) {
    translate = std::move(translator);
    for (Text* text : World::FindAll<Text>(true)) text->SetKey(std::string(text->key_));
}

void Text::SetStyle(const TextStyle& style) {
    if (style == style_) return;
    style_ = style;
    Changed();
}

void Text::SetStyleName(const std::string& name) {
    styleName_ = name;
    if (name.empty()) return;
    const SceneObject* object = Content::Template("text/" + name);
    const Text* model = object ? object->Get<Text>() : nullptr;
    if (!model) return;
    SetStyle(model->style_);
    SetColor(model->GetColor());
    SetOutlineColor(model->outlineColor_);
    SetOutlineWidth(model->outlineWidth_);
    SetShadowColor(model->shadowColor_);
    SetShadowOffset(model->shadowOffset_);
}

void Text::SetOutlineColor(const Color& color) {
    outlineColor_ = color;
    SetDirty();
}
void Text::SetOutlineWidth(float width) {
    outlineWidth_ = Clamp01(width);
    SetDirty();
}
void Text::SetShadowColor(const Color& color) {
    shadowColor_ = color;
    SetDirty();
}
void Text::SetShadowOffset(Vector2 offset) {
    shadowOffset_ = offset;
    SetDirty();
}

// --- Layout

const TextLayout& Text::GetLayout() {
    Rect rect = OwnRect().LocalRect();
    if (!layoutDue_ && rect == layoutRect_) return layout_;
    layoutDue_ = false;
    layoutRect_ = rect;
    style_.color = GetColor();
    layout_ = TextLayout(text_, style_, rect);
    return layout_;
}

Vector2 Text::PreferredSize(float width) const {
    return PreferredTextSize(text_, style_, width);
}

LayoutWish Text::Wish(Axis axis) {
    float width = axis == Axis::Vertical && style_.wrap ? OwnRect().Width() : 0;
    return {0, Along(PreferredSize(width), axis), -1};
}

// --- Drawing

void Text::OnPopulateMesh(Geometry2D& mesh) {
    GetLayout();
    if (GetColor() != style_.color) {  // letters that tags colour keep their own
        for (TextGlyph& glyph : layout_.glyphs)
            if (glyph.color == style_.color) glyph.color = GetColor();
        style_.color = GetColor();
    }
    if (shadowColor_.a > 0) {
        AddText(mesh, layout_);
        for (Vertex2D& vertex : mesh.vertices) {
            vertex.position += Vector3(shadowOffset_);
            vertex.color = shadowColor_.WithAlpha(shadowColor_.a * GetColor().a).Bytes();
        }
    }
    AddText(mesh, layout_, outlineWidth_ > 0);
}

std::shared_ptr<Texture> Text::MainTexture() {
    return LetterTexture();
}

// Texts with the same outline share a material, and so are drawn together.
std::shared_ptr<Material> Text::BaseMaterial() {
    if (GetMaterial()) return GetMaterial();
    if (outlineWidth_ <= 0) return LetterMaterial();
    static std::map<std::pair<uint32_t, float>, std::weak_ptr<Material>> outlined;
    std::weak_ptr<Material>& known = outlined[{outlineColor_.Bytes(), outlineWidth_}];
    std::shared_ptr<Material> material = known.lock();
    if (material) return material;
    known = material = LetterMaterial()->Copy();
    material->Set("_OutlineColor", outlineColor_);
    material->Set("_OutlineWidth", outlineWidth_);
    return material;
}

}  // namespace engine
