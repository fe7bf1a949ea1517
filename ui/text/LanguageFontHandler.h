#pragma once
// Gives the text beside it the font of the player's language. Texts have one by themselves as soon as the translations
// know a table of fonts.
#include "engine/scene/Component.h"

class LanguageFontConfig;

class LanguageFontHandler : public engine::Component {
public:
    engine::Ref<LanguageFontConfig> config;  // none: that of the translations

    static void AddWhereNeeded(engine::SceneObject& text);

    void ApplyFont();
    void SyncLanguageLayout();
    void OnLanguageChanged();
    void OnChangeLanguage() { OnLanguageChanged(); }

    void OnEnable() override;
    void OnDisable() override;
};
