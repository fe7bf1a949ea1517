#include "customization/figure/WeatherAffectedMaterialData.h"

#include <algorithm>

#include "engine/draw/Renderer.h"

WeatherAffectedMaterialData::WeatherAffectedMaterialData(Requestor requestor, engine::Renderer* renderer,
                                                         int materialIdx)
    : requestors{requestor}, renderer(renderer), materialIdx(materialIdx) {}

const MaterialParams* WeatherAffectedMaterialData::GetParamsForWeather(WeatherType weather) const {
    return MaterialVariation::Find(customWeatherVariations, weather);
}

// A material has only one shader, so `paramId` doesn't matter for shaders.
bool WeatherAffectedMaterialData::HasDefaultParam(MaterialParam::ParamType paramType,
                                                  const std::string& paramId) const {
    using Kind = MaterialParam::ParamType;
    const bool isShader = paramType == Kind::Shader || paramType == Kind::ShaderWithTexture;
    return std::ranges::any_of(defaultMaterialParams, [&](const MaterialParam& param) {
        return param.paramType == paramType && (isShader || param.paramId == paramId);
    });
}

void WeatherAffectedMaterialData::AddRequestor(Requestor requestor) {
    if (!HasRequestor(requestor)) requestors.push_back(requestor);
}

bool WeatherAffectedMaterialData::HasRequestor(Requestor requestor) const {
    return std::ranges::find(requestors, requestor) != requestors.end();
}
