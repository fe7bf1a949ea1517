#include "screens/menu/more/UIMinigamesPanel.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/bags/BagData.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/rewards/UIFreeCashButton.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIMinigamesPanel, UIWindow) {
    FIELDS(tfSpinAndWinDescr, tfBagBadge, tfSpinBadge, currencyBarPlaceholder, bagBadgeGo, spinBadgeGo,
           btFreeCashButton, disactivablesElements);
    METHODS(Signal_OnBackRelease, Signal_OnSpinAndWinRelease, Signal_OnBagsRelease, Signal_OnFreeCoinsRelease,
            UpdateBagBadges, UpdateInterface, OnWheelPanelAppeared, OnShopPopupAppeared, OnStartRemoveWheelPanel,
            OnStartRemoveShopPopup, OnWheelPanelRemoved, OnShopPopupRemoved);
}

void UIMinigamesPanel::OnShow() {
    Owner().SetActive(true);
    initialized_ = true;
    ReEnableElementsForFPS(true);
    InitMinigamesTimer();
    btFreeCashButton->Setup(&Owner());
    btFreeCashButton->button->interactable = menus::IsOnline();
    UpdateBagBadge();
    UpdateSpinBadge();
    TellPage("OnMinigamesPanelAppearing");
    UpdateCurrencyBar();  // after the page has put it away
    startRemoveMsgSent_ = false;
    if (*NoEnterAnim) return EnterAtOnce();
    UISound::Panel();
    Enter();
}

void UIMinigamesPanel::OnEnable() {
    if (initialized_) UpdateBagBadge();
}

void UIMinigamesPanel::OnDisable() {
    if (!initialized_) return;
    TellOfLeaving();
    TellPage("OnMinigamesPanelRemoved");
}

void UIMinigamesPanel::ClosePopupInternal() {
    if (Close()) TellOfLeaving();
}

void UIMinigamesPanel::TellOfLeaving() {
    if (!std::exchange(startRemoveMsgSent_, true)) TellPage("OnStartRemoveMinigamesPanel");
}

void UIMinigamesPanel::OnLeft() {
    OnHide();
    Remove();
}

void UIMinigamesPanel::OnFrame() {
    if (ServerConnection::Instance()->state != ClientState::Connecting) UpdateMinigamesTimer();
}

// --- Contents

void UIMinigamesPanel::InitMinigamesTimer() {
    tfSpinAndWinDescr->SetText({});
    textTime_ = -1;
}

void UIMinigamesPanel::UpdateMinigamesTimer() {
    if (textTime_ >= 0 && TimeManager::time() - textTime_ <= 1) return;
    textTime_ = TimeManager::time();
    tfSpinAndWinDescr->SetText(Translate("minigames_spin_descr") + "\n" + SpinStatus());
}

std::string UIMinigamesPanel::SpinStatus() const {
    if (!menus::IsOnline()) return {};
    if (PlayerData::Instance()->dailySpinOwned > 0) return Translate("spin_minigames_gold_spin_available");
    if (*GameManager::FreeSpinAvailable) return Translate("spin_minigames_free_spin_available");
    const float left = GameManager::Instance()->TimeToNextFreeSpin();
    return Translate("spin_minigames_free_spin_not_available",
                     GameManager::GetTimeString(std::isinf(left) ? 0 : std::max(std::floor(left), 0.0f)));
}

void UIMinigamesPanel::UpdateBagBadge() {
    using enum BagCategory;
    int bags = 0;
    for (BagCategory category : {common, premium, vip, commonPromo, premiumPromo, vipPromo}) {
        const std::shared_ptr<BagData> bag = ConfigurationManager::Instance()->GetBagInfo(category);
        if (const auto* owned = bag ? PlayerData::Instance()->GetBagsInfo(bag->id) : nullptr) bags += owned->quantity;
    }
    Show(bagBadgeGo, bags > 0);
    ShowNumber(tfBagBadge, bags);
}

void UIMinigamesPanel::UpdateSpinBadge() {
    Show(spinBadgeGo, PlayerData::Instance()->dailySpinOwned > 0);
    ShowNumber(tfSpinBadge, PlayerData::Instance()->dailySpinOwned);
}

void UIMinigamesPanel::UpdateCurrencyBar() {
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true);
}

void UIMinigamesPanel::DisableElementsForFPS() {
    ++disableElementsCounter_;
    menus::ShowAll(disactivablesElements, false);
}

void UIMinigamesPanel::ReEnableElementsForFPS(bool forced) {
    if (!forced && --disableElementsCounter_ > 0) return;
    disableElementsCounter_ = 0;
    menus::ShowAll(disactivablesElements, true);
}

// --- Buttons

void UIMinigamesPanel::Signal_OnBackRelease() {
    if (Press(Gate::None)) ClosePopupInternal();
}

void UIMinigamesPanel::Signal_OnSpinAndWinRelease() {
    if (Press(Gate::Inputs)) UIRoot::Instance()->ShowWheelPanel();
}

void UIMinigamesPanel::Signal_OnBagsRelease() {
    if (!Press(Gate::Inputs)) return;
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_ENTER_MINIGAME);
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_ENTER_MINIGAME, "BAGS");
    *UIShopPopup::fromMinigamesMenu = true;
    *UIShopScrollerPage::areaToBeShownAtStartup = "Bags";
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

void UIMinigamesPanel::Signal_OnFreeCoinsRelease() {
    if (Press(Gate::Inputs)) UIRoot::Instance()->ShowFreeCashPopup(false);
}
