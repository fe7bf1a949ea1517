#include "app/GameUtils.h"

#include "engine/ui/EventSystem.h"

bool GameUtils::IsPointerOverUIObject(engine::Vector2 point) {
    return !engine::EventSystem::HitsAt(point).empty();
}

std::string GameUtils::GetSubstringBeforeLastOcurrenceOf(const std::string& name, std::string_view splitString) {
    return name.substr(0, name.rfind(splitString == "_#" ? "_" : splitString));
}
