#pragma once
// Shows where a match is played, on the pages before and after it: the league's logo, the chapter's flag or the event's
// logo. Pictures that are still loading are looked up again and again.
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
    float effectRadiusOnWideScreens = 0;             // radius of the event's particles; 0: as authored

    void Show(std::shared_ptr<const TierData> tier);
    void Hide();
    void SetupTierLogo();
    void HideEventParticles();
    void PauseEventParticles();  // while a window covers them
    void ResumeEventParticles();

    void OnFrame() override;

private:
    bool SetupChapter();  // these return whether the pictures were there
    bool SetupEvent();
    bool SetupLeague();
    void SetTierColor(const engine::Color& color);

    std::shared_ptr<const TierData> tier_;
    engine::Ref<engine::ParticleSystem> eventParticleEffect_;
    bool imagesReady_ = false;
    double imagesReadyTime_ = -1;  // game time of the last try
};
