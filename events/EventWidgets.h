#pragma once
// What the screens of special events do alike. Parts that a scene leaves out are passed over.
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
void ShowOptionalKey(LocalizedRtlText* label, const std::string& key);  // hidden without one
void ShowTimeLeft(const ActiveEventState& event, LocalizedRtlText* label, CountdownShower* countdown);
void ShowRequiredLevel(int level, LocalizedRtlText* label, LocalizedRtlText* value);

// In the event's colours: titles get its outline too, and values stand out.
void ColorTitles(const SpecialEventDataSO& design, std::initializer_list<engine::Text*> titles);
void ColorTexts(const SpecialEventDataSO& design, std::initializer_list<engine::Text*> texts);
void ColorValues(const SpecialEventDataSO& design, CountdownShower* countdown, engine::Text* other = nullptr);

// The event's particles on a screen.
class UIEffect {
public:
    // Makes them where there are none yet. None if the event has none.
    engine::ParticleSystem* Create(const SpecialEventDataSO* design, engine::SceneObject* placeholder);
    void Play(bool prewarm);
    void Play();
    void Stop();  // and clears
    void Destroy();

private:
    engine::Ref<engine::ParticleSystem> particles_;
};

void ShowPurse(engine::SceneObject* placeholder);  // the currency bar, without ways to the shop
bool HoldsVipPass(const ActiveEventState& event);

}  // namespace events
