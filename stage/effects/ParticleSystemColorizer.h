#pragma once
// Recolours effects that were made in a key colour.
#include "engine/base/Math.h"

namespace engine {
class ParticleSystem;
}

class ParticleSystemColorizer {
public:
    // In that one system, which may be none. Opacity isn't compared.
    static void ReplaceChromakey(engine::ParticleSystem* system, const engine::Color& chromakeyColor,
                                 const engine::Color& desiredColor);
};
