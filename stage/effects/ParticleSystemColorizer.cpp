#include "stage/effects/ParticleSystemColorizer.h"

#include "engine/draw/effects/ParticleSystem.h"

using namespace engine;

void ParticleSystemColorizer::ReplaceChromakey(ParticleSystem* system, const Color& chromakeyColor,
                                               const Color& desiredColor) {
    if (!system) return;
    auto replace = [&](Color& color) {
        if (color.WithAlpha(1) == chromakeyColor.WithAlpha(1)) color = desiredColor;
    };
    auto replaceAll = [&](ParticleColor& colors) {
        replace(colors.colorMin);
        replace(colors.colorMax);
        for (ColorCurve* gradient : {&colors.gradientMin, &colors.gradientMax})
            for (ColorCurve::ColorKey& key : gradient->colors) replace(key.color);
    };
    replaceAll(system->startColor);
    if (system->HasModule(ParticleModule::ColorOverLifetime)) replaceAll(system->colorOverLifetime);
}
