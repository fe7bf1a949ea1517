#include "promotions/game/panels/PromoPanelController.h"

#include "economy/goods/RezideDoVeda.h"
#include "engine/scene/Type.h"
#include "promotions/game/panels/UIPromoGfx.h"

DESCRIBE(PromoPanelController, JuskPromoPanelInterface) {}

void PromoPanelController::SetPromoGfx(UIPromoGfx* graphic) {
    if (graphic) promoGfx_ = graphic;
}

void PromoPanelController::OnShow() {
    if (Owner().ChildCount() == 0) return;
    if (promoGfx_) promoGfx_->RefreshContents();
    if (RezideDoVeda* seller = RezideDoVeda::Instance()) seller->AddListener(this);
    Appear(*NoEnterAnim);
}

void PromoPanelController::OnHide() {
    if (RezideDoVeda* seller = RezideDoVeda::Instance()) seller->RemoveListener(this);
    *NoEnterAnim = false;
    Remove();
}

void PromoPanelController::OnUnloadBundle() {
    if (RezideDoVeda* seller = RezideDoVeda::Instance()) seller->RemoveListener(this);
    JuskPromoPanelInterface::OnUnloadBundle();
}

void PromoPanelController::RefreshPrices() {
    if (promoGfx_) promoGfx_->RefreshPrices();
}

void PromoPanelController::OnBackButtonAction() {
    promoGfx_ ? promoGfx_->Signal_OnCloseClick() : ClosePanel();
}
