#include "career/map/Career3DStageBlocker.h"

#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(Career3DStageBlocker) {
    type.Needs<TextInterpolation>();
    FIELDS(mainTextMesh, numberOfMedalsText, bigGlow, smallGlow, xText, xPlaceholder1, xPlaceholder2, xPlaceholder3);
}

void Career3DStageBlocker::OnCreate() {
    Get<TextInterpolation>()->AnimEvent.Add(this, &Career3DStageBlocker::OnTextState);
}

void Career3DStageBlocker::Setup(int numberOfMedals) {
    ShowNumber(numberOfMedalsText, numberOfMedals);
    Show(bigGlow, numberOfMedals > 9);
    Show(smallGlow, numberOfMedals < 10);
    xText->SetPosition((numberOfMedals < 10    ? xPlaceholder1
                        : numberOfMedals < 100 ? xPlaceholder2
                                               : xPlaceholder3)
                           ->Position());
}

void Career3DStageBlocker::SetMainText(const std::string& mainText) {
    mainTextMesh->SetText(mainText);
}

void Career3DStageBlocker::AnimateMainText(const std::string& mainText, TextInterpolation::Callback callback) {
    Get<TextInterpolation>()->AnimateTo(mainText, 0.1f, true, std::move(callback));
}

void Career3DStageBlocker::OnTextState(TextInterpolation::AnimState state) {
    if (state != TextInterpolation::AnimState::End) return;
    // The animation ends with a space for each letter that the new text doesn't need. They would push it aside.
    SetMainText(std::string(Trim(mainTextMesh->GetText())));
    StartRoutine(TellEnd());
}

Routine Career3DStageBlocker::TellEnd() {
    co_await Seconds(1);
    OnAnimationEnded.Invoke();
}
