#include "stage/lighting/TimeOfDay.h"

#include "engine/draw/Light.h"
#include "engine/draw/Shader.h"
#include "engine/scene/Type.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/weather/WeatherManager.h"

using engine::Camera;
using engine::Light;
using engine::RenderSettings;
using engine::Shader;
using Mood = TimeOfDay::Mood;

static const auto mood = engine::DescribeRecord<Mood>()
                             .Field("weather", &Mood::weather)
                             .Field("night", &Mood::night)
                             .Field("sun", &Mood::sun)
                             .Field("sky", &Mood::sky)
                             .Field("equator", &Mood::equator)
                             .Field("ground", &Mood::ground)
                             .Field("haze", &Mood::haze)
                             .Field("hazeRange", &Mood::hazeRange)
                             .Field("zenith", &Mood::zenith)
                             .Field("clouds", &Mood::clouds)
                             .Field("shadow", &Mood::shadow)
                             .Field("air", &Mood::air);

static const auto type = engine::Describe<TimeOfDay>("TimeOfDay")
                             .Field("moods", &TimeOfDay::moods)
                             .Method("SetNight", &TimeOfDay::SetNight)
                             .Method("IsNight", &TimeOfDay::IsNight);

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
    const Mood* now = &camera == Camera::Main() ? CurrentMood() : nullptr;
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
