#include "economy/rewards/UIDailyBonusPanel.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UIDailyBonusPanel, UIRewardPanel) {
    FIELDS(tfTitle, tfDescr, tfRewardDescr, tfCollect, collectBtn);
    METHODS(Signal_OnCollectRelease, OnForcedRemove);
}

void UIDailyBonusPanel::Setup(const std::string& title, const std::string& descr, int amount, bool isGold,
                              int productIdx) {
    *gift_ = {title, descr, amount, isGold, productIdx};
}

void UIDailyBonusPanel::OnShow() {
    tfTitle->SetText(gift_->title);
    tfDescr->SetText(gift_->descr);
    tfRewardDescr->SetText(MoneyText(engine::ToText(gift_->amount), gift_->isHardCurrency));
    ShowMoney(gift_->isHardCurrency, gift_->productIdx);
    tfCollect->SetText(Translate("menu_collect"));
    Show(collectBtn, true);
    collected_ = false;
    Enter();
}

void UIDailyBonusPanel::Signal_OnCollectRelease() {
    if (!Press(Gate::None, "menu_button_collect")) return;
    PlayCollectFx();
    Show(collectBtn, false);
    CloseAfter(1);
    OnForcedRemove();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
}

void UIDailyBonusPanel::OnForcedRemove() {
    if (std::exchange(collected_, true)) return;
    ServerConnection::Instance()->CollectDailyBonus();
    GameManager::CheckUserInfoUpdateDataDelayed();
}

void UIDailyBonusPanel::OnLeft() {
    UIRoot::Instance()->RemoveDailyBonusPanel();
    UIRoot::Instance()->ShowFeedbackMessage(Translate("daily_comeback_title"), Translate("daily_comeback_descr"),
                                            0.58f);
}
