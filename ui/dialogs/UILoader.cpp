#include "ui/dialogs/UILoader.h"

#include "app/LocalizationManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/widgets/UIBar.h"

using engine::Time;

DESCRIBE(UILoader) {
    FIELDS(myAnimator, loadSpinner, spinSpeed, updateBarUIBar, updateBarCanvasGroup, updateBarText, updateBarFadeSpeed);
}

void UILoader::OnCreate() {
    Owner().SetActive(false);
}

bool UILoader::IsActive() {
    const UILoader* loader = Get();
    return loader && loader->Owner().IsActive();
}

void UILoader::LoadingStart(bool showProgressBar, bool noFade) {
    Owner().SetActive(true);
    if (myAnimator) myAnimator->Play(noFade ? "Loader_idle" : "Loader_StartLoading", 0, 0);
    endRequested_ = false;
    progressBar_ = showProgressBar;
    progress_ = 0;
    if (!showProgressBar) updateBarCanvasGroup->SetAlpha(0);
    ShowProgress();
}

void UILoader::SetProgressBar(bool visibility, float percentage) {
    progressBar_ = visibility;
    progress_ = percentage;
}

void UILoader::LoadingEnd() {
    if (!Owner().IsActive()) return;
    if (!myAnimator) return Owner().SetActive(false);
    const engine::Animator::State state = myAnimator->Current();
    if (state.Is("Loader_StopLoading") || state.Is("Loader_Inactive")) return;  // it is disappearing already
    endRequested_ = state.Is("Loader_StartLoading") || !behind_.IsWhole();
    if (endRequested_) return;
    myAnimator->Play("Loader_StopLoading", 0, 0);
    progressBar_ = false;
}

// It runs on real time: the game may be paused meanwhile.
void UILoader::OnFrame() {
    if (loadSpinner) loadSpinner->Rotate({0, 0, -360 * spinSpeed * Time::UnscaledDelta()});
    if (myAnimator && myAnimator->Current().Is("Loader_idle")) behind_.Hide();
    if (endRequested_) LoadingEnd();
    if (myAnimator && myAnimator->Current().Is("Loader_Inactive")) return Owner().SetActive(false);
    float fade = updateBarFadeSpeed * Time::UnscaledDelta();
    updateBarCanvasGroup->SetAlpha(updateBarCanvasGroup->Alpha() + (progressBar_ ? fade : -fade));
    ShowProgress();
}

void UILoader::ShowProgress() {
    if (progress_ == shownProgress_) return;
    shownProgress_ = progress_;
    updateBarUIBar->SetValue(progress_, 1);
    const LocalizationManager* texts = LocalizationManager::Instance();
    std::string updating = texts ? texts->GetLocaleString("menu_updating") : std::string();
    updateBarText->SetText(engine::Str(updating, " ", engine::RoundToInt(progress_ * 100), "%"));
}
