#include "services/ads/UIAdBreakPanel.h"

#include <cmath>
#include <utility>

#include "config/ConfigurationManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UIImage.h"
#include "services/ads/InterstitialsUtils.h"
#include "services/ads/ZazivoDuradAri.h"

DESCRIBE(UIAdBreakPanel) {
    FIELDS(myCanvasGroup, myPanel);
    METHODS(OnShow, OnHide);
}

void UIAdBreakPanel::ReadParameters() {
    if (const ConfigurationManager* config = ConfigurationManager::Instance()) {
        fadeInSeconds = config->GetInterstitialsParameter("adBreakFadeInSeconds", 1.0f);
        fadeOutSeconds = config->GetInterstitialsParameter("adBreakFadeOutSeconds", 0.0f);
        waitSeconds = config->GetInterstitialsParameter("secondsBeforeOpeningVideoAds", 1.0f);
        panelAlphaValue = config->GetInterstitialsParameter("panelNormalizedAlpha", 0.8f);
    }
    myPanel->SetAlpha(panelAlphaValue);
}

void UIAdBreakPanel::ResetGroup(bool takesTouches) {
    fade_.Stop();
    myCanvasGroup->SetAlpha(0);
    myCanvasGroup->blocksRays = myCanvasGroup->interactable = takesTouches;
}

void UIAdBreakPanel::OnShow() {
    adRequestInFlight_ = false;
    ReadParameters();
    Owner().SetActive(true);
    ResetGroup(true);
    fade_ = StartRoutine(FadeInAndRequestVideo());
}

void UIAdBreakPanel::OnHide() {
    ResetGroup(false);
    if (Owner().IsActive()) fade_ = StartRoutine(FadeOutAndHide());
}

void UIAdBreakPanel::OnDisable() {
    adRequestInFlight_ = false;
    ResetGroup(false);
}

void UIAdBreakPanel::OnFrame() {
    if (engine::Input::DeveloperKeyWentDown('b')) OnShow();
    if (engine::Input::DeveloperKeyWentDown('h')) OnHide();
}

engine::Routine UIAdBreakPanel::FadeTo(float target) {
    const float start = myCanvasGroup->Alpha();
    const float duration = std::abs(target - start) * (target > start ? fadeInSeconds : fadeOutSeconds);
    for (float step = 0; duration > 0 && step < 1;) {
        step += engine::Time::Delta() / duration;
        myCanvasGroup->SetAlpha(engine::Lerp(start, target, step));
        co_await engine::NextFrame();
    }
    myCanvasGroup->SetAlpha(target);
    myCanvasGroup->blocksRays = target == 1;
}

engine::Routine UIAdBreakPanel::FadeInAndRequestVideo() {
    co_await FadeTo(1);
    co_await engine::Seconds(waitSeconds);
    if (std::exchange(adRequestInFlight_, true)) co_return;
    ZazivoDuradAri::Instance()->ShowAdBreakVideo([self = engine::Ref<UIAdBreakPanel>(this)](VideoPlayResult result) {
        if (self) self->adRequestInFlight_ = false;
        InterstitialsUtils::CompleteInterstitialFlow(result);
    });
}

engine::Routine UIAdBreakPanel::FadeOutAndHide() {
    co_await FadeTo(0);
    Owner().SetActive(false);
}
