#pragma once
// One material of a footballer's kit that follows the weather, for as long as something that he wears asks for it.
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
    WeatherType currentType = WeatherType::Sunny;  // that the material shows
    std::string defaultWeatherVariationsCategory;  // the recipe for weather without a variation of its own
    std::vector<MaterialVariation> customWeatherVariations;
    MaterialParams defaultMaterialParams;  // the sunny values of what a weather has changed

    const MaterialParams* GetParamsForWeather(WeatherType weather) const;  // its own, or nullptr
    bool HasDefaultParam(MaterialParam::ParamType paramType, const std::string& paramId) const;

    void AddRequestor(Requestor requestor);
    bool HasRequestor(Requestor requestor) const;
    void RemoveRequestor(Requestor requestor) { std::erase(requestors, requestor); }
    bool HasRequestors() const { return !requestors.empty(); }
};
