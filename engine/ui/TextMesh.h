#pragma once
// A text in the 3D world, at the place of its object. For the user interface see Text.
#include <string>

#include "engine/draw/Geometry2D.h"
#include "engine/draw/Renderer.h"
#include "engine/text/TextLayout.h"

namespace engine {

class TextMesh : public Renderer {
public:
    TextMesh();

    const std::string& GetText() const { return text_; }
    void SetText(std::string_view text);
    // The letters' height, in metres at scale 1, is FontSize * CharacterSize / 10.
    int FontSize() const { return fontSize_; }
    void SetFontSize(int size);
    float CharacterSize() const { return characterSize_; }
    void SetCharacterSize(float size);
    // The rectangle in which lines are wrapped and aligned, relative to the object. Without a size: a point.
    const Rect& Box() const { return box_; }
    void SetBox(const Rect& box);
    const Color& GetColor() const { return style_.color; }
    void SetColor(const Color& color) { Set<&TextStyle::color>(color); }
    // One value of the style, such as the alignment, which also decides which point of the text is at the object's
    // place: `mesh->Set<&TextStyle::alignment>(…)`.
    template <auto Part>
    auto Get() const {
        return style_.*Part;
    }
    template <auto Part>
    void Set(const std::remove_cvref_t<decltype(TextStyle().*Part)>& value) {
        style_.*Part = value;
        due_ = true;
    }

    Rect LocalBounds() const;  // up to date after every change
    Bounds WorldBounds() const override;
    int SlotCount() const override { return text_.empty() ? 0 : 1; }
    const Material* SlotMaterial(int slot) const override;
    void Draw(RenderPass& pass, int slot) override;

private:
    void LayOut() const;

    std::string text_;
    TextStyle style_;
    int fontSize_ = 32;
    float characterSize_ = 0.1f;
    Rect box_;
    mutable Geometry2D mesh_;
    mutable Rect bounds_;
    mutable bool due_ = true, outlined_ = false;
};

}  // namespace engine
