#pragma once
// A text that stands in the world, at the place of its object. For one between other pictures see Text.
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
    // Letters are a tenth of the product of both high, in metres at scale 1.
    int FontSize() const { return fontSize_; }
    void SetFontSize(int size);
    float CharacterSize() const { return characterSize_; }
    void SetCharacterSize(float size);
    // Where its lines lie and end, around the object's place. Without a size, that place alone.
    const Rect& Box() const { return box_; }
    void SetBox(const Rect& box);
    const Color& GetColor() const { return style_.color; }
    void SetColor(const Color& color) { Set<&TextStyle::color>(color); }
    // The point of the text that lies at the object's place, and how its lines lie:
    // `mesh->Set<&TextStyle::alignment>(…)`.
    template <auto Part>
    auto Get() const {
        return style_.*Part;
    }
    template <auto Part>
    void Set(const std::remove_cvref_t<decltype(TextStyle().*Part)>& value) {
        style_.*Part = value;
        due_ = true;
    }

    Rect LocalBounds() const;  // as soon as anything was set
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
