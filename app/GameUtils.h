#pragma once
// Small tools that many screens share.
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

class GameUtils {
public:
    // Beyond this there is no counting any more: the player has as much as he wants.
    static constexpr uint64_t kMostCurrency = 2'000'000'000;
    static constexpr bool IsCurrencyOver(uint64_t value) { return value > kMostCurrency; }

    // Names have a number behind the separator that nobody wants to see. "_#" stands for "_".
    static std::string GetSubstringBeforeLastOcurrenceOf(const std::string& name, std::string_view splitString);

    static bool IsPointerOverUIObject(engine::Vector2 point);  // of the screen
};
