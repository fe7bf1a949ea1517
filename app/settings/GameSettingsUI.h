#pragma once
// Fits the screens to the build's settings (GameSettings.h).
class UICustomizePage;
namespace engine {
class SceneObject;
}

class GameSettingsUI {
public:
    static void SetActiveIfNotNull(engine::SceneObject* target, bool active);
    static void ApplyCustomizePage(UICustomizePage* customizePage);
    static void EnforceMalePlayerCustomization();  // in a build without women
};
