#include "ui/widgets/UICardBar.h"

#include <utility>

#include "app/Translate.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE(UICardBar) {
    FIELDS(expBar, expCircle, tfExp, barLightFX);
}

static void ReplayCardClip(const engine::SceneObject& object) {
    if (auto* clips = object.Get<engine::ClipPlayer>()) {
        clips->Rewind();
        clips->Play();
    }
}

float UICardBar::Share(float cards) const {
    return count_.isMax || count_.need <= 0 ? 1 : engine::Clamp01(cards / static_cast<float>(count_.need));
}

void UICardBar::Fill(float share) {
    expBar->Owner().SetLocalScale({share, 1, 1});
}

void UICardBar::Write(int cards) {
    tfExp->SetText(count_.isMax ? Translate("stats_max") : engine::Str(std::max(cards, 0), "/", count_.need));
}

void UICardBar::Show(const Count& count, const engine::Color& color) {
    count_ = count;
    Fill(Share(static_cast<float>(count.have)));
    Write(count.have);
    Tint(count.isMax || count.have > count.need ? kReady : color);
    ::Show(barLightFX, false);
}

void UICardBar::Tint(const engine::Color& color) {
    expBar->SetColor(color);
    expCircle->SetColor(color);
    if (plainOutline_) tfExp->SetOutlineColor(*std::exchange(plainOutline_, std::nullopt));
}

void UICardBar::ShowReady() {
    Tint(kReady);
    plainOutline_ = tfExp->OutlineColor();
    tfExp->SetOutlineColor({40 / 255.0f, 100 / 255.0f, 40 / 255.0f, 1});
}

engine::Routine UICardBar::CountUp(int target, bool withLight) {
    constexpr float kStep = 0.42f, kRise = 0.12f;  // seconds for each card, and for the bar within them
    count_.have = std::max(count_.have, 0);        // an upgrade may have used some of the new ones
    if (count_.have >= count_.need) ShowReady();
    while (count_.have < target) {
        const int next = count_.have + 1;
        ReplayCardClip(tfExp->Owner());
        if (next >= count_.need) ReplayCardClip(Owner());
        for (float t = 0; t < kStep; t += engine::Time::Delta()) {
            Fill(Share(static_cast<float>(count_.have) + engine::Clamp01(t / kRise)));
            if (t >= 0.12f * kStep) Write(next);
            if (t >= 0.12f * kStep && next >= count_.need) ShowReady();
            co_await engine::NextFrame();
        }
        count_.have = next;
        if (!withLight || next != count_.need) continue;
        ShowAnew(barLightFX);
        co_await engine::Seconds(0.45);
        ::Show(barLightFX, false);
        co_await engine::Seconds(0.1);
    }
}

engine::Routine UICardBar::Drain(float seconds) {
    for (float left = seconds; left > 0; left -= engine::Time::UnscaledDelta()) {
        Fill(left / seconds);
        Write(static_cast<int>(left / seconds * static_cast<float>(count_.need)));
        co_await engine::NextFrame();
    }
    Fill(0);
    Write(0);
}

engine::Routine UICardBar::Refill(Count count, engine::Color color) {
    count_ = count;
    Tint(count.isMax ? kReady : color);
    const float seconds = count.isMax ? 0.2f : 0.05f * static_cast<float>(std::min(count.have, count.need));
    for (float t = 0; t < seconds; t += engine::Time::UnscaledDelta()) {
        const float share = Share(static_cast<float>(count.have)) * t / seconds;
        Fill(share);
        Write(static_cast<int>(share * static_cast<float>(count.need)));
        co_await engine::NextFrame();
    }
    Show(count, color);
}
