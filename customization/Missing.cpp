// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "customization/pages/UICustomizePage.h"

MISSING auto UICustomizePage::GenderToggleRoot() const -> engine::SceneObject* { return {}; }
MISSING auto UICustomizePage::OnUserChanged() -> void {}
MISSING auto UICustomizePage::SetupSelection(CharacterFilterFlag selectedCharacter) -> void {}
