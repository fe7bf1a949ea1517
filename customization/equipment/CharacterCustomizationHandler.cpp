#include "customization/equipment/CharacterCustomizationHandler.h"

#include "customization/figure/WeatherAffectedMaterialData.h"
#include "engine/scene/Type.h"

class FigureDresser {
public:
    std::vector<WeatherAffectedMaterialData> weatherAffectedMaterials;
};

DESCRIBE(CharacterCustomizationHandler) {}

CharacterCustomizationHandler::CharacterCustomizationHandler() : dresser_(std::make_unique<FigureDresser>()) {}
CharacterCustomizationHandler::~CharacterCustomizationHandler() = default;

std::vector<WeatherAffectedMaterialData>& CharacterCustomizationHandler::GetWeatherAffectedMaterials() {
    return dresser_->weatherAffectedMaterials;
}
