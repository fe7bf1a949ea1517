#pragma once
// A text in the user interface.
//
//     <Text text="Player 1" size="40" font="Headline" alignment="MiddleLeft" outlineWidth="0.4"/>
//     <Text style="Title" key="shop_title"/>     looks like the Text of content/templates/text/Title.xml
#include <functional>
#include <memory>
#include <string>

#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

class Text : public Graphic, public LayoutSource {
public:
    Text();

    const std::string& GetText() const { return text_; }
    void SetText(std::string_view text);
    // Shows the translation of a key instead, also after the language has changed.
    const std::string& Key() const { return key_; }
    void SetKey(const std::string& key);
    // Call it again when the language changes: it translates all keys anew.
    static void SetTranslator(std::function<std::string(const std::string& key)> translator);

    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style);  // except its colour: see SetColor
    const std::string& StyleName() const { return styleName_; }
    void SetStyleName(const std::string& name);
    // One value of the style: `text->Set<&TextStyle::size>(40)`.
    template <auto Part>
    auto Get() const {
        return style_.*Part;
    }
    template <auto Part>
    void Set(const std::remove_cvref_t<decltype(TextStyle().*Part)>& value) {
        TextStyle style = style_;
        style.*Part = value;
        SetStyle(style);
    }

    const Color& OutlineColor() const { return outlineColor_; }
    void SetOutlineColor(const Color& color);
    float OutlineWidth() const { return outlineWidth_; }  // 0 to 1: none to a fifth of the letters' size
    void SetOutlineWidth(float width);
    const Color& ShadowColor() const { return shadowColor_; }  // clear: no shadow
    void SetShadowColor(const Color& color);
    Vector2 ShadowOffset() const { return shadowOffset_; }
    void SetShadowOffset(Vector2 offset);

    // The current layout: lines, size (as found by autoSize), the place of each letter. Each glyph has four points in
    // the mesh, in the same order. Count them from the end, because a shadow or outline comes first.
    const TextLayout& GetLayout();
    Vector2 PreferredSize(float width = 0) const;  // in lines of at most that width, if it's above 0

    std::shared_ptr<Texture> MainTexture() override;
    LayoutWish Wish(Axis axis) override;

protected:
    void OnPopulateMesh(Geometry2D& mesh) override;
    std::shared_ptr<Material> BaseMaterial() override;

private:
    void Changed();

    std::string text_, key_, styleName_;
    TextStyle style_;
    Color outlineColor_ = Color::Black(), shadowColor_ = Color::Clear();
    float outlineWidth_ = 0;
    Vector2 shadowOffset_{0, -3};
    TextLayout layout_;
    Rect layoutRect_;
    bool layoutDue_ = true;
};

}  // namespace engine
