#include "events/vip/VipPassBoughtPopup.h"

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/currency/UICoinsFeedback.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "events/SpecialEventsManager.h"
#include "protocol/item_won.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(VipPassBoughtPopup, VipPassPrizesGenerator) {
    FIELDS(particlesSpawnPoint, fxCollect, panelTransform, ySizeForOnePrize, ySizeForMultiplePrizes);
    METHODS(Setup, Signal_OnShow, Signal_OnHide, Signal_OnCollectVipPassRelease);
}

void VipPassBoughtPopup::Setup(const std::vector<vazizo::item_won>& products) {
    bagsWonCategories_.clear();
    for (const vazizo::item_won& won : products) {
        if (PlayerData::ProductIsHardCurrency(won.items_id)) cashWonQuantity_ += won.quantity;
        if (PlayerData::ProductIsSoftCurrency(won.items_id)) coinsWonQuantity_ += won.quantity;
        if (!PlayerData::ProductIsBag(won.items_id)) continue;
        if (const auto bag = ConfigurationManager::Instance()->GetBagInfo(won.items_id))
            bagsWonCategories_.push_back(bag->category);
    }
    panelTransform->SetHeight(products.empty() ? ySizeForOnePrize : ySizeForMultiplePrizes);
}

void VipPassBoughtPopup::Signal_OnShow() {
    SetupPrizes(true);
    Show(particlesSpawnPoint, true);
    Show(fxCollect, false);
    UISound::Panel();
    Enter();
    UISound::Play("lucky_shot_center");
}

void VipPassBoughtPopup::Signal_OnCollectVipPassRelease() {
    if (!collecting_.IsRunning()) collecting_ = StartRoutine(Collect());
}

void VipPassBoughtPopup::Pay() {
    PlayerData* player = PlayerData::Instance();
    if (player && CoinsWon()) player->AddSoftCurrency(std::exchange(coinsWonQuantity_, 0));
    if (player && CashWon()) player->AddHardCurrency(std::exchange(cashWonQuantity_, 0));
}

Routine VipPassBoughtPopup::Collect() {
    UISound::Play("menu_button_collect");
    ShowAnew(fxCollect);
    const bool moneyFlies = CoinsWon() || CashWon();
    if (CoinsWon())
        UICoinsFeedback::Instance()->SpawnCoins(COINS_PARTICLES_QUANTITY, particlesSpawnPoint->Position(), 0.1f);
    if (CashWon())
        UICoinsFeedback::Instance()->SpawnCash(CASH_PARTICLES_QUANTITY, particlesSpawnPoint->Position(), 0.1f);
    Pay();
    Show(particlesSpawnPoint, false);
    if (moneyFlies) co_await Seconds(0.5);
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    co_await Seconds(moneyFlies ? 1 : 0.25);

    if (BagsWon()) {
        UIOpenBagPage::SetOpenMultipleBagMode(
            OpenBagSetupData(OpeningFlowCriteria::AllBags, false, bagsWonCategories_));
        UIManager::Get()->RemovePopupFromStack("wcInfoPopup");
        co_await Seconds(WAIT_SECONDS_AFTER_COLLECT_TAP);
        UIRoot::Instance()->RemoveBecomeVipPanel();
        GameManager::GoToPage("OpenBagPage");
    } else {
        co_await Seconds(WAIT_SECONDS_AFTER_COLLECT_TAP);
        Signal_OnHide();
        co_await Seconds(0.4);
        UIRoot::Instance()->RemoveBecomeVipPanel();
        co_await Seconds(0.5);
        SpecialEventsManager::Get()->TriggerVipAnimation();
    }
    Remove();
}

// The player gets the money even if the popup is removed before the player collects it. Under another popup it stays in
// the stack, and keeps its bags.
void VipPassBoughtPopup::OnDisable() {
    VipPassPrizesGenerator::OnDisable();
    Pay();
    const UIManager* ui = UIManager::Get();
    if (!ui || !ui->IsPopupInStack(Owner().Name())) bagsWonCategories_.clear();
}
