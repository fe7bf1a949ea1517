#pragma once
// Gives the text on the same object the font of the player's language. Texts add this component themselves if
// LocalizationManager has a languageFontConfig.
#include "engine/scene/Component.h"

class LanguageFontConfig;

class LanguageFontHandler : public engine::Component {
public:
    engine::Ref<LanguageFontConfig> config;  // none: LocalizationManager's

    static void AddWhereNeeded(engine::SceneObject& text);

    void ApplyFont();
    void SyncLanguageLayout();
    void OnLanguageChanged();
    void OnChangeLanguage() { OnLanguageChanged(); }

    void OnEnable() override;
    void OnDisable() override;
};
