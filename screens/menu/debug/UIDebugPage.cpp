#include "screens/menu/debug/UIDebugPage.h"

#include <algorithm>
#include <utility>

#include "app/GameManager.h"
#include "config/RuntimeConfigurationHolderManager.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "screens/menu/debug/DebugGraph.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIDebugPage) {
    FIELDS(Instruments, CheatBtns, DebugPlaceholderInputs, FPSStuff, RTTStuff, RTTObject, DebugPlaceholderBlue,
           DebugPlaceholderRed, DebugPlaceholderGreen, DebugPlaceholderViolet, rawGraph, lerpGraph, fpsGraph);
    FIELDS(DebugText, DebugTextRed, DebugTextGreen, DebugTextPurple, DebugTextWhite, DebugTextVersion, RTTText, FPSText,
           RTTTop, DebugInputField);
    METHODS(ToggleInstruments, ToggleWhiteText, OnClearLogs, OnCheatLevelClick, OnIncrementFBLikeClick,
            OnCalibrationsClick, OnQualityClick, ToggleGraphs, ToggleUpdateFPS_Graphic, ToggleRTTVisual_Click,
            IncreaseMaxRTT_Click, DecreaseMaxRTT_Click, Signal_UseDebugRTTRelease_RawEnabled,
            Signal_UseDebugRTTRelease_LerpEnabled);
}

static void FlipShown(engine::SceneObject& object) {
    object.SetActive(!object.IsActiveSelf());
}

void UIDebugPage::OnStart() {
    if (!*ENABLE_DEBUG) return Owner().Destroy();
    DebugTextVersion->SetText(engine::Str("V. CODE: ", *ServerConnection::CLIENT_VERSION));
    ResetRTTDebug();
}

void UIDebugPage::OnFrame() {
    if (!engine::InputField::Focused() && engine::Input::DeveloperKeyWentDown('d')) ToggleInstruments();
    if (!Instruments->IsActiveSelf()) return;
    const RuntimeConfigurationHolderManager* definitions = RuntimeConfigurationHolderManager::Get();
    Show(RTTText, definitions && definitions->GetDefinition("RTT"));
    Show(rawGraph, *RawRttEnabled);
    Show(lerpGraph, *LerpRttEnabled);
    Show(RTTObject, *UpdateRTTDebugEnabled);
    CountFrame();
    SampleRoundTrips();
}

void UIDebugPage::CountFrame() {
    ++frameCount_;
    frameTime_ += engine::Time::UnscaledDelta();
    if (frameTime_ <= 0.5f) return;
    const float fps =
        std::nearbyint(static_cast<float>(std::exchange(frameCount_, 0)) / std::exchange(frameTime_, 0.0f));
    FPSText->SetText(*SHOW_DEBUG_FPS_TEXT ? engine::Str("FPS ", engine::ToInt(fps)) : "");
    if (*DEBUG_STATS_ENABLED) fpsGraph->Add(fps, 120);
}

void UIDebugPage::SampleRoundTrips() {
    sinceRttSample_ += engine::Time::Delta();
    if (sinceRttSample_ < 1) return;
    sinceRttSample_ = 0;
    if (!*DEBUG_STATS_ENABLED) return;
    rawGraph->Add(ServerConnection::Instance()->lastRTT_Raw, *MAX_RTT);
    lerpGraph->Add(ServerConnection::Instance()->lastRTT_LERP, *MAX_RTT);
}

// --- Log and texts, for any code

UIDebugPage* UIDebugPage::Page() {
    return UIRoot::Instance() ? UIRoot::Instance()->DebugPage.Get() : nullptr;
}

void UIDebugPage::Log(const std::string& strText, bool force) {
    UIDebugPage* page = Page();
    if (!page || !(force || *SHOW_DEBUG)) return;
    std::string log = page->DebugTextWhite->GetText();
    if (page->logLines_++ >= MAX_LOG_LINES) log.erase(0, log.find('\n') + 1);
    page->DebugTextWhite->SetText(engine::Str(log, "\n[", static_cast<float>(engine::Time::Now()), "] : ", strText));
}

void UIDebugPage::ClearLog() {
    if (UIDebugPage* page = Page()) {
        page->DebugTextWhite->SetText({});
        page->logLines_ = 0;
    }
}

bool UIDebugPage::Write(Label UIDebugPage::* label, const std::string& text) {
    if (!Page() || !*SHOW_DEBUG) return false;
    ShowAnew(&(Page()->*label)->Owner());
    (Page()->*label)->SetText(text);
    return true;
}

void UIDebugPage::ShowDebugText(const std::string& strText, float fDuration) {
    if (!Write(&UIDebugPage::DebugText, strText)) return;
    Page()->StopAllRoutines();
    Page()->StartRoutine(Page()->HideTextAfter(fDuration));
}

engine::Routine UIDebugPage::HideTextAfter(float seconds) {
    co_await engine::Seconds(seconds);
    Show(DebugText, false);
}

void UIDebugPage::Mark(Object UIDebugPage::* marker, engine::Vector3 position) {
    if (!Page() || !*SHOW_DEBUG) return;
    Show(Page()->*marker, true);
    (Page()->*marker)->SetPosition(position);
}

void UIDebugPage::SetActiveDebugPlaceholderInputs(bool bValue) {
    if (Page()) Show(Page()->DebugPlaceholderInputs, bValue);
}

void UIDebugPage::ShowInputText(const std::string& strText) {
    if (Page()) Page()->DebugInputField->SetText(strText);
}

void UIDebugPage::ShowRTTText(const std::string& strText) {
    if (Page() && *SHOW_DEBUG_RTT_TEXT) Page()->RTTText->SetText(strText);
}

// --- Buttons

void UIDebugPage::ToggleInstruments() {
    FlipShown(*Instruments);
}

// The cheats come with every second showing of the log.
void UIDebugPage::ToggleWhiteText() {
    FlipShown(DebugTextWhite->Owner());
    Show(CheatBtns, DebugTextWhite->Owner().IsActiveSelf() && logShowings_++ % 2 == 1 && *SHOW_CHEATS_BTNS);
}

void UIDebugPage::OnCheatLevelClick() {
    UIManager::Get()->Owner().Broadcast("OnPlayerDataReceived");
    GameManager::Instance()->CheckPromoActivation();
}

void UIDebugPage::OnIncrementFBLikeClick() {
    UIRoot::Instance()->ShowSendGiftsPanel(false);
}

void UIDebugPage::OnCalibrationsClick() {
    UIManager::Get()->GoToPage("CalibrationsPage");
}

void UIDebugPage::SetQuality(int eType) {
    constexpr float kDownscales[] = {0, 18, 30, 50};
    if (eType >= 0 && eType < std::ssize(kDownscales)) SetResolution(kDownscales[eType]);
}

void UIDebugPage::SetResolution(float fDownscale) {
    engine::Screen::SetRenderScale(1 - fDownscale / 100);
}

void UIDebugPage::ToggleGraphs() {
    *DEBUG_STATS_ENABLED = *UpdateRTTDebugEnabled = !*DEBUG_STATS_ENABLED;
    Show(FPSStuff, *DEBUG_STATS_ENABLED);
}

void UIDebugPage::ToggleUpdateFPS_Graphic() {
    if (*DEBUG_STATS_ENABLED) FlipShown(*FPSStuff);
}

void UIDebugPage::ToggleRTTVisual_Click() {
    FlipShown(*RTTStuff);
}

void UIDebugPage::ChangeMaxRTT(float by) {
    if (!*DEBUG_STATS_ENABLED) return;
    *MAX_RTT = std::clamp(*MAX_RTT + by, 100.0f, 1200.0f);
    ResetRTTDebug();
}

void UIDebugPage::ResetRTTDebug() {
    RTTTop->SetText(engine::Str(*MAX_RTT, " ms"));
    rawGraph->Clear();
    lerpGraph->Clear();
}

void UIDebugPage::Signal_UseDebugRTTRelease_RawEnabled() {
    UISound::Click();
    *RawRttEnabled = !*RawRttEnabled;
}

void UIDebugPage::Signal_UseDebugRTTRelease_LerpEnabled() {
    UISound::Click();
    *LerpRttEnabled = !*LerpRttEnabled;
}
