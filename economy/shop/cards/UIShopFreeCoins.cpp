#include "economy/shop/cards/UIShopFreeCoins.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "economy/currency/UICoinsFeedback.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIShopFreeCoins, UIShopFreeItem) {
    FIELDS(coinsIcon);
    METHODS(Signal_OnGetRelease, OnFreeCoinsReceived, OnFreeCoinsClaimRejected, OnCollectFeedbackDisappear,
            UpdateInterface);
}

void UIShopFreeCoins::Setup(const Product& /*purchase*/) {
    Show(waitingGO, false);
    tfName->SetKey("menu_free_coins");
    tfBtLabel->SetKey("video_ads_progressive_btn_title");
    tfComebackIn->SetKey("freecash_collect_in");
    UpdateInterface();
    GameManager::Instance()->IsFreeCoinsBonusReady(true) ? ShowCollected(false) : ShowSoldOut();
}

// A new or better ball increases the amount.
void UIShopFreeCoins::UpdateInterface() {
    const GameManager& game = *GameManager::Instance();
    ShowNumber(tfValue, game.FreeCoinsBonusAmount());
    tfValue->SetColor(game.IsFreeCoinsBonusReady(true) ? enabledColor : disabledColor);
}

void UIShopFreeCoins::Signal_OnGetRelease() {
    if (waitingGO->IsActiveSelf() || !Press()) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIFreeCoinsButtonClick();
    AchievementsManager::Instance()->AchievementEvent("free_coins",
                                                      {{"amount", GameManager::Instance()->FreeCoinsBonusAmount()}});
    Show(waitingGO, true);
    StartRoutine(FadeWaiting(0, 1, 0.2f));
    ServerConnection::Instance()->SendFreeCoinsRequest(false);
}

void UIShopFreeCoins::OnFreeCoinsClaimRejected() {
    Show(waitingGO, false);
    // If the device's date was set back, the answer has brought the remaining time.
    GameManager::Instance()->IsFreeCoinsBonusReady(true) ? ShowCollected(false) : ShowSoldOut();
}

void UIShopFreeCoins::OnFreeCoinsReceived() {
    tfValue->SetColor(disabledColor);
    ShowSoldOut();
    soldOutPanelAnim->Play();
    Show(waitingGO, false);
    PlayCollectEffect();
    const auto words = Split(coinsIcon->GetSprite()->Name(), '_');
    if (int flyers = 0; words.size() > 2 && Parse(words[2], flyers))
        UICoinsFeedback::Instance()->SpawnCoins(flyers + 2, coinsIcon->Owner().Position(), 0.1f);
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
}

void UIShopFreeCoins::OnFrame() {
    if (!soldOutPanel->IsActiveSelf()) return;
    const GameManager& game = *GameManager::Instance();
    if (game.IsFreeCoinsBonusReady(true) && !uncovering_.IsRunning()) {
        UpdateInterface();
        uncovering_ = StartRoutine(Uncover());
    } else {
        const float left = game.TimeToNextFreeCoinsBonus();
        tfTimer->SetText(left < 0 ? "00" : UIRoot::SecondsToTimeString(left));
    }
}
