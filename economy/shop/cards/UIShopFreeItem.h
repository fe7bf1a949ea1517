#pragma once
// A card with something for free, which is covered while the player has to wait for it.
#include <string>

#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "engine/base/Math.h"
#include "engine/scene/Routine.h"

namespace engine {
class CanvasGroup;
class ClipPlayer;
class ParticleSystem;
class Text;
}  // namespace engine

class UIShopFreeItem : public UIShopPurchaseItem {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfName, tfValue, tfBtLabel, tfComebackIn, tfTimer, collectedText;
    engine::Ref<engine::SceneObject> soldOutPanel, waitingGO, buttonGo;
    engine::Ref<engine::CanvasGroup> waitingCanvasGroup;
    engine::Ref<engine::ClipPlayer> anim, soldOutPanelAnim;
    std::string exitAnimClip;  // takes the cover away
    engine::Ref<engine::ParticleSystem> collectFxParticleSystem, starParticle;
    engine::Color enabledColor, disabledColor;  // of the value

    void AnimateEntrance(float delay) override;
    void GetReadyForAnimation() override;
    void AssertNoAnimation() override;

protected:
    void ShowCollected(bool collected) const;  // in place of the button
    void ShowSoldOut() const;
    void ShowStars(bool shown) const;
    void PlayCollectEffect() const;
    engine::Routine Uncover();
    engine::Routine FadeWaiting(float from, float to, float seconds);

    engine::RoutineHandle uncovering_;
};
