// The hand and the text over the menus.
#include <algorithm>
#include <utility>

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/TutorialUITexts.h"
#include "ui/text/RtlTextEx.h"

void TutorialManager::StartUIAnimation(const std::string& name, float alpha, float normalizedTime) {
    if (!*TUTORIAL) return;
    pendingUIAnimation_.clear();
    desiredUiAlpha_ = alpha;
    if (!tutorialUIItems || !tutorialUIAnimations) return;
    tutorialUIItems->SetActive(true);
    if (uiCanvasGroup_) uiCanvasGroup_->SetAlpha(alpha);
    LetOverlayTakeTouches(ShouldBlockTutorialOverlayRaycasts(name));
    ApplyTutorialUIItemsScaleForAnimation(name);
    tutorialUIAnimations->Play(name, 0, normalizedTime);
}

void TutorialManager::FadeIntoUIAnimation(const std::string& name) {
    if (uiCanvasGroup_ && uiCanvasGroup_->Alpha() <= 0) {
        StartUIAnimation(name, 0, 0);
        desiredUiAlpha_ = 1;
    } else {
        pendingUIAnimation_ = name;
        desiredUiAlpha_ = 0;
    }
}

void TutorialManager::FadeOutAllUIAnimations() {
    if (!uiCanvasGroup_ || uiCanvasGroup_->Alpha() <= 0) return EndAllUIAnimations();
    pendingUIAnimation_.clear();
    desiredUiAlpha_ = 0;
    LetOverlayTakeTouches(false);
}

void TutorialManager::EndAllUIAnimations() {
    pendingUIAnimation_.clear();
    desiredUiAlpha_ = 0;
    if (uiCanvasGroup_) uiCanvasGroup_->SetAlpha(0);
    LetOverlayTakeTouches(false);
    if (!tutorialUIItems) return;
    ApplyTutorialUIItemsScaleForAnimation("");
    tutorialUIItems->SetActive(false);  // this stops its animator
}

void TutorialManager::FadeOverlay() {
    if (!uiCanvasGroup_ || uiCanvasGroup_->Alpha() == desiredUiAlpha_) return;
    const float alpha = uiCanvasGroup_->Alpha(), change = uiAlphaChangeSpeed * TimeManager::deltaTime();
    uiCanvasGroup_->SetAlpha(std::clamp(desiredUiAlpha_, alpha - change, alpha + change));
    if (uiCanvasGroup_->Alpha() <= 0 && !pendingUIAnimation_.empty())
        FadeIntoUIAnimation(std::exchange(pendingUIAnimation_, {}));
}

void TutorialManager::LetOverlayTakeTouches(bool takes) {
    if (uiCanvasGroup_) uiCanvasGroup_->blocksRays = uiCanvasGroup_->interactable = takes;
}

bool TutorialManager::ShouldBlockTutorialOverlayRaycasts(std::string_view name) const {
    return name == "NewPlayTap" || !IsTimedBagSlotInteractionAllowed();
}

// In right-to-left languages the footer and the bags are mirrored, and so the hand is too.
void TutorialManager::ApplyTutorialUIItemsScaleForAnimation(std::string_view name) {
    const bool changesSides = name == "PointMain" || name == "PointMainDelayed" || name == "BagTap";
    engine::Vector3 scale = tutorialUIItems->LocalScale();
    scale.x = changesSides && RtlTextEx::IsCurrentLanguageRtl() ? -std::abs(scale.x) : std::abs(scale.x);
    tutorialUIItems->SetLocalScale(scale);
}

void TutorialManager::ResetTutorialHandAnchoredPosition() {
    const engine::SceneObject* hand = tutorialUIItems ? tutorialUIItems->FindChild("Hand") : nullptr;
    if (engine::RectTransform* rect = hand ? engine::RectTransform::Of(*hand) : nullptr) rect->SetAnchoredX(0);
}

void TutorialManager::ShowTutorialText(const std::string& text) {
    if (*TUTORIAL && uiTexts) uiTexts->ShowText(text);
}

void TutorialManager::HideTutorialText() {
    if (uiTexts) uiTexts->HideText();
}
