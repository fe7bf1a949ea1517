#pragma once
// Functions that the panels and buttons of offers share.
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
// Shows the objects whose name is the beginning of the player's language id, and hides the others.
void ShowLanguageVariant(const std::vector<engine::Ref<engine::SceneObject>>& variants);
// The particles stop while another window covers `window`.
void KeepParticlesWith(engine::ParticleSystem* particles, const engine::SceneObject* window);
bool MayPressOffer();  // input is enabled, and the tutorial is over

}  // namespace promo
