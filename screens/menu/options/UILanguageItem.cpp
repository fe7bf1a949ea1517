#include "screens/menu/options/UILanguageItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "screens/menu/options/UILanguagePanel.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(UILanguageItem) {
    FIELDS(selectedGo, flagStroke, flagImage, tfLabel, textWithFlagOffset, textWithoutFlagOffset);
    METHODS(Signal_OnClick);
}

void UILanguageItem::Setup(UILanguagePanel* panel, const std::string& languageId, const Picture& flagSprite) {
    languagePanel_ = panel;
    langId_ = languageId;
    RefreshGfx(flagSprite);
}

void UILanguageItem::RefreshGfx(const Picture& flagSprite) {
    tfLabel->SetText(UILanguagePanel::LanguageName(langId_));
    Show(flagStroke, flagSprite != nullptr);
    flagImage->SetSprite(flagSprite);
    tfLabel->Owner().Get<engine::RectTransform>()->SetAnchoredX(flagSprite ? textWithFlagOffset
                                                                           : textWithoutFlagOffset);
}

bool UILanguageItem::SetSelected(const std::string& selectedLanguageId) {
    selected_ = langId_ == selectedLanguageId;
    UpdateSelectedGfx();
    return selected_;
}

void UILanguageItem::UpdateSelectedGfx() {
    Show(selectedGo, selected_);
}

void UILanguageItem::Signal_OnClick() {
    if (selected_) return;
    UISound::Click();
    languagePanel_->OnLanguageClick(this, langId_);
}
