#include "customization/catalogue/CharacterCustomizationManager.h"

DESCRIBE(CharacterCustomizationManager) {}

void CharacterCustomizationManager::Initialize(
    const ConfigTable<int, CharacterCustomizationJsonData>& items,
    const ConfigTable<int, CustomizationItemTypeJsonData>& types,
    const ConfigTable<int, CustomizationItemGroupJsonData>& groups,
    const ConfigTable<int, CustomizationBotConfiguration>& botConfigurations) {
    itemsData_ = items;
    typesData_ = types;
    groupsData_ = groups;
    botConfigurationData_ = botConfigurations;
}

void CharacterCustomizationManager::OnCreate() {}
