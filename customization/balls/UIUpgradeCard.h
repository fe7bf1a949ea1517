#pragma once
// Base of the cards of balls and skills: the upgrade button, and the steps by which a new level is shown.
#include "economy/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class UICardBar;
namespace engine {
class ClipPlayer;
class Text;
class UIImage;
}  // namespace engine

class UIUpgradeCard : public engine::Component {
public:
    // Set by the scene
    engine::Ref<UICardBar> bar;
    engine::Ref<engine::Text> tfName, tfLevel, tfUpgradeButtonLabel, tfUpgradeButtonCost;
    engine::Ref<engine::UIImage> icoImage, currencyIcon;
    engine::Ref<engine::SceneObject> UpgradeButton, upgradeArrow, upgradeFX;
    engine::Ref<engine::ClipPlayer> levelAnim;
    bool IsToken = false;  // it has come out of a bag or a cup

    bool canUpgradeButton = true;
    bool addingExp = false;   // cards are being counted
    bool hasUpdated = false;  // the ball or skill is shown as it is now, not as before the last cards came

protected:
    void ResetEffects();
    void ShowUpgradeButton(bool available, bool animate);
    void ShowPrice(CurrencyType currency, int price);
    bool MayUpgrade(bool underPopups) const;
    // Plays the click sound. Returns false if the player can't pay, and opens the shop.
    bool PressUpgrade(CurrencyType currency, int price);

    engine::Routine EmptyBar(float arrowSeconds, float barSeconds);
    engine::Routine RaiseLevel();
    engine::Routine AwaitAnswer();  // of the server, behind the waiting panel

    virtual int Level() const = 0;
    virtual bool IsWaitingForAnswer() const = 0;
};
