#include "career/lives/UICareerRefillPanel.h"

#include <utility>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "core/text/StringUtils.h"
#include "economy/goods/CostData.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICareerRefillPanel, UIWindow) {
    FIELDS(tfTitle, refillGo, refillSingleGo, btRefill, btRefillSingle, tfRefillTitle, tfRefillTitleSingle,
           tfRefillCost, tfRefillCostSingle, refillCostGoldIco, refillCostCashIco);
    METHODS(Signal_OnRefillRelease);
}

void UICareerRefillPanel::OnShow() {
    Show(refillGo, true);
    Show(refillSingleGo, false);
    ShowText(tfTitle, Translate("career_match_refill_popup_title"));
    for (engine::Text* title : {tfRefillTitle, tfRefillTitleSingle})
        ShowText(title, Translate("career_match_refill_popup_matchs_refill"));

    const CostData price = CareerManager::GetRefillCost();
    const bool isCash = price.currencyType() == CurrencyType::HardCurrency;
    Show(refillCostGoldIco, isCash);
    Show(refillCostCashIco, !isCash);
    for (engine::Text* cost : {tfRefillCost, tfRefillCostSingle})
        ShowText(cost, Vosk::Core::StringUtils::FormatGroupSeparator(price.cost));
    UISound::Panel();
    Enter();
}

void UICareerRefillPanel::OnFrame() {
    const CareerManager& career = *CareerManager::Instance();
    for (engine::Button* button : {btRefill, btRefillSingle})
        if (button) button->interactable = career.Health < career.MaxHealth && !career.IsInfiniteMatchesActive();
}

void UICareerRefillPanel::Signal_OnRefillRelease() {
    if (!Press(Gate::None)) return;
    const UIPopup* front = UIManager::Get()->FrontPopup();
    GameManager::Instance()->BuyProductByPurchaseId(CareerManager::RefillProductId, -1, 0);
    // Without enough money the shop has opened, and this panel would cover it. The map offers lives again afterwards.
    if (UIManager::Get()->FrontPopup() != front) UIRoot::Instance()->RemoveCareerRefillPanel();
}

void UICareerRefillPanel::OnRefillProductPurchased() {
    ServerConnection::Instance()->SendCareerRefillRequest();
    StartRoutine(AwaitStatus());
}

void UICareerRefillPanel::OnInfiniteMatchesProductPurchased() {
    StartRoutine(AwaitStatus());
}

engine::Routine UICareerRefillPanel::AwaitStatus() {
    constexpr float kPatience = 15;  // seconds
    isWaiting_ = true;
    for (float waited = 0; waited < kPatience; waited += engine::Time::UnscaledDelta()) {
        if (!CareerManager::Instance()->WaitingUpdateStatus || !ServerConnection::Instance()->IsConnected()) break;
        co_await engine::NextFrame();
    }
    isWaiting_ = false;
    UIRoot::Instance()->RemoveWaitingPanel();
    Close();
    if (!CareerManager::Instance()->WaitingUpdateStatus) UISound::Play("menu_button_collect");
}

void UICareerRefillPanel::OnDisable() {
    if (std::exchange(isWaiting_, false) && UIRoot::Instance()) UIRoot::Instance()->RemoveWaitingPanel();
}

void UICareerRefillPanel::OnLeft() {
    UIRoot::Instance()->RemoveCareerRefillPanel();
}
