#include "promotions/game/packs/UIPromoPanel.h"

#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "economy/goods/RezideDoVeda.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "promotions/game/packs/PromoManager.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIPromoPanel, UIWindow) {
    FIELDS(tfBuyLabel, tfTimerLabel, tfTimer, prices);
    METHODS(OnCloseClick, OnBuyClick);
}

std::string UIPromoPanel::Configured(const std::string& key) const {
    return PromoManager::Instance()->GetConfigData(bundleId_, key);
}

void UIPromoPanel::Initialize() {
    const std::string language = LocalizationManager::Instance()->CurrentLangId();
    ShowText(tfBuyLabel, Configured("panel_buy_btn_label_" + language));
    ShowText(tfTimerLabel, Configured("timeleft_" + language));
    for (const PromoPriceRow& row : prices) row.Fill(Configured(Str("purchase_id_", row.actionIndex)));
    const float left = GameManager::Instance()->GetPromoElapseTime();
    countdown_.Start(Configured("panel_countdown_visible") == "true" && left >= 0, left);
    boughtItemIdx_ = -1;
}

void UIPromoPanel::OnShow() {
    Initialize();
    Owner().SetActive(true);
    UISound::Panel();
    Enter();
}

void UIPromoPanel::OnFrame() {
    countdown_.Refresh(tfTimer);
    Show(tfTimer, countdown_.IsVisible());
    Show(tfTimerLabel, countdown_.IsVisible());
}

void UIPromoPanel::OnBuyClick(int buttonIndex) {
    if (!Press(Gate::Inputs)) return;
    boughtItemIdx_ = buttonIndex;
    if (!RezideDoVeda::Instance()->Purchase(Configured(Str("purchase_id_", buttonIndex)))) Close();
}

bool UIPromoPanel::IsActive() const {
    return Owner().IsActive();
}

void UIPromoPanel::OnUnloadPromo() {
    Owner().DestroyNow();
}
