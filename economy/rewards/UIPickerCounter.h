#pragma once
// How many of a kind have been picked, of how many.
#include <string>

#include "engine/scene/Component.h"

class UIPickerCounter : public engine::Component {
public:
    void SetUp(const std::string& textId, int max);
    void SetCurrentAmount(int amount);
};
