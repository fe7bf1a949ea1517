#include "progression/tutorial/TutorialUITexts.h"

#include <algorithm>
#include <utility>

#include "core/math/VoskEasing.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

DESCRIBE(TutorialUITexts) {
    FIELDS(TextPanel, Bg, textField, yOut, yIn, animationDuration);
}

void TutorialUITexts::OnCreate() {
    fullColor_ = Bg->GetColor();
    textField->SetText("");
    Place();
}

void TutorialUITexts::ShowText(const std::string& text) {
    TextPanel->Owner().SetActive(true);
    visible_ = animationTime_ <= 0;
    pendingText_.reset();
    if (visible_)
        textField->SetText(text);
    else
        pendingText_ = text;
}

void TutorialUITexts::HideText() {
    pendingText_.reset();
    visible_ = false;
}

void TutorialUITexts::OnFrame() {
    if (!TextPanel->Owner().IsActiveSelf()) return;
    const float passed = visible_ ? TimeManager::deltaTime() : -TimeManager::deltaTime();
    animationTime_ = std::clamp(animationTime_ + passed, 0.0f, animationDuration);
    Place();
    if (visible_ || animationTime_ > 0) return;
    if (const auto next = std::exchange(pendingText_, {}))
        ShowText(*next);
    else
        TextPanel->Owner().SetActive(false);
}

void TutorialUITexts::Place() {
    TextPanel->SetAnchoredY(Vosk::Math::VoskEasing::EaseOutSine(animationTime_, yOut, yIn - yOut, animationDuration));
    Bg->SetColor(Lerp(engine::Color(0, 0, 0, 0), fullColor_, animationTime_ / animationDuration));
}
