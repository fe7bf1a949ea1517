#pragma once
// Measures of texts.
#include "engine/ui/Text.h"

namespace Vosk::Core {

class UIUtils {
public:
    // The width that its text would like, on one line.
    static float GetSizeOfText(const engine::Text& text) { return text.PreferredSize().x; }
};

}  // namespace Vosk::Core
