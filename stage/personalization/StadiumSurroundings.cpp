#include "stage/personalization/StadiumSurroundings.h"

#include <algorithm>

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "stage/personalization/StadiumPersonalization.h"

DESCRIBE_RECORD(StadiumSurroundings::Place) {
    FIELDS(look, scenery, skyline);
}

DESCRIBE(StadiumSurroundings) {
    FIELDS(arena, horizon, places);
}

// A match without a look of its own, like practice, keeps the place of the last one, with its pitch and colours.
void StadiumSurroundings::OnEnable() {
    const StadiumPersonalization* looks = StadiumPersonalization::Get();
    const auto look = looks ? looks->ThisConfiguratuion() : nullptr;
    Show(look ? look->configName : shown_ ? shown_->look : "");
}

void StadiumSurroundings::Show(std::string_view look) {
    if (Owner().IsActive()) Prepare(look);
}

void StadiumSurroundings::Prepare(std::string_view look) {
    const auto found = std::ranges::find(places, look, &Place::look);
    const Place* wanted = found == places.end() ? nullptr : &*found;
    arena->SetActive(!wanted);
    if (wanted == shown_) return;

    shown_ = wanted;
    if (scenery_) {
        scenery_->SetActive(false);
        scenery_->Destroy();
    }
    scenery_ = wanted ? engine::World::Clone(wanted->scenery, &Owner()) : nullptr;
    horizon->properties.Set("_City", !wanted || wanted->skyline);
    horizon->properties.Set("_Sunk", wanted && wanted->skyline);
}
