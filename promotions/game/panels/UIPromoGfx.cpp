#include "promotions/game/panels/UIPromoGfx.h"

#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "promotions/game/delegates/VazizoPromoSoftPurchaseUtil.h"
#include "promotions/game/panels/JuskPromoCustomGfxAbstractBehaviour.h"
#include "promotions/game/panels/UIPromoGoods.h"
#include "promotions/game/panels/UIPromoLimitText.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/user_info_update.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/UIWindow.h"

using namespace engine;

DESCRIBE(UIPromoGfx) {
    FIELDS(btPromoArea, btGetNow, btClose, btGetNowIndexed, prices, goods, timerGo, tfTimer, languageContents);
    METHODS(Signal_OnCloseClick);
}

void UIPromoGfx::SetPromotionId(const std::string& promotionID) {
    if (!promotionID.empty()) promotionId_ = promotionID;
}

void UIPromoGfx::RefreshContents() {
    promo::ShowLanguageVariant(languageContents);
    SetupTimer();
    RefreshPrices();
    SetupCustomGfx();
}

void UIPromoGfx::RefreshPrices() {
    SetupPrices(VazizoPromotions::Instance()->GetTransactionProductIdForPromo(promotionId_));
}

void UIPromoGfx::SetupPrices(const std::string& productId) {
    const auto actions = VazizoPromotions::Instance()->GetPromoActions(promotionId_);
    for (const PromoPriceRow& row : prices)
        row.Fill(row.actionIndex > 0 ? VazizoPromoSoftPurchaseUtil::FindProductId(actions, row.actionIndex)
                                     : productId);
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    if (goods && configuration.GetProductInfo(productId)) goods->Fill(configuration.GetPromoPackItem(productId));
}

void UIPromoGfx::SetupCustomGfx() {
    for (auto* part : Owner().GetAllBelow<JuskPromoCustomGfxAbstractBehaviour>(true)) part->SetupCustomGfx();
    for (auto* limit : Owner().GetAllBelow<UIPromoLimitText>(true)) limit->Setup(promotionId_);
}

void UIPromoGfx::SetupTimer() {
    const float left = VazizoPromotions::Instance()->GetBadgeRemainingTimeForPromo(promotionId_);
    countdown_.Start(left > 0, left);
    countdown_.Refresh(tfTimer);
    Show(timerGo, countdown_.IsVisible());
}

void UIPromoGfx::OnFrame() {
    if (countdown_.Refresh(tfTimer)) Show(timerGo, false);
}

// ---- Buttons

void UIPromoGfx::SetupCloseButton(Button* newBtClose) {
    if (!newBtClose) return;
    Show(btClose, false);
    btClose = newBtClose;
    Show(btClose, actClose_ != nullptr);
    btClose->onClick.Remove(this);
    btClose->onClick.Add(this, &UIPromoGfx::Signal_OnCloseClick);
}

void UIPromoGfx::SetupActions(Action actPromoArea, Action actGetNow, Action actClose,
                              IndexedAction actGetNowParametized) {
    Bind(btPromoArea, std::move(actPromoArea));
    Bind(btGetNow, std::move(actGetNow));
    for (int index = 0; Button * button : btGetNowIndexed) {
        Action action = [=](const std::string& promoId) { actGetNowParametized(promoId, index); };
        Bind(button, actGetNowParametized ? action : nullptr);
        ++index;
    }
    actClose_ = std::move(actClose);
    SetupCloseButton(btClose);
}

// Nothing can be bought while the window is still opening.
void UIPromoGfx::Bind(Button* button, Action action) {
    if (!button) return;
    Show(button, action != nullptr);
    button->onClick.Clear();
    if (!action) return;
    button->onClick.Add([self = Ref<UIPromoGfx>(this), action = std::move(action)] {
        const UIWindow* window = self->Owner().GetAbove<UIWindow>();
        if (window && window->entering) return;
        if (Press(Gate::Inputs, window ? "click" : "")) action(std::string(self->promotionId_));
    });
}

void UIPromoGfx::Signal_OnCloseClick() {
    if (actClose_ && Press(Gate::None)) Action{actClose_}(std::string(promotionId_));
}

void UIPromoGfx::SetBuyable(bool buyable) {
    std::vector<Ref<Button>> buttons = btGetNowIndexed;
    buttons.insert(buttons.end(), {btPromoArea, btGetNow});
    for (Button* button : buttons)
        if (button) button->interactable = buyable;
}
