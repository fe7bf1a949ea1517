#pragma once
// Day or night in the stadium, and the light that goes with that and the weather. It holds only while the match's
// camera draws, so menus and the states of the sun never meet it.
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
        engine::Color sun;                   // multiplies its colour
        engine::Color sky, equator, ground;  // the light from above, around and below
        engine::Color haze;                  // of the air, and so of the horizon
        engine::Vector2 hazeRange;           // metres from the camera to where it begins, and to where it hides all
        engine::Color zenith, clouds;        // shaders read them as _Zenith and _Clouds
        engine::Color shadow;                // _Shadow: what multiplies the ground where no sun falls
        engine::Color air;                   // _Air: what lies before the stands, and how thickly
    };
    std::vector<Mood> moods;  // without a fitting one, the light is the scene's

    void SetNight(bool night) { night_ = night; }  // the stadium's look does that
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
