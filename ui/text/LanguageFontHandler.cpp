#include "ui/text/LanguageFontHandler.h"

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "ui/text/LanguageFontConfig.h"
#include "ui/text/RtlTextEx.h"

DESCRIBE(LanguageFontHandler) {
    FIELDS(config);
    METHODS(OnChangeLanguage);
}

void LanguageFontHandler::AddWhereNeeded(engine::SceneObject& text) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (texts && texts->languageFontConfig && !text.Get<LanguageFontHandler>())
        text.AddComponent<LanguageFontHandler>();
}

void LanguageFontHandler::OnEnable() {
    LocalizationManager::LanguageChanged->Add(this, &LanguageFontHandler::OnLanguageChanged);
    OnLanguageChanged();
}

void LanguageFontHandler::OnDisable() {
    LocalizationManager::LanguageChanged->Remove(this);
}

void LanguageFontHandler::ApplyFont() {
    const LocalizationManager* texts = LocalizationManager::Instance();
    const LanguageFontConfig* fonts = config ? config.Get() : texts ? texts->languageFontConfig.Get() : nullptr;
    auto* text = Get<RtlTextEx>();
    if (!text || !fonts) return;
    const std::string language = texts ? texts->CurrentLangID_TwoChars() : "en";
    text->Set<&engine::TextStyle::ownFont>(engine::FontNumber(fonts->GetFont(language, text->hasOutline)));
}

void LanguageFontHandler::SyncLanguageLayout() {
    if (auto* text = Get<RtlTextEx>()) text->SyncLanguageLayout();
}

void LanguageFontHandler::OnLanguageChanged() {
    ApplyFont();
    SyncLanguageLayout();
}
