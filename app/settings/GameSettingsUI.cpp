#include "app/settings/GameSettingsUI.h"

#include "app/settings/GameSettings.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/pages/UICustomizePage.h"
#include "ui/Show.h"

void GameSettingsUI::SetActiveIfNotNull(engine::SceneObject* target, bool active) {
    Show(target, active);
}

void GameSettingsUI::ApplyCustomizePage(UICustomizePage* customizePage) {
    if (!customizePage) return;
    Show(customizePage->GenderToggleRoot(), GameSettings::IncludeWomen());
    EnforceMalePlayerCustomization();
}

void GameSettingsUI::EnforceMalePlayerCustomization() {
    PlayerCustomizationDataManager* equipment =
        GameSettings::IncludeWomen() ? nullptr : PlayerCustomizationDataManager::Get();
    if (equipment && equipment->GetActiveGender() != CharacterFilterFlag::Male)
        equipment->ChangeActiveGender(equipment->GetActiveGender(), CharacterFilterFlag::Male);
}
