#pragma once
// Offers to go on with a lost mini-game, for a price. Open it with UIRoot::ShowContinuePlayPanel.
#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

namespace engine {
class Text;
}

class UIContinuePlayPanel : public UIWindow {
public:
    enum LoseReason { TimeLimit, LifeLimit, RedBoxDown };
    static inline engine::PerRun<int> lastLoseReason;  // why it shows
    static constexpr const char* tryAgainProductId = "try_again_refill";

    // Set by the scene. One of the three blocks shows what the player gets.
    engine::Ref<engine::Text> tfTitle, tfDescr, tfContinueValue;
    engine::Ref<engine::SceneObject> timeInterfaceRoot, lifeInterfaceRoot, redBoxInterfaceRoot;
    engine::Ref<engine::Text> extraTimeText, extraLifeText, extraChanceText;

    static void SetupLoseReason(LoseReason reason) { *lastLoseReason = reason; }
    void SetupUIForGameType(LoseReason loseReason, int amountRefilled, int price);
    void SetupUIForGameType(bool isLifeBased, int amountRefilled, int price);

    void OnShow() override;
    void OnHide() override;
    void Signal_OnContinueRelease();
    void Signal_OnCloseRelease() override;  // the mini-game is lost
    void OnTryAgainRefillProductPurchased();

private:
    void OnLeft() override;
    static bool Refill();  // false if the game can't go on
};
