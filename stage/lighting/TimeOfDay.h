#pragma once
// The stadium's light, for each weather by day and by night. It is applied only while the match's camera draws, so it
// changes neither the menus nor what LightingManager has set.
//
// Shaders that want to know declare `uniform float _Night`, which is then 1 at night, else 0; `_Snow` likewise.
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/draw/Properties.h"
#include "stage/weather/types.h"

class TimeOfDay : public Manager<TimeOfDay>, private engine::Camera::Observer {
public:
    struct Mood {
        WeatherType weather = WeatherType::Sunny;
        bool night = false;
        engine::Color sun;                   // multiplies the sun's colour
        engine::Color sky, equator, ground;  // ambient light from above, around and below
        engine::Color haze;                  // colour of the fog, and so of the horizon
        engine::Vector2 hazeRange;           // metres from the camera: where it begins, and where it hides everything
        engine::Color zenith, clouds;        // shaders read them as _Zenith and _Clouds
        engine::Color shadow;                // _Shadow: multiplies the ground's colour where no sun falls
        engine::Color air;  // _Air: colour of the air in front of the stands; its opacity is how thick it is
    };
    std::vector<Mood> moods;  // if none fits, the scene's own light is used

    void SetNight(bool night) { night_ = night; }  // called by StadiumPersonalization
    bool IsNight() const { return night_; }

    void OnCreate() override;
    void OnEnable() override { engine::Camera::AddObserver(this); }
    void OnDisable() override { engine::Camera::RemoveObserver(this); }

private:
    const Mood* CurrentMood() const;
    void BeforeRender(engine::Camera& camera) override;
    void AfterRender(engine::Camera& camera) override;

    struct Saved {
        engine::RenderSettings settings;
        engine::PropertyTable globals;
        engine::Color sun;
    };
    std::optional<Saved> saved_;  // while the camera draws
    bool night_ = false;
};
