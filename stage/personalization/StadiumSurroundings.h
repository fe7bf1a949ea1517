#pragma once
// What stands around the pitch: the great arena, or a small place with a template of its own, which is created only
// when a look asks for it.
#include <string>
#include <string_view>
#include <vector>

#include "core/Manager.h"

namespace engine {
class Renderer;
}

class StadiumSurroundings : public Manager<StadiumSurroundings> {
public:
    struct Place {
        std::string look;     // the configName of a stadium
        std::string scenery;  // the name of its template
        bool skyline = true;  // with the city on the horizon; only for looks by day: its lights would be too high
    };

    engine::Ref<engine::SceneObject> arena;  // for all other looks
    engine::Ref<engine::Renderer> horizon;
    std::vector<Place> places;

    void Show(std::string_view look);     // called by StadiumPersonalization; only while the stadium is shown
    void Prepare(std::string_view look);  // the same, also while the stadium is hidden

    void OnEnable() override;

private:
    const Place* shown_ = nullptr;
    engine::Ref<engine::SceneObject> scenery_;
};
