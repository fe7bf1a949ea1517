#include "events/progress/UISpecialEventProgressPage.h"

#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "app/UserPlayerPrefsHandler.h"
#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/UISpecialEventProgressPanelVip.h"
#include "ui/Press.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

DESCRIBE(UISpecialEventProgressPage) {
    FIELDS(anim, eventName, desc, endLabel, chooseLabel, endIfNLosses, endTimer, currencyBarPlaceholder,
           progressPanelContainer, logoBgs, logo, uiParticlePlaceHolder);
    METHODS(Signal_OnShow, Signal_OnHide, Signal_OnInfoRelease, Signal_OnPlayRelease, Signal_OnBackRelease,
            OnPopupClosed);
}

static constexpr const char* kCupInfoPopup = "SpecialEventCupInfoPopup";

// --- Showing

void UISpecialEventProgressPage::Signal_OnShow() {
    UIRoot::SetInputsEnabled(true);  // first: OpenInfoAtFirstVisit needs it
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (front && front->Owner().Name() == "SpecialEventEnterPopup") UIManager::Get()->PopPopup();
    AppStateManager::Report(StateManagement::State::SpecialEventProgressPage);
    if (!SpecialEventsManager::Get()->ActiveDescription()) return;
    FollowActiveEvent();

    const bool animate = std::exchange(*AnimateEntrance, true);
    anim->Play(animate ? "Starting" : "Idle");
    if (animate) GameAudioManager::Instance()->PlaySoundDelayed("menu_big_panel_close", 0.2f);
    UIBackgroundController& background = *UIBackgroundController::Instance();
    Show(background.logoCanvasGroup, false);
    uiParticleEffect.Create(so.get(), uiParticlePlaceHolder);
    uiParticleEffect.Play(true);
    ShowTexts();
    ShowPanel();
    if (!setupedUi) SetupUi();
    OpenInfoAtFirstVisit();
    events::ShowPurse(currencyBarPlaceholder);
    if (!events::HoldsVipPass(*activeEvent)) return;
    background.SetVipTournamentMaterial();
    events::ShowKey(endIfNLosses, "");
}

void UISpecialEventProgressPage::FollowActiveEvent() {
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    if (activeEvent != manager.GetActiveEvent()) {
        if (activeEvent) activeEvent->OnEventStateUpdated.Remove(this);
        activeEvent = manager.GetActiveEvent();
        activeEvent->OnEventStateUpdated.Add(this, &UISpecialEventProgressPage::OnEventUpdate);
        setupedUi = false;
    }
    so = manager.GetEventRamData(activeEvent->thisEventId);
    manager.OnVipPassBought.Remove(this);
    manager.OnVipPassBought.Add(this, &UISpecialEventProgressPage::OnVipPassBought);
}

void UISpecialEventProgressPage::ShowTexts() {
    const SpecialEventDescription& event = *activeEvent->thisEvent;
    events::ShowKey(eventName, event.nameId);
    events::ShowKey(desc, "special_event_defeat_opponents");
    events::ShowKey(chooseLabel, "special_event_choose_next_match");
    if (endIfNLosses)
        endIfNLosses->SetLocalizationId("special_event_end_losses", "$", engine::ToText(event.numberOfLifes), false);
    OnEventUpdate();
}

void UISpecialEventProgressPage::ShowPanel() {
    DestroyPanel();
    specialEventProgressPanel = UISpecialEventProgressPanel::CreateIn(*progressPanelContainer);
    if (specialEventProgressPanel) specialEventProgressPanel->Setup(false, true);
}

void UISpecialEventProgressPage::DestroyPanel() {
    if (specialEventProgressPanel) specialEventProgressPanel->Owner().Destroy();
    specialEventProgressPanel = nullptr;
}

void UISpecialEventProgressPage::SetupUi() {
    if (logo) logo->SetEnabled(so != nullptr);
    if (!so) return;
    if (logo) logo->SetSprite(so->Logo);
    for (engine::UIImage* image : logoBgs) image->SetColor(so->LogoBgColor);
    events::ColorTitles(*so, {eventName, chooseLabel});
    events::ColorTexts(*so, {desc, endLabel});
    events::ColorValues(*so, endTimer);
    setupedUi = true;
}

void UISpecialEventProgressPage::OpenInfoAtFirstVisit() {
    UserPlayerPrefsHandler& prefs = *UserPlayerPrefsHandler::Get();
    if (!prefs.GetSpecialEventAutoOpenPopup()) return;
    Signal_OnInfoRelease();
    prefs.SetSpecialEventAutoOpenPopup();
}

void UISpecialEventProgressPage::OnEventUpdate() {
    events::ShowTimeLeft(*activeEvent, endLabel, endTimer);
}

void UISpecialEventProgressPage::OnVipPassBought() {
    UIManager::Get()->RemovePopupFromStack(kCupInfoPopup);
    UIBackgroundController::Instance()->TriggerVipTournamentAnimation();
    events::ShowKey(endIfNLosses, "");
    if (auto* vip = dynamic_cast<UISpecialEventProgressPanelVip*>(specialEventProgressPanel.Get()))
        vip->TriggerVipAnimation();
}

// --- Buttons

void UISpecialEventProgressPage::Signal_OnInfoRelease() {
    if (!Press(Gate::Inputs)) return;
    UIManager::Get()->PushPopup(kCupInfoPopup);
    uiParticleEffect.Stop();
}

void UISpecialEventProgressPage::OnPopupClosed() {
    uiParticleEffect.Play(false);
}

void UISpecialEventProgressPage::Signal_OnPlayRelease(bool shootingRace) {
    if (!Press(Gate::Inputs)) return;
    GameManager::Instance()->StartSpecialEventGame(shootingRace);
    uiParticleEffect.Destroy();
}

void UISpecialEventProgressPage::Signal_OnBackRelease() {
    if (!Press(Gate::Inputs)) return;
    uiParticleEffect.Destroy();
    UIManager::Get()->GoToPage("MainPage");
    GameManager::Instance()->OnChangingToPage("MainPage", false);
    UIBackgroundController::Instance()->SetStandardMaterial();
}

void UISpecialEventProgressPage::OnFrame() {
    if (!SpecialEventsManager::Get()->HasActiveEvent()) Signal_OnBackRelease();
}

void UISpecialEventProgressPage::Signal_OnHide() {
    SpecialEventsManager::Get()->OnVipPassBought.Remove(this);
    uiParticleEffect.Destroy();
    DestroyPanel();
    UIBackgroundController::Instance()->SetStandardMaterial();
}
