#pragma once
// How a value goes from one key of a clip to the next.
#include "engine/base/EnumNames.h"

namespace engine {

enum class Easing : char { Linear, Smooth, In, Out, Step, BackIn, BackOut, Elastic, Bounce };

template <>
struct EnumNames<Easing> {
    static constexpr EnumName<Easing> names[] = {
        {"linear", Easing::Linear},   {"smooth", Easing::Smooth},  // starts and ends gently
        {"in", Easing::In},                                        // gathers speed
        {"out", Easing::Out},                                      // comes to rest
        {"step", Easing::Step},                                    // stays, and jumps at the end
        {"backIn", Easing::BackIn},                                // draws back first
        {"backOut", Easing::BackOut},                              // goes too far, and returns
        {"elastic", Easing::Elastic},                              // swings around the end
        {"bounce", Easing::Bounce},                                // bounces at the end
    };
};

float Ease(Easing easing, float share);  // how much of the way is done after this share of the time, 0 to 1

}  // namespace engine
