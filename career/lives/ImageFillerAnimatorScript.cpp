#include "career/lives/ImageFillerAnimatorScript.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

DESCRIBE(ImageFillerAnimatorScript) {
    FIELDS(fillAmount, completeFillAnimationDuration, emptyColor, fullColor);
    type.Needs<engine::UIImage>();
}

void ImageFillerAnimatorScript::AnimateFillFromTo(float start, float end) {
    delayed_.Stop();  // otherwise it would drain what has been filled meanwhile
    ShowFill(start);
    fillAmount = end;
}

void ImageFillerAnimatorScript::AnimateFillFromToDealyed(float start, float end) {
    delayed_.Stop();
    delayed_ = StartRoutine(SweepLater(start, end));
}

engine::Routine ImageFillerAnimatorScript::SweepLater(float start, float end) {
    co_await engine::Seconds(0.5);
    AnimateFillFromTo(start, end);
}

void ImageFillerAnimatorScript::OnFrame() {
    const float shown = Get<engine::UIImage>()->FillAmount();
    if (engine::Approximately(shown, fillAmount)) return;
    const float step = completeFillAnimationDuration > 0 ? engine::Time::Delta() / completeFillAnimationDuration : 1;
    ShowFill(engine::MoveTowards(shown, fillAmount, step));
}

void ImageFillerAnimatorScript::ShowFill(float value) {
    engine::UIImage& image = *Get<engine::UIImage>();
    image.SetFillAmount(value);
    image.SetColor(Lerp(emptyColor, fullColor, value));
}
