#pragma once
// Lays a gradient of any number of colours over the picture on the same object. It can be shifted and rotated.
#include <memory>
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/draw/effects/Curve.h"
#include "engine/ui/Graphic.h"

class MultiGradient : public engine::Component, public engine::MaterialModifier {
public:
    enum class TextureSize { _32 = 5, _64, _128, _256, _512, _1024, _2048 };  // as powers of two

    engine::ColorCurve gradient;
    TextureSize textureSize = TextureSize::_256;  // number of samples of the gradient
    engine::Vector2 offset;                       // as a share of the picture
    float angle = 0;                              // degrees

    void Resample();
    void ApplyParametersToMaterial();
    std::string EncodeTextureToPNG();
    std::shared_ptr<engine::Material> GetModifiedMaterial(const std::shared_ptr<engine::Material>& base) override;

    void OnEnable() override { OnFieldsChanged(); }
    void OnDisable() override { OnFieldsChanged(); }
    void OnFieldsChanged() override;

private:
    std::shared_ptr<engine::Texture> tex_;  // the samples of the gradient, in one row
    engine::ColorCurve sampled_;            // the gradient that was sampled
    std::shared_ptr<engine::Material> sharedMaterial_;
};
template <>
struct engine::EnumNames<MultiGradient::TextureSize> {
    using S = MultiGradient::TextureSize;
    static constexpr EnumName<S> names[] = {{"32", S::_32},   {"64", S::_64},     {"128", S::_128},  {"256", S::_256},
                                            {"512", S::_512}, {"1024", S::_1024}, {"2048", S::_2048}};
};
