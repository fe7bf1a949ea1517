#pragma once
// What a button's handler asks first:     if (!Press()) return;
// Windows and pages that leave take no touches, so nobody has to ask for that.
#include <string_view>

enum class Gate {
    None,    // switches, and buttons that must always work
    Valid,   // UIRoot::IsInputValid: one press in a frame
    Inputs,  // that, and UIRoot::InputsEnabled
};

// Whether the press counts. If so, the sound is played; an empty name plays none.
bool Press(Gate gate = Gate::Valid, std::string_view sound = "click");
