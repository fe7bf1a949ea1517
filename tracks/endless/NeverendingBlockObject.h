#pragma once
// A part of a block. It is shown only in configurations with its layer, and only after blocks with the right flags.
#include "engine/scene/Component.h"

namespace Vosk::Neverending {

class NeverendingBlockObject : public engine::Component {
public:
    int blockLayer = 0;  // 0 to 31
    int wantedFlags = 0, invalidFlags = 0;

    bool Follows(int prevBlockFlags) const {
        return !(wantedFlags & ~prevBlockFlags) && !(invalidFlags & prevBlockFlags);
    }
};

}  // namespace Vosk::Neverending

namespace Vosk::Neverending2 {

class NeverendingBlockObject2 : public Neverending::NeverendingBlockObject {};

}  // namespace Vosk::Neverending2
