#include "customization/figure/FigureMaterials.h"

#include "customization/figure/MaterialSharer.h"
#include "customization/Lists.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/SceneObject.h"

static bool ReplacesMaterial(const FigureMaterials::Appearance& appearance, const engine::Renderer& renderer,
                             CharacterFilterFlag character) {
    const CharacterFilterFlag filter = appearance.applyOnCharacters;
    return (filter == CharacterFilterFlag::None || Overlap(filter, character)) && appearance.material &&
           appearance.materialIdx >= 0 && appearance.materialIdx < renderer.MaterialCount();
}

// True when it has textures for the material.
static bool Retouch(engine::Material& material, const FigureMaterials::Appearance& appearance) {
    bool retextured = appearance.mainTexture != nullptr;
    FigureMaterials::SetMaterialTexture(&material, material.Has("_Texture") ? "_Texture" : "_MainTex",
                                        appearance.mainTexture);
    for (const auto& [name, texture] : appearance.otherTextures)
        retextured |= FigureMaterials::SetMaterialTexture(&material, name, texture);
    if (appearance.setTint) {
        material.Set("_Color", appearance.tint);
        material.Set("_SpecularColor", appearance.specular);
    }
    return retextured;
}

std::vector<int> FigureMaterials::ApplyAppearances(engine::Renderer* renderer,
                                                   const std::vector<Appearance>& appearances, Requestor requestor,
                                                   CharacterFilterFlag character) {
    std::vector<int> changed;
    if (!renderer || appearances.empty()) return changed;
    for (const Appearance& appearance : appearances) {
        if (!ReplacesMaterial(appearance, *renderer, character)) continue;
        renderer->SetSharedMaterial(appearance.material, appearance.materialIdx);
        changed.push_back(appearance.materialIdx);
    }
    for (const Appearance& appearance : appearances) {
        const std::shared_ptr<engine::Material> material = renderer->OwnMaterial(appearance.materialIdx);
        if (!material) continue;
        if (Retouch(*material, appearance)) AppendOnce(changed, appearance.materialIdx);
        if (appearance.weatherAffected) FollowWeather(*renderer, appearance, requestor);
    }
    if (auto* sharer = renderer->Get<MaterialSharer>()) sharer->OnMaterialChanged();
    return changed;
}

void FigureMaterials::UnapplyAppearances(engine::Renderer* renderer, const std::vector<Appearance>& appearances,
                                         CharacterFilterFlag character) {
    if (!renderer) return;
    for (const Appearance& appearance : appearances) {
        if (!ReplacesMaterial(appearance, *renderer, character)) continue;
        if (auto* sharer = renderer->Get<MaterialSharer>())
            sharer->OnMaterialChanged();
        else
            renderer->SetSharedMaterial(nullptr, appearance.materialIdx);
    }
}

// --- Weather

void FigureMaterials::FollowWeather(engine::Renderer& renderer, const Appearance& appearance, Requestor requestor) {
    auto found = std::ranges::find_if(weatherAffected_, [&](const WeatherAffectedMaterialData& data) {
        return data.renderer.Get() == &renderer && data.materialIdx == appearance.materialIdx;
    });
    WeatherAffectedMaterialData& data =
        found != weatherAffected_.end() ? *found
                                        : weatherAffected_.emplace_back(requestor, &renderer, appearance.materialIdx);
    data.AddRequestor(requestor);
    if (appearance.customWeatherData)
        data.customWeatherVariations = appearance.customWeatherVariations;
    else
        data.defaultWeatherVariationsCategory = appearance.defaultWeatherVariationsCategory;
}

void FigureMaterials::RemoveRequestor(Requestor requestor) {
    for (WeatherAffectedMaterialData& data : weatherAffected_) data.RemoveRequestor(requestor);
    std::erase_if(weatherAffected_, [](const WeatherAffectedMaterialData& data) { return !data.HasRequestors(); });
}

// --- Textures

bool FigureMaterials::ShaderHasTextureProperty(const engine::Material* material, const std::string& propertyName) {
    return material && !propertyName.empty() && material->Has(propertyName);
}

std::shared_ptr<engine::RenderTexture> FigureMaterials::GetMaterialRenderTexture(const engine::Material* material,
                                                                                 const std::string& propertyName) {
    if (!ShaderHasTextureProperty(material, propertyName)) return nullptr;
    return std::dynamic_pointer_cast<engine::RenderTexture>(material->GetTexture(propertyName));
}

bool FigureMaterials::SetMaterialTexture(engine::Material* material, const std::string& propertyName,
                                         const std::shared_ptr<engine::Texture>& texture) {
    if (!texture || !ShaderHasTextureProperty(material, propertyName)) return false;
    material->Set(propertyName, texture);
    return true;
}
