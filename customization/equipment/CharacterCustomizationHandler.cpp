#include "customization/equipment/CharacterCustomizationHandler.h"

#include "engine/scene/Type.h"

DESCRIBE(CharacterCustomizationHandler) {}
