#pragma once
// Recolours effects that were made in a key colour.
#include "engine/base/Math.h"

namespace engine {
class ParticleSystem;
}

class ParticleSystemColorizer {
public:
    // Replaces the key colour in `system`, which may be nullptr. Opacity isn't compared.
    static void ReplaceChromakey(engine::ParticleSystem* system, const engine::Color& chromakeyColor,
                                 const engine::Color& desiredColor);
};
