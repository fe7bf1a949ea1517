#pragma once
// A prize of coins or cash on a card. Its amount counts down while it is being received.
#include <memory>

#include "app/PlayerData.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UICurrencyItem : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> icon, glow, spark;  // the icon's animation plays while the prize is received
    engine::Ref<engine::Text> quantity;
    engine::Ref<engine::SceneObject> shine;
    engine::Color glowColorSoft, glowColorHard, finishedAnimTextColor;
    std::shared_ptr<const engine::Sprite> hardCurrency, softCurrency;

    void Setup(PlayerData::CurrencyPrize prize);
    void TogglePrizeRecivingAnim(bool value);

    void OnFrame() override;

private:
    void ShowReceived();

    PlayerData::CurrencyPrize currency_;
    int currentQuantity_ = 0;
    float timePassed_ = 0;  // seconds since the cash last counted down
    engine::Ref<engine::ClipPlayer> anim_;
};
