#pragma once
#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
}

// One thing that the player may pick.
struct PickerItemData {
    int id = 0;                               // of the item, skill or ball
    int xValue = 0;                           // how many cards of it are offered
    engine::Ref<engine::SceneObject> prefab;  // the cell's template
};
