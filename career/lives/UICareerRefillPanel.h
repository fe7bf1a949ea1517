#pragma once
// Sells a full set of lives for the career. Open it with UIRoot::ShowCareerRefillPanel.
#include "ui/UIWindow.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class UICareerRefillPanel : public UIWindow {
public:
    // Set by the scene, which may leave out the second layout of the offer: that one stays hidden.
    engine::Ref<engine::Text> tfTitle;
    engine::Ref<engine::SceneObject> refillGo, refillSingleGo;
    engine::Ref<engine::Button> btRefill, btRefillSingle;
    engine::Ref<engine::Text> tfRefillTitle, tfRefillTitleSingle, tfRefillCost, tfRefillCostSingle;
    engine::Ref<engine::SceneObject> refillCostGoldIco, refillCostCashIco;  // despite their names: cash, coins

    bool CanShowVideoAds = false;  // a video may be offered when it closes; nothing reads this

    void OnShow() override;
    void Signal_OnRefillRelease();
    // The panel closes when the server has sent the new lives.
    void OnRefillProductPurchased();
    void OnInfiniteMatchesProductPurchased();

    void OnFrame() override;
    void OnDisable() override;

private:
    engine::Routine AwaitStatus();
    void OnLeft() override;

    bool isWaiting_ = false;
};
