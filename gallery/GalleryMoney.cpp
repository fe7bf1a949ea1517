#include "gallery/GalleryMoney.h"

#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/currency/UICurrencyItem.h"
#include "engine/scene/Type.h"

DESCRIBE(GalleryMoney) {
    FIELDS(bar, coins, cash);
    METHODS(PayCoins, PayCash);
}

static constexpr int kPrizeCoins = 1500, kPrizeCash = 12;

void GalleryMoney::OnStart() {
    coins->Setup({kPrizeCoins, false});
    cash->Setup({kPrizeCash, true});
    bar->UpdateCurrencyBar(false);
}

void GalleryMoney::PayCoins() {
    coins->TogglePrizeRecivingAnim(true);
    UICoinsFeedback::Instance()->SpawnCoins(kPrizeCoins, coins->Owner().Position(), 0.1f);
    PlayerData::Instance()->AddSoftCurrency(kPrizeCoins);
    bar->UpdateInterfaceCurrency(true);
}

void GalleryMoney::PayCash() {
    cash->TogglePrizeRecivingAnim(true);
    UICoinsFeedback::Instance()->SpawnCash(kPrizeCash, cash->Owner().Position(), 0.1f);
    PlayerData::Instance()->AddHardCurrency(kPrizeCash);
    bar->UpdateInterfaceCurrency(false);
}
