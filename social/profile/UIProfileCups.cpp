#include "social/profile/UIProfileCups.h"

#include <algorithm>

#include "app/Translate.h"
#include "core/math/VoskEasing.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "events/SpecialEventDataSO.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "protocol/product_info.h"
#include "ui/Press.h"
#include "ui/scrollers/UISliderComponent.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using Vosk::Math::VoskEasing;

DESCRIBE(UIProfileCups) {
    FIELDS(slider, noCupsRoot, loadingEventCups, noCupsText, cupsCountText, rightShadow, cupCanvasGroup, badgeColors,
           timeToCupFadeIn, cupsCountAnimDuration, cupCountDisappearThreshold);
}

static constexpr int kGoldCup = 3;

void UIProfileCups::OnCreate() {
    countHomeX_ = engine::RectTransform::Of(cupsCountText->Owner())->AnchoredPosition().x;
    shadowHomeX_ = rightShadow->AnchoredPosition().x;
    slider->SliderMovedListeners.Add(this, &UIProfileCups::OnSliderMoved);
    slider->ElementClickedListeners.Add(this, &UIProfileCups::OnElementClicked);
    slider->ElementIsOutListeners.Add(this, &UIProfileCups::OnElementIsOut);
    slider->ElementIsInListeners.Add(this, &UIProfileCups::OnElementIsIn);
}

// --- Filling

std::vector<UIProfileCups::SliderElementTuple> UIProfileCups::Ordered(const std::vector<vazizo::product_info>& cups) {
    std::vector<vazizo::product_info> sorted = cups;
    std::ranges::stable_sort(sorted, std::greater(), [](const auto& cup) { return std::pair(cup.quantity, cup.id); });
    std::vector<SliderElementTuple> known;
    for (const vazizo::product_info& cup : sorted) {
        const auto event = SpecialEventsManager::Get()->GetEventFromCupItemId(static_cast<int>(cup.id));
        if (event && cup.quantity >= 1 && cup.quantity <= kGoldCup)
            known.push_back({.eventId = event->id, .grade = static_cast<int>(cup.quantity)});
    }
    return known;
}

void UIProfileCups::ResetData() {
    fill_.Stop();
    slide_.Stop();
    ReleaseAll();
    isPopulated_ = cntTextIsOut_ = false;
    PlaceCount(0);
    Show(loadingEventCups, true);
    Show(noCupsRoot, true);
    Show(slider, false);
    Show(cupsCountText, false);
    Show(rightShadow, false);
    cupCanvasGroup->SetAlpha(0);
    noCupsText->SetText("");
}

void UIProfileCups::FillData(const std::vector<vazizo::product_info>& cups, bool isPlayer) {
    ResetData();
    cups_ = Ordered(cups);
    isPlayer_ = isPlayer;
    if (cups_.empty() || !Owner().IsActive()) return Populate();
    fill_ = StartRoutine(AwaitFirstCup());
}

// If the first cup's content doesn't come in ten seconds, that cup is left out.
engine::Routine UIProfileCups::AwaitFirstCup() {
    const double deadline = engine::Time::SinceStartup() + 10;
    cups_[0].isOut = false;
    if (Request(cups_[0].eventId))
        while (!cups_[0].eventDataSo && engine::Time::SinceStartup() < deadline) co_await engine::NextFrame();
    if (!cups_[0].eventDataSo) {
        SpecialEventsManager::Get()->RemoveEventRamData(cups_[0].eventId, this);
        cups_.erase(cups_.begin());
    }
    Populate();
    if (!cups_.empty()) co_await FadeCover();
}

UISliderElementContent UIProfileCups::ContentOf(const SliderElementTuple& cup) const {
    return {.eventSprite = cup.eventDataSo ? cup.eventDataSo->Logo : nullptr,
            .eventId = cup.eventId,
            .color = badgeColors[std::min<size_t>(cup.grade, badgeColors.size()) - 1],
            .useSparkles = cup.grade == kGoldCup};
}

void UIProfileCups::Populate() {
    const int count = static_cast<int>(cups_.size()), hidden = count - UISliderComponent::GetMaxVisibleElements();
    Show(loadingEventCups, false);
    Show(noCupsRoot, count == 0);
    Show(slider, count > 0);
    Show(cupsCountText, hidden > 0);
    Show(rightShadow, hidden > 0);
    if (count == 0) return noCupsText->SetText(isPlayer_ ? Translate("no_events_cup_info") : "");

    cupsCountText->SetText(engine::Str("+", hidden));
    slider->SetHorizontalScroll(hidden > 0);
    std::vector<UISliderElementContent> contents;
    for (const SliderElementTuple& cup : cups_) contents.push_back(ContentOf(cup));
    isPopulated_ = true;
    slider->Populate(std::move(contents), count);
    for (const auto& badge : std::vector(slider->Active())) OnElementIsIn(static_cast<UISliderElement*>(badge.Get()));
    slider->StartLightAnimation();
}

engine::Routine UIProfileCups::FadeCover() {
    const bool scrolls = slider->GetHorizontalScroll();
    slider->SetHorizontalScroll(false);
    for (float t = 0; t <= timeToCupFadeIn; t += engine::Time::Delta()) {
        cupCanvasGroup->SetAlpha(VoskEasing::EaseInCubic(t, 1, -1, timeToCupFadeIn));
        co_await engine::NextFrame();
    }
    cupCanvasGroup->SetAlpha(0);
    slider->canBeUpdated = true;
    slider->SetHorizontalScroll(scrolls);
}

void UIProfileCups::OnHide() {
    fill_.Stop();
    slider->StopLightAnimation();
    slider->DestroyElements();
    if (std::exchange(cupPresentationOpen_, false)) UIRoot::Instance()->RemoveCupPresentation(true);
    ReleaseAll();
}

// --- The events' content

bool UIProfileCups::Request(int eventId) {
    using State = SpecialEventsManager::DataState;
    const auto answer = SpecialEventsManager::Get()->GetEventRamData(eventId, this);
    if (answer.dataState == State::InRam) OnEventRamDataLoaded(eventId, answer.data);
    return answer.dataState != State::Error;
}

void UIProfileCups::OnEventRamDataLoaded(int eventId, std::shared_ptr<SpecialEventDataSO> data) {
    const auto cup = std::ranges::find(cups_, eventId, &SliderElementTuple::eventId);
    if (cup == cups_.end() || cup->isOut || !data) return;
    cup->eventDataSo = data;
    if (isPopulated_) slider->SetLogoForElement(eventId, data->Logo);
}

void UIProfileCups::OnElementIsOut(UISliderElement* element) {
    for (SliderElementTuple& cup : cups_)
        if (cup.eventId == element->Content().eventId) cup.isOut = cup.canBeDeallocated = true;
}

void UIProfileCups::OnElementIsIn(UISliderElement* element) {
    for (SliderElementTuple& cup : cups_) {
        if (cup.eventId != element->Content().eventId) continue;
        cup.isOut = cup.canBeDeallocated = false;
        if (cup.eventDataSo)
            slider->SetLogoForElement(cup.eventId, cup.eventDataSo->Logo);
        else
            Request(cup.eventId);
    }
}

// Content is freed only in the next frame, because a badge that has left the view may come back at once.
void UIProfileCups::OnFrame() {
    for (SliderElementTuple& cup : cups_) {
        if (!std::exchange(cup.canBeDeallocated, false)) continue;
        cup.eventDataSo = nullptr;
        SpecialEventsManager::Get()->RemoveEventRamData(cup.eventId, this);
    }
}

void UIProfileCups::ReleaseAll() {
    for (const SliderElementTuple& cup : std::exchange(cups_, {}))
        if (SpecialEventsManager* events = SpecialEventsManager::Get()) events->RemoveEventRamData(cup.eventId, this);
}

// --- Taps and scrolling

void UIProfileCups::OnElementClicked(const UISliderElementContent& content) {
    const auto cup = std::ranges::find(cups_, content.eventId, &SliderElementTuple::eventId);
    if (cup == cups_.end() || !Press(Gate::Inputs, "")) return;
    cupPresentationOpen_ = true;
    UIRoot::Instance()->ShowCupPresentation(cup->grade, cup->eventId, cup->eventDataSo);
}

void UIProfileCups::OnSliderMoved(engine::Vector2 position) {
    const bool out = std::abs(position.x) > cupCountDisappearThreshold;
    if (!cupsCountText->Owner().IsActive() || out == std::exchange(cntTextIsOut_, out)) return;
    slide_.Stop();
    slide_ = StartRoutine(SlideCount(out));
}

void UIProfileCups::PlaceCount(float out) {
    if (!Owner().IsActive()) return;  // OnCreate may not have set countHomeX_ yet
    countOut_ = out;
    auto& count = *engine::RectTransform::Of(cupsCountText->Owner());
    count.SetAnchoredX(countHomeX_ + count.Width() * out);
    rightShadow->SetAnchoredX(shadowHomeX_ + rightShadow->Height() * out);
}

engine::Routine UIProfileCups::SlideCount(bool out) {
    const auto ease = out ? VoskEasing::EaseInQuad : VoskEasing::EaseOutQuad;
    const float from = countOut_, to = out ? 1 : 0;
    for (float t = 0; t < cupsCountAnimDuration; t += engine::Time::Delta()) {
        PlaceCount(ease(t, from, to - from, cupsCountAnimDuration));
        co_await engine::NextFrame();
    }
    PlaceCount(to);
}
