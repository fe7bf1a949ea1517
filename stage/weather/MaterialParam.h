#pragma once
// One change that a weather makes to a material.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "stage/weather/types.h"

namespace engine {
class Material;
class Shader;
class Texture;
}  // namespace engine

struct MaterialParam {
    enum class ParamType {
        Shader,
        Color,
        Texture,
        Vector3,
        Float,
        Boolean,
        Tiling,
        Offset,
        RandomOffset,
        ShaderWithTexture
    };
    enum class OperationType { Set, Multiply, Divide, Add, Subtract };  // of colours, vectors and floats

    ParamType paramType = ParamType::Shader;
    OperationType operationType = OperationType::Set;
    std::string paramId;   // the property
    std::string paramId2;  // ShaderWithTexture: the new shader's property that gets the texture of `paramId`

    // The value, by kind.
    std::shared_ptr<engine::Shader> shader;
    engine::Color color;
    std::shared_ptr<engine::Texture> texture;
    engine::Vector3 vector3;
    float floating = 0;
    bool boolean = false;
    engine::Vector2 tiling, offset;
    engine::Vector2 randomOffset;  // the least and the most

    void ApplyTo(engine::Material& material) const;
    // The change that brings back what this one would overwrite; nullopt when the material has no such property.
    std::optional<MaterialParam> GetCurrentParam(const engine::Material& material) const;
};

using MaterialParams = std::vector<MaterialParam>;

struct MaterialVariation {
    WeatherType weatherType = WeatherType::Sunny;
    MaterialParams materialParams;

    // The changes of the first variation for that weather, or nullptr.
    static const MaterialParams* Find(const std::vector<MaterialVariation>& variations, WeatherType weather);
};
