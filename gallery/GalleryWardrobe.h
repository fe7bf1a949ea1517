#pragma once
// Sheets that show the wardrobe: items on figures, bots, and icons. Used by docs/style/wardrobe.drive.
#include <string>

#include "customization/types.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class CharacterCustomizationHandler;
class TextToTexture;
namespace engine {
class Camera;
}

class GalleryWardrobe : public engine::Component {
public:
    engine::Ref<engine::Camera> camera;
    engine::Ref<engine::SceneObject> sheet;
    engine::Ref<TextToTexture> lettering;

    void OnFrame() override;
    bool IsReady() const;

    // "WomanStriker hairs": a figure for each item of these groups that the kind of character can wear; without groups,
    // of all. Numbers among the words are items that every figure wears.
    void ShowItems(const std::string& what);
    void ShowBots(int level);
    void ShowIcons();

    // For the figures on the sheet
    void Play(const std::string& stateAndShare);  // "Shot 0.4": stops the animation at 40%
    void Turn(float degrees);
    void Write(const std::string& nameAndNumber);  // "Shirin,10"

private:
    void Arrange(int count, engine::Vector2 cell);
    engine::SceneObject& PutInCell(engine::SceneObject& object, float middleHeight);
    CharacterCustomizationHandler& AddFigure(CharacterFilterFlag kind, float middleHeight);

    engine::Vector2 cell_;
    int columns_ = 1;
};
