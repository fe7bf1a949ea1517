#include "app/GameUtils.h"

#include "engine/ui/EventSystem.h"

bool GameUtils::IsPointerOverUIObject(engine::Vector2 point) {
    return !engine::EventSystem::HitsAt(point).empty();
}
