#pragma once
// What the panels and buttons of offers do alike.
#include <string>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {
class ParticleSystem;
class SceneObject;
class Text;
}  // namespace engine

namespace promo {

struct TextToTranslate {
    engine::Ref<engine::Text> label;
    std::string translationId;
};

void TranslateAll(const std::vector<TextToTranslate>& texts);
// Shows the objects whose name the id of the player's language begins with, and hides the others.
void ShowLanguageVariant(const std::vector<engine::Ref<engine::SceneObject>>& variants);
// The particles rest while another window lies over that one.
void KeepParticlesWith(engine::ParticleSystem* particles, const engine::SceneObject* window);
bool MayPressOffer();  // the input is free, and the tutorial over

}  // namespace promo
