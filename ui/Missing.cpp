// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "ui/UIRoot.h"

MISSING auto UIRoot::GetExtraLifePopup() const -> SpecialEventExtraLifePopup* { return {}; }
