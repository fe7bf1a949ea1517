#include "screens/menu/options/UILanguagePanel.h"

#include <algorithm>
#include <cmath>

#include "app/LocalizationManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "screens/menu/options/UILanguageItem.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(UILanguagePanel, UIWindow) {
    FIELDS(flagStroke, rowTemplate, currentFlag, tfCurrentLanguage, scrollerController);
    METHODS(OnChangeLanguage, Signal_OnConfirmRelease);
}

static constexpr int kLanguagesInView = 4;

void UILanguagePanel::OnShow() {
    showFlags_ = ConfigurationManager::Instance()->ParseAreLanguageFlagsEnabled();
    MakeRows();
    const LocalizationManager& texts = *LocalizationManager::Instance();
    const bool known = texts.savedLangId == kSystem || texts.LanguageIsDefined(texts.savedLangId, false);
    selectedLangId_ = known ? texts.savedLangId : "en";
    scrollerController->SetScrollActualItemIdx(std::max(UpdateLanguageItems() - (kLanguagesInView - 1), 0));
    ShowCurrentLanguage();
    UISound::Panel();
    Enter();
}

void UILanguagePanel::MakeRows() {
    std::vector<std::string> ids{kSystem};
    for (const auto& [id, data] : ConfigurationManager::Instance()->LanguageDictionary()) ids.push_back(id);
    const int count = static_cast<int>(ids.size());

    ScrollerController& list = *scrollerController;
    languageItems_.clear();
    for (int i = 0; const std::string& id : ids) {
        engine::SceneObject* row = i < list.ItemsPoolSize() ? list.GetItemFromPool(i, true)
                                                            : engine::World::Clone(*rowTemplate, list.scrollerContent);
        row->SetName("language_" + id);
        languageItems_.emplace_back(row->Get<UILanguageItem>())->Setup(this, id, ShownFlag(id));
        ++i;
    }
    for (int i = list.ItemsPoolSize() - 1; i >= count; --i) list.DeattachChild(i);

    list.offset = std::floor((list.Get<engine::RectTransform>()->Height() - list.itemSize - list.itemsSpace) / 2);
    list.Init(count, 0);
    list.SetupMinMaxDragIdx(-0.45f, static_cast<float>(std::max(count - kLanguagesInView, 0)) + 0.45f);
}

void UILanguagePanel::ShowCurrentLanguage() {
    Show(flagStroke, showFlags_);
    currentFlag->SetSprite(ShownFlag(selectedLangId_));
    tfCurrentLanguage->SetText(LanguageName(selectedLangId_));
}

void UILanguagePanel::OnChangeLanguage() {
    UpdateLanguageItems();
    ShowCurrentLanguage();
}

void UILanguagePanel::OnLanguageClick(UILanguageItem*, const std::string& langId) {
    selectedLangId_ = langId;
    UpdateLanguageItems();
}

int UILanguagePanel::UpdateLanguageItems() {
    int selected = 0;
    for (int i = 0; UILanguageItem * item : languageItems_) {
        if (item->SetSelected(selectedLangId_)) selected = i;
        item->RefreshGfx(ShownFlag(item->GetLangId()));
        ++i;
    }
    return selected;
}

void UILanguagePanel::Signal_OnConfirmRelease() {
    LocalizationManager& texts = *LocalizationManager::Instance();
    const bool isNews = selectedLangId_ != texts.savedLangId || selectedLangId_ != texts.NextLangId();
    if (Close() && isNews) texts.ChangeLanguage(selectedLangId_);
}

std::string UILanguagePanel::LanguageName(const std::string& langId) {
    return langId == kSystem ? Translate("language_system_language")
                             : ConfigurationManager::Instance()->GetLanguageData(langId, "languageName");
}

std::shared_ptr<const engine::Sprite> UILanguagePanel::ShownFlag(const std::string& langId) const {
    return showFlags_ ? GetFlagSprite(langId) : nullptr;
}

std::shared_ptr<const engine::Sprite> UILanguagePanel::GetFlagSprite(const std::string& langId) {
    return UIData::Get()->GetCountryFlagSprite(
        langId == kSystem ? FlagOfDeviceLanguage(LocalizationManager::GetSystemLangId())
                          : ConfigurationManager::Instance()->GetLanguageData(langId, "languageIcon"));
}

std::string UILanguagePanel::FlagOfDeviceLanguage(const std::string& deviceLangId) {
    const LocalizationManager& texts = *LocalizationManager::Instance();
    if (!texts.LanguageIsDefined(deviceLangId, false)) return "EN";
    if (deviceLangId.size() > 2 && texts.LanguageIsDefined(deviceLangId, true)) {
        std::string region = engine::Upper(deviceLangId.substr(deviceLangId.size() - 2));
        if (UIData::Get()->IsCountryFlagDefined(region)) return region;
    }
    // Few language codes are also country codes; for the others, the table names the flag.
    const std::string language = deviceLangId.substr(0, 2), code = engine::Upper(language);
    return UIData::Get()->IsCountryFlagDefined(code)
               ? code
               : ConfigurationManager::Instance()->GetLanguageData(language, "languageIcon");
}
