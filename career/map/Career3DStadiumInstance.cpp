#include "career/map/Career3DStadiumInstance.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"
#include "stage/effects/ShaderLoopTimeManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/render/RenderTextureGenerator.h"
#include "stage/weather/WeatherManager.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE_RECORD(Career3DStadiumInstance::BlittableGroup) {
    FIELDS(main, blitGroupName, blitMaterial, source, mask, destinationTextureName);
}

DESCRIBE(Career3DStadiumInstance) {
    FIELDS(leftConfigElementsRoot, rightConfigElementsRoot, grandstandMain, grandstandOther, fieldMain, bannerMain);
    FIELDS(flagLeftMain, flagRightMain, bengalaLeftMain, bengalaRightMain);
    FIELDS(fieldTextureName, flagTextureName, bannerTextureName, bengalaColorName);
    FIELDS(blockerLeftPlaceholder, blockerRightPlaceholder, leftFxTransforms, rightFxTransforms);
    FIELDS(optionalElements, rain, snow, sakura, blittableGroups);
}

static std::shared_ptr<Material> OwnMaterialOf(const SceneObject* object) {
    Renderer* renderer = object ? object->Get<Renderer>() : nullptr;
    return renderer ? renderer->OwnMaterial() : nullptr;
}

static std::vector<std::shared_ptr<Material>> OwnMaterialsBelow(std::initializer_list<const SceneObject*> objects) {
    std::vector<std::shared_ptr<Material>> materials;
    for (const SceneObject* object : objects)
        if (object)
            for (Renderer* renderer : object->GetAllBelow<Renderer>(true)) materials.push_back(renderer->OwnMaterial());
    return materials;
}

void Career3DStadiumInstance::Initialize() {
    if (std::exchange(initialized_, true)) return;
    grandstandMat_ = OwnMaterialOf(grandstandMain);
    grandstandMatOther_ = OwnMaterialOf(grandstandOther);
    fieldMat_ = OwnMaterialOf(fieldMain);
    bannerMat_ = OwnMaterialOf(bannerMain);
    flagsMats_ = OwnMaterialsBelow({flagRightMain, flagLeftMain});
    bengalaMats_ = OwnMaterialsBelow({bengalaLeftMain, bengalaRightMain});
    LoopFlares();

    for (const BlittableGroup& group : blittableGroups) {
        const Material& material = blittableMats_.emplace_back(OwnMaterialOf(group.main));
        if (!material) continue;
        auto picture = RenderTextureGenerator::Get()->GenerateRenderTexture(256, "EnvironmentRTCareer", -1, -1);
        picture->SetWrap(group.source->WrapMode());
        material->Set(group.destinationTextureName, std::shared_ptr<Texture>(picture));
    }
}

// Restarts the flares' shader time each time that their noise texture has scrolled by once.
void Career3DStadiumInstance::LoopFlares() const {
    ShaderLoopTimeManager* loops = ShaderLoopTimeManager::Instance();
    if (!loops) return;
    for (const Material& flare : bengalaMats_) {
        if (!flare->Has("_MoveSpeed") || !flare->Has("_Noise")) continue;
        const float speed = flare->GetFloat("_MoveSpeed"), scale = flare->TextureScale("_Noise").y;
        if (!Approximately(speed, 0) && !Approximately(scale, 0))
            loops->RegisterMaterial(flare, 1, 1 / (scale * speed));
    }
}

static void ShowTexture(Material* material, const std::string& property, const std::shared_ptr<Texture>& texture,
                        const std::string& textureId) {
    const auto resolved = StadiumPersonalization::ResolveConfigurationTexture(texture, textureId);
    if (material && resolved) material->Set(property, resolved);
}

void Career3DStadiumInstance::Setup(const StadiumConfiguration* configuration, bool isLeft) {
    Initialize();
    Show(leftConfigElementsRoot, isLeft);
    Show(rightConfigElementsRoot, !isLeft);
    if (!configuration) return;

    const StadiumConfiguration& look = *configuration;
    for (SceneObject* element : optionalElements) Show(element, look.enableOptionalElements);
    ShowTexture(fieldMat_.get(), fieldTextureName, look.FieldTexture, look.fieldTextureId);
    for (const Material& flag : flagsMats_)
        ShowTexture(flag.get(), flagTextureName, look.bigFlagTexture, look.flagTextureId);
    for (const Material& flare : bengalaMats_) flare->Set(bengalaColorName, look.particleTint);
    ShowTexture(bannerMat_.get(), bannerTextureName, look.bannerTexture, look.bannerTextureId);
    StadiumPersonalization::ApplyCrowdTints(look.tintGroups, blittableGroups, blittableMats_);
    SetupWeather(look);
}

void Career3DStadiumInstance::SetupWeather(const StadiumConfiguration& configuration) const {
    const WeatherType weather = configuration.weatherCondition;
    Show(rain, weather == WeatherType::Rain);
    Show(snow, weather == WeatherType::Snow);
    Show(sakura, weather == WeatherType::Sakura);

    const WeatherManager* recipes = WeatherManager::Instance();
    recipes->SetupMaterialForWeather(grandstandMat_.get(), "genericCareer", weather);
    recipes->SetupMaterialForWeather(grandstandMatOther_.get(), "generic", weather);
    recipes->SetupMaterialForWeather(fieldMat_.get(), "fieldCareer", weather);
}

void Career3DStadiumInstance::OnDisable() {
    for (const Object& effect : {rain, snow, sakura}) Show(effect, false);
}

void Career3DStadiumInstance::OnEnd() {
    if (ShaderLoopTimeManager* loops = ShaderLoopTimeManager::Instance())
        for (const Material& flare : bengalaMats_) loops->UnRegisterMaterial(flare);
}
