#include "services/ads/providers/AdsFakeAdDisplay.h"

#include <utility>

#include "app/LocalizationManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

namespace Nool::Ads {

DESCRIBE(AdsFakeAdDisplay) {
    FIELDS(view, fullscreen, skipButton, topBanner, bottomBanner, card, status, closeLabel, closeButton);
    METHODS(Complete);
}

// In the player's language, where there are translations.
static std::string Worded(const char* key, const std::string& english) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    std::string translated;
    return texts && texts->TryGetLocaleString(key, translated) ? translated : english;
}

static void FillFakeAd(engine::UIImage& ground, const std::string& title, const std::string& subtitle,
                       engine::Color color) {
    ground.SetColor(color);
    ground.Owner().FindChild("Title")->Get<engine::Text>()->SetText(Worded("ad_title", title));
    ground.Owner().FindChild("Subtitle")->Get<engine::Text>()->SetText(subtitle);
}

AdsFakeAdDisplay* AdsFakeAdDisplay::GetOrCreate() {
    engine::Ref<AdsFakeAdDisplay>& display = *engine::instanceOf<AdsFakeAdDisplay>;
    if (!display) {
        engine::SceneObject& object = *engine::World::Clone("Ads/FakeDisplay");
        object.SetName("[Nool Ads Fake Display]");
        engine::World::Keep(object);
        display = object.Get<AdsFakeAdDisplay>();
    }
    return display;
}

void AdsFakeAdDisplay::SetMode(Mode mode) {
    mode_ = mode;
    Show(view, false);  // its closing animation may still run
    Show(view, mode != Mode::None);
    Show(fullscreen, mode == Mode::Fullscreen);
    Show(topBanner, false);
    Show(bottomBanner, false);
}

void AdsFakeAdDisplay::ShowBanner(const std::string& title, const std::string& subtitle, engine::Color accent,
                                  AdsBannerPosition position) {
    using enum AdsBannerPosition;
    if (mode_ == Mode::Fullscreen) return;
    SetMode(Mode::Banner);
    engine::UIImage& banner =
        position == Top || position == TopLeft || position == TopRight ? *topBanner : *bottomBanner;
    Show(&banner, true);
    FillFakeAd(banner, title, subtitle, accent.WithAlpha(0.95f));
}

void AdsFakeAdDisplay::HideBanner() {
    if (mode_ == Mode::Banner) SetMode(Mode::None);
}

void AdsFakeAdDisplay::ShowFullscreen(const std::string& title, const std::string& subtitle, engine::Color accent,
                                      bool rewarded, Action onSuccess, const Action& onFail) {
    if (mode_ == Mode::Fullscreen) return CallIfSet(onFail);
    SetMode(Mode::Fullscreen);
    isRewarded_ = rewarded;
    onSuccess_ = std::move(onSuccess);
    unlockCloseAt_ = engine::Time::SinceStartup() + (rewarded ? 2.5f : 1.25f);
    FillFakeAd(*card, title, subtitle, accent);
    closeLabel->SetText(rewarded ? Worded("ad_claim", "Claim Reward") : Worded("ad_close", "Close"));
    Show(skipButton, !rewarded);
    SetCanClose(false);
}

void AdsFakeAdDisplay::SetCanClose(bool can) {
    canClose_ = closeButton->interactable = can;
    if (can)
        status->SetText(isRewarded_ ? Worded("ad_finished_rewarded", "Ad finished — claim your reward")
                                    : Worded("ad_finished", "Ad finished"));
    else
        status->SetText(isRewarded_ ? Worded("ad_watching_rewarded", "Watching rewarded ad…")
                                    : Worded("ad_watching", "Showing interstitial…"));
}

void AdsFakeAdDisplay::OnFrame() {
    if (mode_ == Mode::Fullscreen && !canClose_ && engine::Time::SinceStartup() >= unlockCloseAt_) SetCanClose(true);
}

void AdsFakeAdDisplay::Complete() {
    if (mode_ != Mode::Fullscreen) return;
    mode_ = Mode::None;
    view->Get<engine::ClipPlayer>()->Play("Leave");
    CallIfSet(std::exchange(onSuccess_, {}));
}

}  // namespace Nool::Ads
