#pragma once
// A text of a UIBitmapFont, within a rectangle around its object's place.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/text/TextStyle.h"

class UIBitmapFont;
namespace engine {
class ClipPlayer;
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
    bool dynamic = false;         // follows its text, and an animation that plays
    float width = 1, height = 1;  // metres
    engine::Vector2 pivot;        // what lies at the object's place, from the lower left corner
    std::string sortingLayer = "Default";
    int sortingOrder = 0;

    void RenderText();

    void OnCreate() override { RenderText(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    engine::Vector2 LineStart(int line, float lineWidth, float textHeight) const;
    engine::SpriteRenderer& Letter(size_t number);  // made when it is first needed

    std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers_;
    engine::Ref<engine::SceneObject> spritesRoot_;
    std::string prevText_;
};
