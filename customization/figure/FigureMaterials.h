#pragma once
// Gives one figure its own copies of materials, changed as the worn items' appearances say, and lists those that follow
// the weather. A texture painted for a material is freed with it.
#include <memory>
#include <string>
#include <vector>

#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/figure/WeatherAffectedMaterialData.h"

class FigureMaterials {
public:
    using Appearance = CharacterCustomizationModelSO::Appearance;
    using Requestor = WeatherAffectedMaterialData::Requestor;

    // Returns the material slots whose material or textures have changed.
    std::vector<int> ApplyAppearances(engine::Renderer* renderer, const std::vector<Appearance>& appearances,
                                      Requestor requestor, CharacterFilterFlag character);
    // Empties the slots that these appearances filled. On a renderer with a MaterialSharer they stay as they are.
    static void UnapplyAppearances(engine::Renderer* renderer, const std::vector<Appearance>& appearances,
                                   CharacterFilterFlag character);

    std::vector<WeatherAffectedMaterialData>& GetWeatherAffectedMaterials() { return weatherAffected_; }
    void RemoveRequestor(Requestor requestor);

    static bool ShaderHasTextureProperty(const engine::Material* material, const std::string& propertyName);
    static std::shared_ptr<engine::RenderTexture> GetMaterialRenderTexture(const engine::Material* material,
                                                                           const std::string& propertyName);
    static bool SetMaterialTexture(engine::Material* material, const std::string& propertyName,
                                   const std::shared_ptr<engine::Texture>& texture);  // returns whether it was set

private:
    void FollowWeather(engine::Renderer& renderer, const Appearance& appearance, Requestor requestor);

    std::vector<WeatherAffectedMaterialData> weatherAffected_;
};
