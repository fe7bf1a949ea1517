#pragma once
// A button's handler begins with:     if (!Press()) return;
// It needn't check whether its window or page is closing: those take no touches.
#include <string_view>

enum class Gate {
    None,    // for switches, and for buttons that must always work
    Valid,   // UIRoot::IsInputValid: one press in a frame
    Inputs,  // Valid, and UIRoot::InputsEnabled
};

// Whether the press counts. If so, the sound is played; an empty name plays none.
bool Press(Gate gate = Gate::Valid, std::string_view sound = "click");
