#include "events/cups/UISpecialEventCupPresentationPanel.h"

#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/SpecialEventCupSO.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "stage/lighting/LightingManager.h"
#include "ui/shell/UI3DOverlayManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UISpecialEventCupPresentationPanel, UIWindow) {
    FIELDS(eventName, eventOtherName, cupContainer, clip, loading, topBar, presentationDefaultEffects);
    type.Method("OnShow",
                static_cast<void (Self::*)(SpecialEventCup, int, std::shared_ptr<SpecialEventDataSO>)>(&Self::OnShow));
    type.Method("OnHide", static_cast<void (Self::*)(bool)>(&Self::OnHide));
}

void UISpecialEventCupPresentationPanel::OnShow(SpecialEventCup cupType, int eventID,
                                                std::shared_ptr<SpecialEventDataSO> specialEventDataSO) {
    LetGoOfCup();
    SpecialEventsManager& events = *SpecialEventsManager::Get();
    eventData_ = events.GetEvent(eventID);
    cupType_ = cupType;
    soEvent_ = std::move(specialEventDataSO);
    if (!soEvent_ || !eventData_) return Remove();

    if (!soEvent_->badgeBgs.empty() && cupType != SpecialEventCup::None)
        topBar->SetColor(soEvent_->BadgeColorOf(cupType));
    if (auto cups = events.GetCupRamData(eventID, this).data) OnCupRamDataLoaded(std::move(cups));
    showing_ = StartRoutine(ShowCupWhenLoaded());
    LightingManager::Instance()->SetState(LightStates::CupPresentation);
    ShowNames();
    Enter();
    time_ = 0;
    UISound::Panel();
}

void UISpecialEventCupPresentationPanel::ShowNames() const {
    const SpecialEventDescription& event = *eventData_;
    eventName->SetText(Translate(event.customEventTitle.empty() ? event.nameId : event.customEventTitle));
    Show(eventOtherName, !event.otherNameId.empty());
    if (!event.otherNameId.empty()) eventOtherName->SetText(Translate(event.otherNameId));
}

void UISpecialEventCupPresentationPanel::OnCupRamDataLoaded(std::shared_ptr<SpecialEventCupSO> record) {
    cup3dTemplate_ = record->GetCupTemplateByCupType(cupType_);
}

Routine UISpecialEventCupPresentationPanel::ShowCupWhenLoaded() {
    for (float waited = 0; !cup3dTemplate_ || waited < minTime; waited += TimeManager::deltaTime()) {
        loading->SetColor(Color::White().WithAlpha(Clamp01((waited - delayTime) / 0.3f)));
        co_await NextFrame();
    }
    loading->SetColor(Color::Clear());
    ShowCup(false);
    co_await NextFrame();
    if (auto* player = cup3d_ && clip ? cup3d_->Get<ClipPlayer>() : nullptr) player->Play(player->AddClip(clip).Name());
}

void UISpecialEventCupPresentationPanel::ShowCup(bool justStarted) {
    cup3d_ = World::Clone(cup3dTemplate_->Owner(), cupContainer)->Get<Cup3D>();
    cup3d_->Owner().SetLocalPosition({});
    cup3d_->Owner().SetLocalAngles({});
    UI3DOverlayManager& overlay = *UI3DOverlayManager::Get();
    overlay.ShowScene("Special_Cup_Presentation");  // this activates the cup, which adds its own effects
    Show(cupContainer, true);
    cup3d_->SetupLogo(soEvent_->Logo, soEvent_->LogoNormal);
    cup3d_->SetupOtherPlayableEffects(soEvent_->presentationParticleEffects);
    cup3d_->SetupOtherPlayableEffects(presentationDefaultEffects);
    cup3d_->SetReferences();
    overlay.PlayAnimation(justStarted ? "cup_show" : "cup_show_2", true);
}

void UISpecialEventCupPresentationPanel::OnFrame() {
    if (exiting || !cup3d_) return;
    cup3d_->UpdateProgress(time_);
    time_ += TimeManager::deltaTime();
}

// ---- Closing

void UISpecialEventCupPresentationPanel::Signal_OnCloseRelease() {
    if (Press(Gate::None)) ClosePopupInternal(false);
}

static LightStates LightBehindPresentation() {
    const std::string page = UIManager::Get()->ActivePageName();
    if (page == "MainPage" || page == "RewardPage") return LightStates::Scene3DLerp;
    return page == "Career3DPage" ? LightStates::Career : LightStates::None;
}

void UISpecialEventCupPresentationPanel::ClosePopupInternal(bool force) {
    if (!Owner().IsActive()) return;
    showing_.Stop();
    if (cup3d_) cup3d_->StopAllEffects();
    if (force) {
        LightingManager::Instance()->SetState(LightStates::Scene3D);
        Remove();
    } else if (Close()) {
        LightingManager::Instance()->SetState(LightBehindPresentation());
        UI3DOverlayManager::Get()->PlayAnimation("cup_hide", true);
        UI3DOverlayManager::Get()->HideScene(false);
    }
}

void UISpecialEventCupPresentationPanel::LetGoOfCup() {
    showing_.Stop();
    cup3dTemplate_ = nullptr;
    if (cup3d_) {
        std::exchange(cup3d_, {})->Owner().Destroy();
        if (UI3DOverlayManager* overlay = UI3DOverlayManager::Get()) overlay->HideScene(true);
    }
    SpecialEventsManager* events = SpecialEventsManager::Get();
    if (const auto event = std::exchange(eventData_, nullptr); event && events)
        events->RemoveCupRamData(event->id, this);
}
