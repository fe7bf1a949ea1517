#include "ui/Press.h"

#include "ui/UIRoot.h"
#include "ui/UISound.h"

bool Press(Gate gate, std::string_view sound) {
    if (gate == Gate::Inputs && !UIRoot::InputsEnabled()) return false;
    if (gate != Gate::None && !UIRoot::IsInputValid()) return false;
    if (!sound.empty()) UISound::Play(sound);
    return true;
}
