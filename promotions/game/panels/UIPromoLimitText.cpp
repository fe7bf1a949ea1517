#include "promotions/game/panels/UIPromoLimitText.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/Show.h"

DESCRIBE(UIPromoLimitText) {
    FIELDS(actionIndex, tfRemaining, whileOnSale);
}

void UIPromoLimitText::Setup(const std::string& promoId) {
    promoId_ = promoId;
    PromoPurchaseLimit& limits = VazizoPromotions::Instance()->promoPurchaseLimit;
    limits.Subscribe(this);
    const bool isLimited = limits.IsPromoPurchaseLimit(promoId, actionIndex);
    const int left = limits.GetNumRemainingPurchasesForPromo(promoId, actionIndex);
    ShowText(tfRemaining, !isLimited ? "" : left > 0 ? Translate("n_purchase_remaining", left) : Translate("sold_out"));
    Show(whileOnSale, !isLimited || left > 0);
}

void UIPromoLimitText::OnPromoPurchaseProgress(const std::string& promoId, int index) {
    if (promoId == promoId_ && index == actionIndex) Setup(promoId);
}
