#include "customization/CharacterCustomizationHandler.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<CharacterCustomizationHandler>("CharacterCustomizationHandler");
