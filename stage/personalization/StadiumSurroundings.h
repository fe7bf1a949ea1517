#pragma once
// What stands around the pitch: the great arena, or a small place that has a template of its own. Only what a look
// asks for is ever built.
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
        bool skyline = true;  // the city lies on its horizon; by day only, as its lights would lie too high
    };

    engine::Ref<engine::SceneObject> arena;  // for all other looks
    engine::Ref<engine::Renderer> horizon;
    std::vector<Place> places;

    void Show(std::string_view look);     // the stadium's look does that
    void Prepare(std::string_view look);  // while the stadium is still hidden

    void OnEnable() override;

private:
    const Place* shown_ = nullptr;
    engine::Ref<engine::SceneObject> scenery_;
};
