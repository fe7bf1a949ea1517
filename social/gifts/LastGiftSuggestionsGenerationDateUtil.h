#pragma once
#include "engine/scene/PerRun.h"

// When gifts to friends may next be suggested.
class LastGiftSuggestionsGenerationDateUtil {
public:
    static inline engine::PerRun<int> SuggestionsGenerationCooldownMinutes;

    static void OnConfigDataParsed();  // draws the cooldown anew
};
