#pragma once
// The window of an offer whose graphic draws everything.
#include "engine/scene/PerRun.h"
#include "promotions/game/panels/JuskPromoPanelInterface.h"

class PromoPanelController : public JuskPromoPanelInterface {
public:
    static inline engine::PerRun<bool> NoEnterAnim;  // the next panel opens without its animation

    void SetPromoGfx(UIPromoGfx* graphic) override;
    void OnShow() override;
    void OnHide() override;
    void OnUnloadBundle() override;
    void RefreshPrices();
    void OnBackButtonAction() override;

private:
    engine::Ref<UIPromoGfx> promoGfx_;
};
