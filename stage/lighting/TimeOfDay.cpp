#include "stage/lighting/TimeOfDay.h"

#include "engine/draw/lighting/Light.h"
#include "engine/draw/Shader.h"
#include "engine/scene/Type.h"
#include "match/SceneNames.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/weather/WeatherManager.h"

using engine::Camera;
using engine::Light;
using engine::RenderSettings;
using engine::Shader;
using Mood = TimeOfDay::Mood;

DESCRIBE_RECORD(Mood) {
    FIELDS(weather, night, sun, sky, equator, ground, haze, hazeRange, zenith, clouds, shadow, air);
}

DESCRIBE(TimeOfDay) {
    FIELDS(moods);
    METHODS(SetNight, IsNight);
}

void TimeOfDay::OnCreate() {
    const StadiumPersonalization* looks = StadiumPersonalization::Get();
    if (looks && looks->ThisConfiguratuion()) night_ = looks->ThisConfiguratuion()->isNight;
}

const Mood* TimeOfDay::CurrentMood() const {
    const WeatherManager* manager = WeatherManager::Instance();
    const auto weather = manager ? manager->GetWeatherType() : WeatherType::Sunny;
    for (const Mood& candidate : moods)
        if (candidate.weather == weather && candidate.night == night_) return &candidate;
    return nullptr;
}

void TimeOfDay::BeforeRender(Camera& camera) {
    const Mood* now = camera.Owner().Tag() == tags::kMainCamera ? CurrentMood() : nullptr;
    if (!now) return;
    RenderSettings& scene = RenderSettings::Current();
    Light* sun = Light::Sun();
    saved_ = Saved{scene, Shader::Globals(), sun ? sun->color : engine::Color()};

    if (sun) sun->color = sun->color * now->sun;
    scene.ambientMode = engine::AmbientMode::Trilight;
    scene.ambientSky = now->sky;
    scene.ambientEquator = now->equator;
    scene.ambientGround = now->ground;
    scene.fog = true;
    scene.fogColor = now->haze;
    scene.fogStart = now->hazeRange.x;
    scene.fogEnd = now->hazeRange.y;
    static const engine::PropertyName night("_Night"), snow("_Snow"), zenith("_Zenith"), clouds("_Clouds"),
        shadow("_Shadow"), air("_Air");
    Shader::Globals().Set(night, night_);
    Shader::Globals().Set(zenith, now->zenith);
    Shader::Globals().Set(clouds, now->clouds);
    Shader::Globals().Set(shadow, now->shadow);
    Shader::Globals().Set(air, now->air);
    Shader::Globals().Set(snow, now->weather == WeatherType::Snow);
}

void TimeOfDay::AfterRender(Camera&) {
    if (!saved_) return;
    RenderSettings::Current() = saved_->settings;
    Shader::Globals() = saved_->globals;
    if (Light* sun = Light::Sun()) sun->color = saved_->sun;
    saved_.reset();
}
