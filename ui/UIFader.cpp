#include "ui/UIFader.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"

using engine::Time;

DESCRIBE(UIFader) {
    FIELDS(fadeGo, LoadingCanvasGroup, AnimatedLoadingTransform, loading);
}

UIFader* UIFader::Instance() {
    return *engine::instanceOf<UIFader>;
}

void UIFader::OnCreate() {
    *engine::instanceOf<UIFader> = this;
    ResetFade();
}

float UIFader::Alpha() {
    return *engine::instanceOf<UIFader> ? (*engine::instanceOf<UIFader>)->value_ : 0;
}

bool UIFader::IsActive() {
    return Alpha() != 0;
}

void UIFader::ResetFade() {
    if (!*engine::instanceOf<UIFader>) return;
    (*engine::instanceOf<UIFader>)->startTime_ = (*engine::instanceOf<UIFader>)->endTime_ = -1;
    (*engine::instanceOf<UIFader>)->SetValue(0);
}

void UIFader::Reset() {
    loading = false;
    ShowLoading();
    ResetFade();
}

void UIFader::FadeToBlack(float t, float delay) {
    UIFader* fader = *engine::instanceOf<UIFader>;
    if (!fader || (fader->last_ != Direction::ToTransparent && fader->value_ != 0)) return;
    fader->last_ = Direction::ToBlack;
    fader->StartFadeOut(t, 0, t == 0 ? 0 : delay);
    if (t == 0) fader->SetValue(1);
}

void UIFader::FadeToTransparent(float t, float delay) {
    UIFader* fader = *engine::instanceOf<UIFader>;
    if (!fader || (fader->last_ != Direction::ToBlack && fader->value_ != 1)) return;
    fader->last_ = Direction::ToTransparent;
    fader->StartFadeIn(t, 1, delay);
}

void UIFader::Start(float from, float to, float seconds, float delay) {
    if (from < 0) from = value_;
    startValue_ = from;
    endValue_ = to;
    startTime_ = Time::SinceStartup() + delay;
    endTime_ = startTime_ + std::max(seconds, 0.0f) * std::abs(to - from);
    SetValue(from);
}

void UIFader::SetValue(float value) {
    value_ = value;
    if (!fadeGo) return;
    fadeGo->SetAlpha(value);
    fadeGo->blocksRays = value > 0.4f;
    fadeGo->Owner().SetActive(value > 0);
}

void UIFader::OnFrame() {
    ShowLoading();
    if (value_ == 1) behind_.Hide();
    double now = Time::SinceStartup();
    if (endTime_ < 0 || now < startTime_) return;
    if (value_ == 1 && endValue_ < 1 && !behind_.IsWhole()) {
        endTime_ += now - startTime_;
        startTime_ = now;
        return;
    }
    if (now < endTime_) {
        SetValue(
            engine::Lerp(startValue_, endValue_, static_cast<float>((now - startTime_) / (endTime_ - startTime_))));
        return;
    }
    endTime_ = -1;
    SetValue(endValue_);
}

void UIFader::ShowLoading() {
    if (LoadingCanvasGroup) LoadingCanvasGroup->Owner().SetActive(loading);
    if (loading && AnimatedLoadingTransform) AnimatedLoadingTransform->Rotate({0, 0, -180 * Time::UnscaledDelta()});
}

void UIFader::FadeInAndOut(float fWait, float fIn, float fOut, RulesCheckFunction pFunction, bool bScoredParam) {
    UIFader* fader = *engine::instanceOf<UIFader>;
    if (!fader || IsActive() || fader->endTime_ >= 0) return;
    fader->StartRoutine(fader->InAndOut(fWait, fIn, fOut, std::move(pFunction), bScoredParam));
}

engine::Routine UIFader::InAndOut(float wait, float in, float out, RulesCheckFunction function, bool scored) {
    co_await engine::Seconds(wait);
    FadeToBlack(in);
    co_await engine::Seconds(in + 0.1);
    if (function) function(scored);
    FadeToTransparent(out);
}
