#pragma once
// Changes the stadium's look and weather, and makes its crowd cheer.
#include "engine/scene/Component.h"

class GalleryStadium : public engine::Component {
public:
    void NextStadium();
    void NextWeather();
    void Cheer();

    void OnStart() override;
};
