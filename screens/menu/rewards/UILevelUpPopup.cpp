#include "screens/menu/rewards/UILevelUpPopup.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "economy/currency/UICoinsFeedback.h"
#include "engine/animation/Animator.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "localbackend/OfflineBackendService.h"
#include "match/GameplayManager.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/main/UIMainPage.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UILevelUpPopup, UIWindow) {
    FIELDS(tfLevel, tfRewardAmount, tfCollect, reward, iconSoftCurrency, iconHardCurrency, collectBtn,
           shareOnTwitterBtn, collectFx, state2);
    METHODS(Setup, OnEnter, Signal_OnCollectRelease, Signal_ShareOnFacebookRelease, Signal_ShareOnTweetRelease,
            OnForcedRemove);
}

template <class Page>
static Page* PageBelowLevelUp() {
    const UIPage* page = UIManager::Get()->ActivePage();
    return page ? page->Get<Page>() : nullptr;
}

void UILevelUpPopup::Setup(int levelUpValue, int levelUpRewardAmount, bool isCoins) {
    levelUpValue_ = levelUpValue;
    levelUpRewardAmount_ = levelUpRewardAmount;
    isHardCurrency_ = !isCoins;
}

void UILevelUpPopup::OnEnter() {
    UISound::Panel();
    UISound::Play("menu_congratulation_panel");
    GameplayManager::Get()->OnLevelUpNotified(levelUpValue_);
    collected_ = notifiedReward_ = false;

    ShowNumber(tfLevel, levelUpValue_);
    ShowNumber(tfRewardAmount, levelUpRewardAmount_);
    Show(reward, levelUpRewardAmount_ > 0);
    for (engine::UIImage* icon : {iconSoftCurrency, iconHardCurrency}) icon->SetColor(engine::Color::White());
    Show(iconSoftCurrency, !isHardCurrency_);
    Show(iconHardCurrency, isHardCurrency_);
    Show(state2, false);
    Show(collectBtn, true);
    tfCollect->SetKey(levelUpRewardAmount_ > 0 ? "menu_collect" : "menu_continue");
    shareOnTwitterBtn->interactable = true;
    Enter();
    ServerConnection::Instance()->GetUserInfo();
}

// --- Collecting

void UILevelUpPopup::SynchronizeOfflineReward() {
    if (*ServerConnection::UseOfflineBackend && OfflineBackendService::Instance())
        OfflineBackendService::SynchronizeCurrencyBalances();
}

void UILevelUpPopup::Collect() {
    Show(collectBtn, false);
    collectFx->Play();
    if (std::exchange(collected_, true)) return;
    CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true).SetLerpingActiveForBoth(true);
    SynchronizeOfflineReward();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
}

void UILevelUpPopup::Signal_OnCollectRelease() {
    if (!Press(Gate::None, "menu_button_collect")) return;
    Collect();
    UICoinsFeedback* flyers = UICoinsFeedback::Instance();
    if (flyers && levelUpRewardAmount_ > 0) {
        engine::UIImage* icon = isHardCurrency_ ? iconHardCurrency : iconSoftCurrency;
        if (isHardCurrency_)
            flyers->SpawnCash(3, icon->Owner().Position(), 0.1f);
        else
            flyers->SpawnCoins(5, icon->Owner().Position(), 0.1f);
        flyers->CollectedColor(icon);
    }
    CloseAfter(0.6f);
}

void UILevelUpPopup::OnForcedRemove() {
    SynchronizeOfflineReward();
    collected_ = true;
}

// --- Sharing

void UILevelUpPopup::Signal_ShareOnFacebookRelease() {
    if (Press(Gate::None)) StartRoutine(CollectAndShare());
}

engine::Routine UILevelUpPopup::CollectAndShare() {
    UISound::Play("menu_button_collect");
    Collect();
    co_await engine::RealSeconds(0.65);

    const engine::Ref<UILevelUpPopup> popup = this;
    const std::string message =
        engine::Replace(Translate("fb_share_level_up"), "$n", std::to_string(PlayerData::Instance()->userData.Level()));
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance(); network && network->IsLoggedIn()) {
        network->SafeFeed(message, [popup](bool) {
            if (popup) popup->Close();
        });
        co_return;
    }
    UIRoot::Instance()->PrepareShareForFacebookAcquisition(true, message, "level_up");
    LoginManager::Instance()->LoginWithFacebook(ConnectionSituation::FacebookFromShare, [popup](bool success) {
        if (popup && !success) popup->OnShareLoginFailed();
    });
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}

// The login may have cleared the popups; the page below still waits for this one's end.
void UILevelUpPopup::OnShareLoginFailed() {
    if (!UIManager::Get()->IsPopupInStack(Owner().Name())) UIManager::Get()->PushPopup(Owner().Name());
    Close();
    UIRoot::Instance()->PrepareShareForFacebookAcquisition(false, "", "level_up");
}

void UILevelUpPopup::Signal_ShareOnTweetRelease() {
    if (Press(Gate::None)) shareOnTwitterBtn->interactable = false;
}

// --- Leaving

void UILevelUpPopup::OnFrame() {
    if (exiting && Anim()->Current().Is("PopupExit") && Anim()->Current().time > 0.5f) NotifyResults();
}

void UILevelUpPopup::NotifyResults() {
    auto* results = PageBelowLevelUp<UIRewardPage>();
    if (results && !std::exchange(notifiedReward_, true)) results->OnLevelUpCompleted();
}

void UILevelUpPopup::OnLeft() {
    NotifyResults();  // a slow frame may have skipped the middle of the exit
    if (auto* main = PageBelowLevelUp<UIMainPage>())
        main->CheckPlayerLevelChanges(PlayerData::Instance()->userData.Level());
    Remove();
}
