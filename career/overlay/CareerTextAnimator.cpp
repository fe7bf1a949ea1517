#include "career/overlay/CareerTextAnimator.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"

DESCRIBE(CareerTextAnimator) {
    FIELDS(myText);
}

void CareerTextAnimator::Initialize() {
    if (myText) textColor_ = myText->GetColor();
}

void CareerTextAnimator::Reset() {
    StopAllRoutines();
    if (!textColor_) Initialize();
    if (myText) myText->SetColor(*textColor_);
    Show(myText, false);
}

void CareerTextAnimator::AnimateStageCompletedText(const std::string& text, float entranceAnimationDuration,
                                                   float waitAnimationDuration, float exitAnimationDuration) {
    Reset();
    StartRoutine(ShowFor(text, entranceAnimationDuration + waitAnimationDuration + exitAnimationDuration, true));
}

void CareerTextAnimator::AnimateLateralExit(const std::string& text, float animationDuration, float initialWait) {
    Reset();
    StartRoutine(ShowFor(text, initialWait + animationDuration, false));
}

engine::Routine CareerTextAnimator::ShowFor(std::string text, float seconds, bool tellsEnd) {
    ShowText(myText, text);
    Show(myText, true);
    co_await engine::Seconds(seconds);
    Show(myText, false);
    if (tellsEnd) OnStageCompletedTextAnimationHandler.Invoke();
}
