#pragma once
// The catalogue of everything that characters can wear.
#include "config/ConfigTable.h"
#include "core/Manager.h"

struct CharacterCustomizationJsonData;
struct CustomizationBotConfiguration;
struct CustomizationItemGroupJsonData;
struct CustomizationItemTypeJsonData;

class CharacterCustomizationManager : public Manager<CharacterCustomizationManager> {
public:
    // Takes what the configuration knows, each by id.
    void Initialize(const ConfigTable<int, CharacterCustomizationJsonData>& items,
                    const ConfigTable<int, CustomizationItemTypeJsonData>& types,
                    const ConfigTable<int, CustomizationItemGroupJsonData>& groups,
                    const ConfigTable<int, CustomizationBotConfiguration>& botConfigurations);

private:
    ConfigTable<int, CharacterCustomizationJsonData> itemsData_;
    ConfigTable<int, CustomizationItemTypeJsonData> typesData_;
    ConfigTable<int, CustomizationItemGroupJsonData> groupsData_;
    ConfigTable<int, CustomizationBotConfiguration> botConfigurationData_;
};
