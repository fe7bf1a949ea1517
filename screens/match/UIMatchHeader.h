#pragma once
// Says where a match is played, before it and after it: the league's logo, the chapter's flag or the event's logo.
// Pictures that are still on their way are looked for again and again.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
class RawImage;
class Sprite;
class Text;
class UIImage;
}  // namespace engine
struct TierData;

class UIMatchHeader : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> tierPanelRoot, tierPanelForEventsRoot;
    engine::Ref<engine::UIImage> tierImageName, tierImageBgLeft, tierImageBgRight;
    engine::Ref<engine::RawImage> tierImageCareer;  // its child "flag" marks a mini-game
    engine::Ref<engine::Text> tfName;               // of the league or the chapter
    engine::Ref<engine::UIImage> eventImageLogo, eventImageBgLeft, eventImageBgRight;
    engine::Ref<engine::SceneObject> particleEventPlaceholder;
    std::shared_ptr<const engine::Sprite> wcSprite;  // logo of the world championship's phases
    float effectRadiusOnWideScreens = 0;             // of the event's effect; 0: as it was made

    void Show(std::shared_ptr<const TierData> tier);
    void Hide();
    void SetupTierLogo();
    void HideEventParticles();
    void PauseEventParticles();  // below a window
    void ResumeEventParticles();

    void OnFrame() override;

private:
    bool SetupChapter();  // these answer whether the pictures were there
    bool SetupEvent();
    bool SetupLeague();
    void SetTierColor(const engine::Color& color);

    std::shared_ptr<const TierData> tier_;
    engine::Ref<engine::ParticleSystem> eventParticleEffect_;
    bool imagesReady_ = false;
    double imagesReadyTime_ = -1;  // game time of the last try
};
