#pragma once
// What a footballer wears.
#include <vector>

#include "customization/figure/WeatherAffectedMaterialData.h"
#include "engine/scene/Component.h"

class CharacterCustomizationHandler : public engine::Component {
public:
    using WeatherAffectedMaterialData = ::WeatherAffectedMaterialData;

    std::vector<WeatherAffectedMaterialData>& GetWeatherAffectedMaterials() {
        return currentlyEquippedWeatherAffectdMaterials_;
    }

private:
    std::vector<WeatherAffectedMaterialData> currentlyEquippedWeatherAffectdMaterials_;
};
