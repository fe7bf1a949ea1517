#pragma once
// A text of a UIBitmapFont, within a rectangle around its object's place.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/text/TextStyle.h"
#include "ui/core/UIBitmapFont.h"

namespace engine {
class Material;
class SpriteRenderer;
}  // namespace engine

class UIBitmapTextField : public engine::Component {
public:
    engine::Ref<UIBitmapFont> font;
    std::string text;
    std::shared_ptr<engine::Material> material;
    engine::Color color;
    engine::TextAlignment alignment = engine::TextAlignment::TopLeft;
    bool wordWrap = false;
    bool dynamic = false;         // redrawn when the text changes, and while an animation plays
    float width = 1, height = 1;  // metres
    engine::Vector2 pivot;        // the point at the object's position, from the lower left corner
    std::string sortingLayer = "Default";
    int sortingOrder = 0;

    void RenderText();
    void UpdateBitmapText();  // called by the UI manager once a frame
    // Where the pen starts (upper left) for a text of that size, and for one of its lines.
    engine::Vector2 GetLocalStart(engine::Vector2 size) const;
    engine::Vector2 GetMultiLineLocalStart(int line, engine::Vector2 size) const;

    void OnCreate() override { RenderText(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowLetter(engine::SpriteRenderer& letter) const;

    std::vector<UIBitmapFont::Line> lines_;
    std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers_;
    engine::Ref<engine::SceneObject> spritesRoot_;
    std::string prevText_;
};
