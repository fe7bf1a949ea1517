#include "stage/weather/WeatherManager.h"

#include <algorithm>

#include "app/sound/GameAudioManager.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/map/Career3DManager.h"
#include "core/text/StringExtensions.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/WeatherAffectedMaterialData.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "stage/camera/CameraManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/render/DevicePerformanceEvaluator.h"

using engine::Material;
using engine::Vector3;
using Effect = WeatherManager::WeaterEffect;

DESCRIBE_RECORD(WeatherManager::WeatherMaterial) {
    FIELDS(category, materialVariations);
}

DESCRIBE_RECORD(WeatherManager::AutomatedMaterial) {
    FIELDS(material, category);
}

DESCRIBE_RECORD(Effect) {
    FIELDS(obj, activeOnLowPerf, disableOnMatchEnd, rateOverTimeHighPerf, rateOverTimeLowPerf, changeTransform, yPos,
           distFromStriker, distFromGoalkeeper, extraRotation);
}

DESCRIBE_RECORD(WeatherManager::WeatherEffctGroup) {
    FIELDS(weatherType, effects);
}

DESCRIBE(WeatherManager) {
    FIELDS(autoConfigurableCharacters, autoConfigurableBalls, weatherMaterials, automatedMaterials,
           weatherEffectGroups);
    type.Method("SetWeatherType", &Self::ChangeWeather);
    METHODS(GetWeatherType);
}

static constexpr Vector3 kGoal = {0, 0, -20};
static constexpr float kRainVolume = 0.37f;

WeatherManager* WeatherManager::Instance() {
    return *engine::instanceOf<WeatherManager>;
}

void WeatherManager::OnCreate() {
    if (!*engine::instanceOf<WeatherManager>) *engine::instanceOf<WeatherManager> = this;
}

void WeatherManager::OnStart() {
    if (CameraManager* camera = CameraManager::Instance()) gameCamera_ = camera->Get<engine::Camera>();
    ShowSkyColor();
    if (Career3DManager* map = Career3DManager::Get())
        map->OnCurrentVisualizedChapterChanged.Add(this, &WeatherManager::OnCareerChapterShown);
}

// Shared materials and the sound outlive the scene, so they are reset.
void WeatherManager::OnEnd() {
    if (currentWeatherType_ != WeatherType::Sunny) ResetWeather();
}

// --- Choosing the weather

// A fallback may have a fallback itself. The loop's limit ends it if they form a circle.
WeatherType WeatherManager::WeatherFromString(std::string_view name) {
    auto weather = WeatherType::Sunny;
    std::string known = StringExtensions::Capitalize(name);
    for (size_t i = 0; i <= weatherNameFallbacks->size(); ++i) {
        if (engine::ParseEnum(known, weather)) break;
        const std::string* fallback = weatherNameFallbacks->Find(known);
        if (!fallback) break;
        known = *fallback;
    }
    return weather;
}

WeatherType WeatherManager::GetWeatherTypeFromRandomList(std::vector<StadiumWP>& list) {
    std::ranges::stable_sort(list, {}, &StadiumWP::weatherProbability);
    const int drawn = engine::Random::Shared().Range(0, 100);
    int from = 0;
    for (const StadiumWP& entry : list) {
        const int to = from + entry.weatherProbability;
        if (entry.weatherProbability >= 1 && from <= drawn && drawn <= to)
            return WeatherFromString(engine::Trim(entry.weatherType));
        from = to;
    }
    return WeatherType::Sunny;
}

WeatherType WeatherManager::WeatherOfChapter(int chapterId) {
    const CareerManager* career = CareerManager::Instance();
    const StadiumPersonalization* stadiums = StadiumPersonalization::Get();
    const auto chapter = career && stadiums ? career->GetChapterUIData(chapterId) : nullptr;
    const auto stadium = chapter ? stadiums->GetCareerStadiumConfiguration(chapter->configurationId) : nullptr;
    return stadium ? stadium->weatherCondition : WeatherType::Sunny;
}

static void SetRainSound(bool on) {
    GameAudioManager* audio = on ? GameAudioManager::Instance() : GameAudioManager::Get();
    if (!audio) return;
    if (on)
        audio->PlayAmbientSound("rain", kRainVolume);
    else
        audio->StopAmbientSound("rain");
}

void WeatherManager::OnCareerChapterShown(int chapterId) {
    SetRainSound(WeatherOfChapter(chapterId) == WeatherType::Rain);
}

void WeatherManager::SetWeatherType(WeatherType weather) {
    currentWeatherType_ = weather;
    ShowEffects();
    SetRainSound(weather == WeatherType::Rain);
    for (const AutomatedMaterial& entry : automatedMaterials)
        SetupMaterialForWeather(entry.material.get(), entry.category);
    ShowSkyColor();
}

void WeatherManager::ResetWeather() {
    SetWeatherType(WeatherType::Sunny);
    SetupAutoConfigurableCharacters(false);
}

void WeatherManager::ChangeWeather(std::string_view name) {
    WeatherType weather;
    if (!engine::ParseEnum(name, weather)) return engine::Log::Error(engine::Str("there is no weather '", name, "'"));
    SetWeatherType(weather);
    SetupAutoConfigurableCharacters(false);
    if (striker_) OnPlayerPositionChanged(*striker_, strikerIsPlayer_, true);
}

// --- The sky

void WeatherManager::SetupSkyColors(std::vector<SkyColorByWeather> colors) {
    skyColors_ = std::move(colors);
    ShowSkyColor();
}

void WeatherManager::ShowSkyColor() {
    auto found = std::ranges::find(skyColors_, currentWeatherType_, &SkyColorByWeather::weather);
    if (gameCamera_ && found != skyColors_.end()) gameCamera_->background = found->color;
}

// --- Materials

static void Apply(const MaterialParams& params, Material& material) {
    for (const MaterialParam& param : params) param.ApplyTo(material);
}

const MaterialParams* WeatherManager::Recipe(std::string_view category, WeatherType weather) const {
    for (const WeatherMaterial& candidate : weatherMaterials)
        if (candidate.category == category) return MaterialVariation::Find(candidate.materialVariations, weather);
    return nullptr;
}

void WeatherManager::SetupMaterialForWeather(Material* material, std::string_view category,
                                             std::optional<WeatherType> weather) const {
    const MaterialParams* params = Recipe(category, weather.value_or(currentWeatherType_));
    if (material && params) Apply(*params, *material);
}

void WeatherManager::SetupAutoConfigurableCharacters(bool onlyOverride) {
    for (const auto& character : autoConfigurableCharacters)
        if (auto* handler = character ? character->Get<CharacterCustomizationHandler>() : nullptr)
            for (WeatherAffectedMaterialData& data : handler->GetWeatherAffectedMaterials())
                SetupCharacterWeatherAffectedMaterial(data, onlyOverride);
    SetupAutoConfigurableBalls();
}

// Goes back to sunny first, so that the changes of two weathers never add up.
void WeatherManager::SetupCharacterWeatherAffectedMaterial(WeatherAffectedMaterialData& data, bool onlyOverride) const {
    const std::shared_ptr<Material> material =
        data.renderer ? data.renderer->SharedMaterial(data.materialIdx) : nullptr;
    const bool isSunny = currentWeatherType_ == WeatherType::Sunny;
    const MaterialParams* ownSunny = data.GetParamsForWeather(WeatherType::Sunny);
    if (!material || (onlyOverride && !(isSunny && ownSunny))) return;
    if (isSunny && data.currentType == WeatherType::Sunny) return;

    Apply(ownSunny ? *ownSunny : data.defaultMaterialParams, *material);
    data.currentType = WeatherType::Sunny;
    if (isSunny) return;

    const MaterialParams* params = data.GetParamsForWeather(currentWeatherType_);
    if (!params) params = Recipe(data.defaultWeatherVariationsCategory, currentWeatherType_);
    if (!params) return;
    for (const MaterialParam& param : *params) {
        std::optional<MaterialParam> sunny = param.GetCurrentParam(*material);
        if (sunny && !data.HasDefaultParam(sunny->paramType, sunny->paramId))
            data.defaultMaterialParams.push_back(std::move(*sunny));
    }
    Apply(*params, *material);
    data.currentType = currentWeatherType_;
}

// Several balls may share a material, which is set up once. Materials that balls used before go back to sunny.
void WeatherManager::SetupAutoConfigurableBalls() {
    for (const auto& material : ballMaterials_) SetupMaterialForWeather(material.get(), "ball", WeatherType::Sunny);
    ballMaterials_.clear();
    for (const auto& ball : autoConfigurableBalls) {
        const auto* renderer = ball ? ball->Get<engine::MeshRenderer>() : nullptr;
        if (!renderer || std::ranges::count(ballMaterials_, renderer->SharedMaterial())) continue;
        ballMaterials_.push_back(renderer->SharedMaterial());
        SetupMaterialForWeather(ballMaterials_.back().get(), "ball");
    }
}

// --- Rain and snow

static bool IsAffordable(const Effect& effect) {
    return effect.activeOnLowPerf || DevicePerformanceEvaluator::GetIsBestPerformance();
}

void WeatherManager::ShowEffects() {
    for (const WeatherEffctGroup& group : weatherEffectGroups)
        for (const Effect& effect : group.effects)
            if (effect.obj) effect.obj->SetActive(group.weatherType == currentWeatherType_ && IsAffordable(effect));
}

void WeatherManager::OnPlayerPositionChanged(engine::SceneObject& striker, bool isPlayer, bool displace) {
    striker_ = &striker;
    strikerIsPlayer_ = isPlayer;
    if (currentWeatherType_ == WeatherType::Sunny) return;
    const Vector3 from = striker.Position(), toGoal = (kGoal - from).Normalized();
    for (const WeatherEffctGroup& group : weatherEffectGroups) {
        if (group.weatherType != currentWeatherType_) continue;
        for (const Effect& effect : group.effects) {
            if (!effect.obj) continue;
            if (effect.changeTransform) {
                const Vector3 place = !displace  ? from
                                      : isPlayer ? from + toGoal * effect.distFromStriker
                                                 : kGoal - toGoal * effect.distFromGoalkeeper;
                effect.obj->SetPosition({place.x, effect.yPos, place.z});
                effect.obj->SetAngles({90, striker.Angles().y + (isPlayer ? 0 : 180), 0});
                effect.obj->Rotate(effect.extraRotation);
            }
            auto* particles = effect.obj->GetBelow<engine::ParticleSystem>(true);
            if (!particles || effect.rateOverTimeLowPerf == -1) continue;
            const bool isBest = DevicePerformanceEvaluator::GetIsBestPerformance();
            particles->rate = static_cast<float>(isBest ? effect.rateOverTimeHighPerf : effect.rateOverTimeLowPerf);
        }
    }
}

void WeatherManager::OnMatchEnd() {
    for (const WeatherEffctGroup& group : weatherEffectGroups)
        for (const Effect& effect : group.effects)
            if (effect.obj && group.weatherType == currentWeatherType_ && IsAffordable(effect))
                effect.obj->SetActive(!effect.disableOnMatchEnd);
}
