#include "events/entry/UISpecialEventEnterPopup.h"

#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/animation/Animator.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "events/ActiveEventState.h"
#include "events/entry/EventEntry.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "ui/Show.h"
#include "ui/text/CountdownShower.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UISpecialEventEnterPopup, UIWindow) {
    FIELDS(eventName, desc, endsInPanel, endLabel, endTimmer, requiresPanel, requiresLabel, requiresValue, logo,
           enterBtn, lockedButton, enterBtnCanvas, btEnterText, firstEntryPanel, firstEntry, enterCashGo,
           uiParticlePlaceHolder, eventImageCanvas, customLabel, freeEntryGO, costEntryGO);
    METHODS(Signal_OnEnterRelease, Signal_OnLockedRelease, ForceClosing);
}

void UISpecialEventEnterPopup::OnShow() {
    UIRoot::SetInputsEnabled(true);
    SpecialEventsManager& manager = *SpecialEventsManager::Get();
    const auto event = manager.ActiveDescription();
    if (!event || UIManager::Get()->ActivePageName() == "SpecialEventProgressPage") return ForceClosing();
    if (activeEvent_ != manager.GetActiveEvent()) setupedUi_ = false;
    activeEvent_ = manager.GetActiveEvent();
    so_ = manager.GetEventRamData(event->id);
    CreateEffect();

    events::ShowKey(eventName, event->nameId);
    events::ShowOptionalKey(customLabel, event->customEnterLabel);
    events::ShowKey(desc, event->enterPopupDescription);
    events::ShowKey(endLabel, "special_event_ends_in");
    endTimmer->SetRemainigTime(activeEvent_->secsToUIEnd);
    ShowTerms();
    if (!setupedUi_ && so_) SetupUi();

    Enter();
    isEffectDue_ = true;
    entryClicked_ = false;
    UISound::Panel();
    if (manager.GetEventSeen(event->id) <= 1) manager.SetEventSeen(event->id, 2);
}

void UISpecialEventEnterPopup::CreateEffect() {
    constexpr float kNarrowest = 2.16f;  // height by width
    engine::ParticleSystem* particles = uiParticleEffect_.Create(so_.get(), uiParticlePlaceHolder);
    if (!particles || ConfigurationManager::Instance()->GetGeneralParameter("ignoreAutoRadius", true)) return;
    const engine::Vector2 reference = engine::Canvas::Of(Owner())->Root()->reference, screen = engine::Screen::Size();
    const float designed = reference.y / reference.x, actual = screen.y / screen.x;
    if (designed < actual)
        particles->radius = engine::Lerp(MIN_RADIUS, MAX_RADIUS, (kNarrowest - actual) / (kNarrowest - designed));
}

void UISpecialEventEnterPopup::ShowTerms() const {
    const bool isLocked = EventEntry::IsLevelTooLow(*activeEvent_), isFree = activeEvent_->freeTicketAvalable;
    AppStateManager::Report(StateManagement::State::SpecialEventEnterPopup, isLocked ? "LevelTooLow"
                                                                            : isFree ? "FreeEntry"
                                                                                     : "PayToEnter");
    EventEntry::ShowLock(isLocked, *enterBtn, *enterBtnCanvas, *lockedButton);
    events::ShowRequiredLevel(activeEvent_->thisEvent->minEntryLevel, requiresLabel, requiresValue);
    Show(requiresPanel, isLocked);
    Show(firstEntryPanel, !isLocked && isFree);
    Show(endsInPanel, !isLocked && !isFree);

    Show(freeEntryGO, isFree);
    Show(costEntryGO, !isFree);
    if (isFree) return;
    btEnterText->SetText(engine::Str(Translate("special_event_join_pay"), " ", EventEntry::TicketPrice(*activeEvent_)));
    Show(enterCashGo, true);
}

void UISpecialEventEnterPopup::SetupUi() {
    logo->SetSprite(so_->Logo);
    events::ColorTitles(*so_, {eventName});
    events::ColorTexts(*so_, {desc, endLabel});
    events::ColorValues(*so_, endTimmer);
    setupedUi_ = true;
}

void UISpecialEventEnterPopup::OnFrame() {
    constexpr float kEffectAt = 0.9f;  // of the entrance
    if (!activeEvent_ || !activeEvent_->IsInOngoingState(false)) ClosePopupInternal();
    if (exiting || !isEffectDue_ || !Anim()->Current().Is("PopupEnter") || Anim()->Current().time < kEffectAt) return;
    isEffectDue_ = false;
    uiParticleEffect_.Play();
}

// --- Leaving

void UISpecialEventEnterPopup::Signal_OnCloseRelease() {
    UISound::Click();
    ClosePopupInternal();
}

void UISpecialEventEnterPopup::Signal_OnEnterRelease() {
    if (!Press(Gate::None)) return;
    entryClicked_ = true;
    ClosePopupInternal();
}

void UISpecialEventEnterPopup::Signal_OnLockedRelease() {
    EventEntry::ShakeLock(*lockedButton);
}

void UISpecialEventEnterPopup::ClosePopupInternal() {
    if (!Close()) return;
    uiParticleEffect_.Stop();
    UIRoot::SetInputsEnabled(false);
}

void UISpecialEventEnterPopup::OnHide() {
    EventEntry::RestLock(*lockedButton);
    if (std::exchange(exiting, false)) UIRoot::SetInputsEnabled(true);  // it was removed during its exit animation
}

void UISpecialEventEnterPopup::OnLeft() {
    EventEntry::RestLock(*lockedButton);
    uiParticleEffect_.Destroy();
    Remove();
    UIRoot::SetInputsEnabled(true);
    if (entryClicked_)
        *ShouldShowProgressPage = EventEntry::Enter(*activeEvent_);
    else if (AppStateManager* states = AppStateManager::Get())
        states->Back();
}

void UISpecialEventEnterPopup::ForceClosing() {
    uiParticleEffect_.Destroy();
    OnHide();
    Remove();
}
