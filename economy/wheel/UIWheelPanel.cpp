#include "economy/wheel/UIWheelPanel.h"

#include <algorithm>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "career/modes/UIStartPageMenu.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/wheel/SpinWheelGlowController.h"
#include "economy/wheel/UISpinAndWinWheel.h"
#include "economy/wheel/UIWheelItem.h"
#include "economy/wheel/UIWheelLights.h"
#include "economy/wheel/WheelLayout.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/ZidezoVuziDidezu.h"

using StateManagement::AppStateManager;

DESCRIBE(UIWheelPanel, UIWindow) {
    FIELDS(wheel, freeLook, goldLook, lightsFree, lightsGold, glowFree, glowGold, pointer, pointerFree, pointerGold,
           pointerAnim, panelAnim, prizeAnim, wheelAudio, prizeIcon, tfSpins, tfPrizeValue);
    FIELDS(btSpin, btSpinFree, btBack, btCollect, btOpen, btInfo, footer, nextFreeSpin, currencyBarPlaceholder,
           spinsBadge, spinGlow, arcGlow, starFx, coinsFx, cashFx, bagFx, collectFx);
    METHODS(OnForcedRemove, UpdateInterface, OnActualItemChanged, IsFreeFace, Signal_OnSpinRelease,
            Signal_OnBackRelease, Signal_OnInfoRelease, Signal_OnCollectPrizeRelease, Signal_OnOpenBagReleaseRelease,
            Signal_OnFacebookShareRelease);
}

static constexpr int kWheelSlots = WheelLayout::kSlots;
static constexpr int kFirstHiddenSlot = 4;  // counted from the pointer; it and the next three lie behind the counter
static constexpr const char* kWheelMusic = "menu_roulette_wheel_music";

static int OwnedSpins() {
    return PlayerData::Instance()->dailySpinOwned;
}

static void TellPromotionsOfWheel(const std::string& event) {
    RaisePromotionEvent(event);
    RaisePromotionEvent(event + "_$", "SPIN");
}

// --- Showing and hiding

void UIWheelPanel::OnShow() {
    VazizoAnalyticsEvents::Instance()->OnSpinWheelOpened();
    if (!previousAppState_ && AppStateManager::Get()) previousAppState_ = AppStateManager::Get()->CurrentMajor();
    AppStateManager::Report(StateManagement::State::SpinAndWin);
    ServerConnection::Instance()->keepReconnectionOnSpinAndWin = true;
    startRemoveMsgSent_ = false;
    if (*NoEnterAnim) {
        EnterAtOnce();
    } else {
        Enter();
        UISound::Play("menu_big_panel_open");
        TellPromotionsOfWheel(VazizoPromoEventIds::EVENT_GENERIC_ENTER_MINIGAME);
    }
    btBack->interactable = true;
    CurrencyBarManager::Get()
        ->SetUpdateInterfaceEnabled(true)
        .ShowCurrencyBar(currencyBarPlaceholder, true)
        .SetButtonActiveForBoth(false);

    if (wheel->GetWheelItems().empty()) wheel->Initialize(kWheelSlots);
    haveToOverrideWheelItemResult_ = spinRequested_ = false;
    prizeCollected_ = true;
    sequence_.Stop();
    panelTurn_.Stop();
    panelAnim->Stop();
    panelAnim->Sample("tier_rot_to_infoes", 0);
    for (engine::SceneObject* part : {&prizeAnim->Owner(), spinGlow.Get(), arcGlow.Get()}) Show(part, false);
    ShowFace(*GameManager::FreeSpinAvailable && OwnedSpins() < 1);
    ReportStep(freeSpin_ ? "FreeSpinWaiting" : "GoldSpinWaiting");
}

void UIWheelPanel::ReportStep(const char* minorState) {
    if (AppStateManager* states = AppStateManager::Get()) states->ChangeMinorState(minorState);
}

void UIWheelPanel::Signal_OnBackRelease() {
    if (!Press()) return;
    if (freeSpin_) VazizoAnalyticsEvents::Instance()->OnSpinAndWinDismissed();
    CurrencyBarManager::Get()->SetButtonActiveForBoth(true);
    btBack->interactable = false;
    if (const auto state = std::exchange(previousAppState_, {})) AppStateManager::Report(*state);
    ClosePopupInternal();
    if (freeSpin_ && *UIStartPageMenu::canBeSetAsDeclined) *UIStartPageMenu::spinDeclined = true;
}

void UIWheelPanel::OnBackButtonAction() {
    const bool canLeave = btBack->Owner().IsActive(), showsPrize = prizeAnim->Owner().IsActive();
    if (wheel->IsRotating() || (!canLeave && !showsPrize))
        engine::World::FindFirst<ZidezoVuziDidezu>()->QuitGame();
    else if (canLeave)
        Signal_OnBackRelease();
    else if (wantedSpinPrize_.IsMoney())
        Signal_OnCollectPrizeRelease();
    else
        Signal_OnOpenBagReleaseRelease();
}

void UIWheelPanel::Signal_OnInfoRelease() {
    if (Press()) UIRoot::Instance()->ShowInfoWheelPanel(freeSpin_);
}

void UIWheelPanel::ClosePopupInternal() {
    if (!Close()) return;
    UISound::Play("menu_big_panel_close");
    TellOfLeaving();
}

void UIWheelPanel::TellOfLeaving() {
    if (!std::exchange(startRemoveMsgSent_, true)) TellPage("OnStartRemoveWheelPanel");
}

void UIWheelPanel::OnLeft() {
    TellPromotionsOfWheel(VazizoPromoEventIds::EVENT_GENERIC_LEAVE_MINIGAME);
    UIRoot::Instance()->RemoveWheelPanel();
}

void UIWheelPanel::OnForcedRemove() {
    TellPromotionsOfWheel(VazizoPromoEventIds::EVENT_GENERIC_LEAVE_MINIGAME);
    OnHide();
}

void UIWheelPanel::OnHide() {
    *NoEnterAnim = false;
    ServerConnection::Instance()->keepReconnectionOnSpinAndWin = false;
    StopSounds();
    CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true);  // the panel may be removed during a spin
    UIManager::Get()->Owner().Broadcast("UpdateBagBadges");
    UIRoot::Instance()->RemoveInfoWheelPanel();
}

void UIWheelPanel::OnDisable() {
    if (wheel->GetWheelItems().empty()) return;  // it was never shown
    TellOfLeaving();
    TellPage("OnWheelPanelRemoved");
    if (const auto& unopened = wantedSpinPrize_.spinAndWinBagReward) unopened->products.clear();
}

void UIWheelPanel::StopSounds() {
    wheelAudio->Stop();
    StopWheelMusic();
}

void UIWheelPanel::StopWheelMusic() {
    GameAudioManager& audio = *GameAudioManager::Instance();
    audio.StopSound(kWheelMusic);
    if (std::exchange(musicLowered_, false)) audio.RestoreMusicVolumeFade(GameAudioManager::STANDARD_MUSIC_VOLUME);
}

// --- The free and the golden face

void UIWheelPanel::ShowFace(bool free) {
    freeSpin_ = free;
    wheel->Reset();
    SetupWheelItemsConfiguration(free);
    SetupWheelGfx(free);
    UnfreezeButtons();
}

void UIWheelPanel::SetupWheelItemsConfiguration(bool free) {
    auto rgba = [](float r, float g, float b, float a) { return engine::Color{r / 255, g / 255, b / 255, a / 255}; };
    const engine::Color colors[] = {free ? rgba(17, 23, 18, 178) : rgba(182, 0, 0, 178),
                                    free ? rgba(40, 124, 74, 178) : rgba(105, 0, 0, 178)};
    spinPrizesOnWheel_ = WheelLayout::OfFace(free);
    const int offset = engine::Random::Shared().Range(0, 5);
    for (int i = 0; i < kWheelSlots; ++i) {
        wheel->SetupWheelItemBgColor(i, colors[(offset + i) % 2]);
        wheel->SetupWheelItemGlowColor(i, free ? rgba(6, 212, 58, 255) : rgba(255, 0, 0, 255));
        wheel->SetupWheelItem(i, spinPrizesOnWheel_[i]);
    }
}

void UIWheelPanel::SetupWheelGfx(bool free) {
    menus::ShowAll(freeLook, free);
    menus::ShowAll(goldLook, !free);
    pointer->SetSprite(free ? pointerFree : pointerGold);
    pointerAnim->Play();
    Lights().StartCircularEffect(0.08f);
    ShowOwnedSpins(OwnedSpins());
    spinBtnScale_ = 1;
}

void UIWheelPanel::ShowOwnedSpins(int count) {
    Show(spinsBadge, count > 0);
    ShowNumber(tfSpins, count);
}

void UIWheelPanel::UpdateInterface() {
    if (spinRequested_) return;
    ShowOwnedSpins(OwnedSpins());
    btSpin->interactable = footer->IsActiveSelf() && OwnedSpins() > 0;
}

void UIWheelPanel::OnFreeSpinAvailable() {
    const bool isBusy =
        sequence_.IsRunning() || panelTurn_.IsRunning() || wheel->IsRotating() || spinRequested_ || exiting;
    if (!isBusy && !freeSpin_ && OwnedSpins() < 1) StartPanelRot(true);
}

void UIWheelPanel::StartPanelRot(bool toFree) {
    panelTurn_.Stop();
    panelTurn_ = StartRoutine(TurnPanel(toFree));
}

engine::Routine UIWheelPanel::TurnPanel(bool toFree) {
    UISound::Play("menu_big_panel_close");
    panelAnim->Play("tier_rot_to_infoes");
    while (panelAnim->IsPlaying()) co_await engine::NextFrame();
    if (exiting) co_return;
    panelAnim->Play("tier_rot_to_infoes2");
    ShowFace(toFree);
    while (panelAnim->IsPlaying()) co_await engine::NextFrame();
}

void UIWheelPanel::FreezeButtons() {
    btSpin->interactable = btSpinFree->interactable = false;
    CurrencyBarManager::Get()->SetButtonActiveForBoth(false);
    menus::ShowAll({&btBack->Owner(), btInfo, footer}, false);
}

void UIWheelPanel::UnfreezeButtons() {
    btSpinFree->interactable = true;
    btSpin->interactable = OwnedSpins() > 0;
    menus::ShowAll({&btBack->Owner(), btInfo, footer}, true);
    if (!freeSpin_) nextFreeSpin->SetRemainigTime(GameManager::Instance()->TimeToNextFreeSpin());
}

// --- Spinning

void UIWheelPanel::Signal_OnSpinRelease() {
    const int owned = OwnedSpins();
    if (spinRequested_ || panelTurn_.IsRunning() || (owned < 1 && !freeSpin_)) return;
    if (!Press(Gate::Valid, "menu_roulette_click")) return;
    ServerConnection& connection = *ServerConnection::Instance();
    if (!menus::HasInternet() || !connection.CanSendRequest()) return GameManager::Instance()->OnNetworkNotReachable();
    spinRequested_ = true;
    freeSpinAvailableAfterGoldSpinCredit_ = owned == 1 && *GameManager::FreeSpinAvailable;
    if (owned > 0)
        ShowOwnedSpins(owned - 1);
    else
        *UIStartPageMenu::spinDeclined = false;
    connection.SpinRequest();
    StartWheel();
    VazizoAnalyticsEvents::Instance()->OnSpinAndWinSpin();
}

void UIWheelPanel::StartWheel() {
    ReportStep("Spinning");
    GameAudioManager& audio = *GameAudioManager::Instance();
    if (audio.PlaySound(kWheelMusic, 1.0f, true)) {
        audio.FadeMusicVolume(0.03f);  // so that two tunes don't play at once
        musicLowered_ = true;
    }
    audio.Play3DSound(*wheelAudio);
    Show(spinGlow, true);
    Lights().StartBlinkAllEffect(0.15f);
    CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(false);  // a new balance would reveal the prize
    FreezeButtons();
    spinBtnScale_ = 0.96f;
    wheelRotOnStartSpin_ = wheel->WheelRotation();
    wheel->StartWheel();
    wheelStartTimer_ = PluginsUtils::GetNativeRealtimeSinceStartup();
    spinResponceReceived_ = haveToOverrideWheelItemResult_ = false;
    (freeSpin_ ? glowFree : glowGold)
        ->PerformPatternForSeconds(SpinWheelGlowController::ActivateTypes::AllToghether, 7, 0.065f);
}

void UIWheelPanel::OnSpinResult(const std::string& type, int amount, bool freeSpin, bool,
                                const SpinAndWinBagReward& bagReward) {
    if (!wheel->IsRotating()) return;  // too late: the wheel has stopped waiting; the prize is paid anyway
    wantedSpinPrize_ = {};
    wantedSpinPrize_.type = type;
    wantedSpinPrize_.amount = amount;
    wantedSpinPrize_.isBag = wantedSpinPrize_.Bag().has_value();
    wantedSpinPrize_.spinAndWinBagReward = std::make_shared<SpinAndWinBagReward>(bagReward);
    spinResponceReceived_ = true;

    auto isWanted = [&](const SpinPrize& prize) { return prize.type == type && prize.amount == amount; };
    const auto slot = std::ranges::find_if(spinPrizesOnWheel_, isWanted);
    haveToOverrideWheelItemResult_ = slot == spinPrizesOnWheel_.end();
    if (!haveToOverrideWheelItemResult_) return StopWheel(static_cast<int>(slot - spinPrizesOnWheel_.begin()));

    const ConfigurationManager& table = *ConfigurationManager::Instance();
    const std::vector<SpinPrize>& prizes = freeSpin ? table.GetSpinPrizesFree() : table.GetSpinPrizes();
    const auto listed = std::ranges::find_if(prizes, isWanted);
    wantedSpinPrize_.importantPrize =
        listed != prizes.end() && listed->cat == (freeSpin ? table.SpinPrizeFreeMaxCat() : table.SpinPrizeMaxCat());
}

void UIWheelPanel::StopWheel(int index) {
    wheel->StopOnItemType(index);
}

// Puts the prize on a slot about half a turn after the start: on a hidden slot, if the neighbours there allow it.
void UIWheelPanel::WriteMissingPrize() {
    const float turned = UISpinAndWinWheel::GetTargetDistance(wheelRotOnStartSpin_, wheel->WheelRotation());
    if (turned <= 126 || turned >= 234) return;
    const int first = wheel->CurrentIdx() + kFirstHiddenSlot;
    int step = 0;
    while (step < kWheelSlots &&
           WheelLayout::Conflicts(wantedSpinPrize_, spinPrizesOnWheel_, (first + step) % kWheelSlots))
        ++step;
    const int slot = (first + step) % kWheelSlots;
    spinPrizesOnWheel_[slot] = wantedSpinPrize_;
    wheel->SetupWheelItem(slot, wantedSpinPrize_);
    StopWheel(slot);
    haveToOverrideWheelItemResult_ = false;
}

void UIWheelPanel::OnSpinResultFail() {
    if (!Owner().IsActive()) return;
    *NoEnterAnim = true;
    TellOfLeaving();
    TellPage("OnWheelPanelRemoved");
    OnShow();
    StopSounds();
}

void UIWheelPanel::OnActualItemChanged(int index) {
    CullWheelItems(index);
}

void UIWheelPanel::CullWheelItems(int index) {
    for (int step = 0; step < kWheelSlots; ++step)
        Show(wheel->GetWheelItems()[(index + step) % kWheelSlots],
             step < kFirstHiddenSlot || step >= kFirstHiddenSlot + 4);
}

void UIWheelPanel::OnWheelLerpToResultStarted() {
    StopWheelMusic();
}

void UIWheelPanel::OnFrame() {
    AnimateSpinButtons();
    FlickAtPegs();
    if (!wheel->IsRotating()) return;
    wheelAudio->SetPitch(wheel->RotVel() / wheel->RotMaxVel());
    if (haveToOverrideWheelItemResult_) WriteMissingPrize();
    if (spinResponceReceived_ || PluginsUtils::GetNativeRealtimeSinceStartup() - wheelStartTimer_ <= 10) return;
    OnSpinResultFail();
    GameManager::Instance()->OnNetworkNotReachable();
}

// The pegs stand between the slots.
void UIWheelPanel::FlickAtPegs() {
    const int peg = engine::ToInt(wheel->WheelRotation() * kWheelSlots / 360 + 0.5f) % kWheelSlots;
    if (std::exchange(lastPeg_, peg) == peg || !wheel->IsRotating()) return;
    pointerAnim->Stop();
    pointerAnim->Play("Flick");
}

void UIWheelPanel::AnimateSpinButtons() {
    const float scale =
        engine::Lerp(btSpin->Owner().LocalScale().x, spinBtnScale_, std::min(20 * engine::Time::Delta(), 1.0f));
    for (engine::Button* button : {btSpin, btSpinFree}) {
        button->Owner().SetLocalScale({scale, scale, 1});
        Show(button->Owner().FindChild("Light"), button->interactable);
    }
}
