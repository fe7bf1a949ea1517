#pragma once
// A row of the language panel.
#include <memory>
#include <string>

#include "engine/scene/Component.h"

class UILanguagePanel;
namespace engine {
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UILanguageItem : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    // Set by the scene
    engine::Ref<engine::SceneObject> selectedGo, flagStroke;
    engine::Ref<engine::UIImage> flagImage;
    engine::Ref<engine::Text> tfLabel;
    float textWithFlagOffset = 104, textWithoutFlagOffset = 28;

    void Setup(UILanguagePanel* panel, const std::string& languageId, const Picture& flagSprite);
    void RefreshGfx(const Picture& flagSprite);
    bool SetSelected(const std::string& selectedLanguageId);  // returns whether this row has that language
    void UpdateSelectedGfx();
    const std::string& GetLangId() const { return langId_; }
    void Signal_OnClick();

private:
    engine::Ref<UILanguagePanel> languagePanel_;
    std::string langId_;
    bool selected_ = false;
};
