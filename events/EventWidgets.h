#pragma once
// Functions that the screens of special events share. They skip widgets that a scene doesn't have.
#include <initializer_list>
#include <string>

#include "engine/scene/Ref.h"

class ActiveEventState;
class CountdownShower;
class LocalizedRtlText;
struct SpecialEventDataSO;
namespace engine {
class ParticleSystem;
class SceneObject;
class Text;
}  // namespace engine

namespace events {

void ShowKey(LocalizedRtlText* label, const std::string& key);
void ShowOptionalKey(LocalizedRtlText* label, const std::string& key);  // hides the label if the key is empty
void ShowTimeLeft(const ActiveEventState& event, LocalizedRtlText* label, CountdownShower* countdown);
void ShowRequiredLevel(int level, LocalizedRtlText* label, LocalizedRtlText* value);

// Use the event's colours: titles also get its outline colour, and values its second text colour.
void ColorTitles(const SpecialEventDataSO& design, std::initializer_list<engine::Text*> titles);
void ColorTexts(const SpecialEventDataSO& design, std::initializer_list<engine::Text*> texts);
void ColorValues(const SpecialEventDataSO& design, CountdownShower* countdown, engine::Text* other = nullptr);

// The event's particles on a screen.
class UIEffect {
public:
    // Creates the particles if there are none yet. Returns nullptr if the event has no particles.
    engine::ParticleSystem* Create(const SpecialEventDataSO* design, engine::SceneObject* placeholder);
    void Play(bool prewarm);
    void Play();
    void Stop();  // also removes the visible particles
    void Destroy();

private:
    engine::Ref<engine::ParticleSystem> particles_;
};

void ShowPurse(engine::SceneObject* placeholder);  // the currency bar, without its buttons to the shop
bool HoldsVipPass(const ActiveEventState& event);

}  // namespace events
