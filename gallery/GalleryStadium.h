#pragma once
// Goes through the stadium's looks and weathers, and lets its crowd cheer.
#include "engine/scene/Component.h"

class GalleryStadium : public engine::Component {
public:
    void NextStadium();
    void NextWeather();
    void Cheer();

    void OnStart() override;
};
