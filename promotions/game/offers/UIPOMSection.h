#pragma once
// The shop's section of the active progressive offer: its items side by side, and the prize below them.
#include <vector>

#include "promotions/game/panels/PromoCountdown.h"
#include "ui/scrollers/UIScrollableArea.h"

class POMBundleContainer;
class UIPOMItem;
namespace engine {
class Button;
class Graphic;
}  // namespace engine

class UIPOMSection : public UIScrollableArea {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> headerHolder, prizeHolder, itemsHolder, timerGo, claimedGo;
    engine::Ref<engine::Graphic> divider1, divider2;
    engine::Ref<engine::Text> tfTimer, tfPrizeHint;
    engine::Ref<engine::Button> btRedeem;
    engine::Ref<UIPOMItem> itemPrefab;

    void OnPromoDeactivated();
    void OnPurchaseFinished();
    void Signal_OnRedeemButtonClick();

    bool ShouldExist() override { return Content(); }
    using UIScrollableArea::OnCreate;
    void OnCreate(const std::any& data, UIRoyaleScroller& scroller) override;
    void OnRefreshData(const std::any& /*data*/) override { Refresh(); }
    bool OnInstantiate(int /*step*/) override { return true; }
    bool OnShow(int step) override;
    void OnHide() override {}
    void OnDestroy() override;
    void OnScroll(float /*from*/, float /*to*/) override {}
    void OnFrame() override;

private:
    static const POMBundleContainer* Content();  // nullptr without an active offer and its complete package
    void Refresh();

    std::vector<engine::Ref<UIPOMItem>> items_;
    PromoCountdown countdown_;
};
