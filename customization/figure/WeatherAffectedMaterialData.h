#pragma once
// One material of a footballer's kit that follows the weather, for as long as something that he wears requires it.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "stage/weather/MaterialParam.h"

namespace engine {
class Renderer;
}
class CharacterCustomizationModelSO;

struct WeatherAffectedMaterialData {
    using Requestor = const CharacterCustomizationModelSO*;

    WeatherAffectedMaterialData() = default;
    WeatherAffectedMaterialData(Requestor requestor, engine::Renderer* renderer, int materialIdx);

    std::vector<Requestor> requestors;
    engine::Ref<engine::Renderer> renderer;
    int materialIdx = 0;
    WeatherType currentType = WeatherType::Sunny;  // the weather that the material shows
    std::string defaultWeatherVariationsCategory;  // used for weather that isn't in customWeatherVariations
    std::vector<MaterialVariation> customWeatherVariations;
    MaterialParams defaultMaterialParams;  // values for sunny weather of parameters that a weather has changed

    const MaterialParams* GetParamsForWeather(WeatherType weather) const;  // from customWeatherVariations; or nullptr
    bool HasDefaultParam(MaterialParam::ParamType paramType, const std::string& paramId) const;

    void AddRequestor(Requestor requestor);
    bool HasRequestor(Requestor requestor) const;
    void RemoveRequestor(Requestor requestor) { std::erase(requestors, requestor); }
    bool HasRequestors() const { return !requestors.empty(); }
};
