#include "ui/scrollers/ContentPagerUI.h"

#include "engine/draw/Camera.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"

DESCRIBE(ContentPagerUI) {
    FIELDS(child, shadow, pivot);
}

constexpr float kFlipSeconds = 0.25f;

void ContentPagerUI::ChangePage(OnSetupPage onSetup, int pos) {
    if (!changingPage_.IsRunning()) {
        bool fromLeft = pos < index_;
        index_ = pos;
        changingPage_ = StartRoutine(Flip(std::move(onSetup), fromLeft));
    } else if (!waitChangingPage_.IsRunning()) {
        waitChangingPage_ = StartRoutine(WaitAndFlip(std::move(onSetup), pos));
    }
}

engine::Routine ContentPagerUI::WaitAndFlip(OnSetupPage onSetup, int pos) {
    co_await changingPage_;
    ChangePage(std::move(onSetup), pos);
}

void ContentPagerUI::TakePhotograph() {
    int width = engine::Screen::Width(), height = engine::Screen::Height();
    if (!photograph_)
        photograph_ = std::make_shared<engine::RenderTexture>(width, height, true);
    else if (photograph_->Width() != width || photograph_->Height() != height)
        photograph_->Resize(width, height);
    engine::Canvas* canvas = engine::Canvas::Of(Owner());
    engine::Camera* camera = canvas ? canvas->WorldCamera() : nullptr;
    if (!camera) return;
    std::shared_ptr<engine::RenderTexture> before = std::exchange(camera->target, photograph_);
    camera->Render();
    camera->target = before;
}

engine::Routine ContentPagerUI::Flip(OnSetupPage onSetup, bool fromLeft) {
    co_await engine::EndOfFrame();
    TakePhotograph();
    auto* image = shadow->Owner().GetBelow<engine::RawImage>(true);
    engine::RectTransform& frame = image->OwnRect();
    image->SetTexture(photograph_);
    image->SetColor(engine::Color::White());
    shadow->SetAnchoredPosition({});
    frame.Owner().SetPosition(pivot->Owner().Position());
    frame.SetSizeDelta(pivot->Size());

    // The whole width, wherever the pivot lies: less would leave the old page in view when the flip ends.
    float width = engine::RectTransform::Of(Owner())->Width() * (fromLeft ? -1.0f : 1.0f);
    child->SetAnchoredPosition({width, 0});
    if (onSetup) onSetup();
    for (float t = 0; t < kFlipSeconds; t += engine::Time::SmoothDelta()) {
        float share = t / kFlipSeconds;
        shadow->SetAnchoredPosition({-1.1f * width * share, 0});
        child->SetAnchoredPosition({width * (1 - share), 0});
        co_await engine::NextFrame();
    }
    child->SetAnchoredPosition({});
    image->SetColor(engine::Color::Clear());
}

// A page that is hidden during a flip must not stay halfway.
void ContentPagerUI::OnDisable() {
    StopAllRoutines();
    if (child) child->SetAnchoredPosition({});
    auto* image = shadow ? shadow->Owner().GetBelow<engine::RawImage>(true) : nullptr;
    if (image) image->SetColor(engine::Color::Clear());
}
