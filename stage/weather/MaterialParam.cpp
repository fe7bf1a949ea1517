#include "stage/weather/MaterialParam.h"

#include "engine/base/Random.h"
#include "engine/draw/Material.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"

using engine::Vector4;
using Kind = MaterialParam::ParamType;
using Operation = MaterialParam::OperationType;

template <>
struct engine::EnumNames<Kind> {
    static constexpr EnumName<Kind> names[] = {{"Shader", Kind::Shader},
                                               {"Color", Kind::Color},
                                               {"Texture", Kind::Texture},
                                               {"Vector3", Kind::Vector3},
                                               {"Float", Kind::Float},
                                               {"Boolean", Kind::Boolean},
                                               {"Tiling", Kind::Tiling},
                                               {"Offset", Kind::Offset},
                                               {"RandomOffset", Kind::RandomOffset},
                                               {"ShaderWithTexture", Kind::ShaderWithTexture}};
};

template <>
struct engine::EnumNames<Operation> {
    static constexpr EnumName<Operation> names[] = {{"Set", Operation::Set},
                                                    {"Multiply", Operation::Multiply},
                                                    {"Divide", Operation::Divide},
                                                    {"Add", Operation::Add},
                                                    {"Subtract", Operation::Subtract}};
};

DESCRIBE_RECORD(MaterialParam) {
    FIELDS(paramType, operationType, paramId, paramId2, shader, color, texture, vector3, floating, boolean, tiling,
           offset, randomOffset);
}

DESCRIBE_RECORD(MaterialVariation) {
    FIELDS(weatherType, materialParams);
}

static float Combined(float old, Operation operation, float value) {
    switch (operation) {
        case Operation::Set:
            break;
        case Operation::Multiply:
            return old * value;
        case Operation::Divide:
            return value != 0 ? old / value : old;
        case Operation::Add:
            return old + value;
        case Operation::Subtract:
            return old - value;
    }
    return value;
}

void MaterialParam::ApplyTo(engine::Material& material) const {
    const engine::PropertyName name(paramId);
    const Vector4 old = material.GetVector(name);
    auto with = [&](float before, float value) { return Combined(before, operationType, value); };
    switch (paramType) {
        case Kind::Shader:
            return material.SetShader(shader);
        case Kind::Color:
            return material.Set(
                name, Vector4{with(old.x, color.r), with(old.y, color.g), with(old.z, color.b), with(old.w, color.a)});
        case Kind::Texture:
            return material.Set(name, texture);
        case Kind::Vector3:
            return material.Set(name,
                                Vector4{with(old.x, vector3.x), with(old.y, vector3.y), with(old.z, vector3.z), 0});
        case Kind::Float:
            return material.Set(name, with(old.x, floating));
        case Kind::Boolean:
            return material.Set(name, boolean);
        case Kind::Tiling:
            return material.SetTiling(name, tiling, material.TextureOffset(name));
        case Kind::Offset:
            return material.SetTiling(name, material.TextureScale(name), offset);
        case Kind::RandomOffset: {
            const float u = engine::Random::Shared().Range(randomOffset.x, randomOffset.y);
            const float v = engine::Random::Shared().Range(randomOffset.x, randomOffset.y);
            return material.SetTiling(name, material.TextureScale(name), {u, v});
        }
        case Kind::ShaderWithTexture: {
            if (material.GetShader() == shader || !material.Has(name)) return;
            const std::shared_ptr<engine::Texture> kept = material.GetTexture(name);
            material.SetShader(shader);
            return material.Set(paramId2, kept);
        }
    }
}

std::optional<MaterialParam> MaterialParam::GetCurrentParam(const engine::Material& material) const {
    const engine::PropertyName name(paramId);
    if (paramType != Kind::Shader && !material.Has(name)) return {};  // a shader needs no property
    MaterialParam now;
    now.paramType = paramType;
    now.paramId = paramId;
    const Vector4 numbers = material.GetVector(name);
    switch (paramType) {
        case Kind::Shader:
            now.shader = material.GetShader();
            break;
        case Kind::Color:
            now.color = material.GetColor(name);
            break;
        case Kind::Texture:
            now.texture = material.GetTexture(name);
            break;
        case Kind::Vector3:
            now.vector3 = {numbers.x, numbers.y, numbers.z};
            break;
        case Kind::Float:
            now.floating = numbers.x;
            break;
        case Kind::Boolean:
            now.boolean = numbers.x == 1;
            break;
        case Kind::Tiling:
            now.tiling = material.TextureScale(name);
            break;
        case Kind::Offset:
        case Kind::RandomOffset:
            now.paramType = Kind::Offset;
            now.offset = material.TextureOffset(name);
            break;
        case Kind::ShaderWithTexture:
            now.shader = material.GetShader();
            now.paramId = paramId2;
            now.paramId2 = paramId;
            break;
    }
    return now;
}

const MaterialParams* MaterialVariation::Find(const std::vector<MaterialVariation>& variations, WeatherType weather) {
    for (const MaterialVariation& candidate : variations)
        if (candidate.weatherType == weather) return &candidate.materialParams;
    return nullptr;
}
