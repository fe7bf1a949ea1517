#include "screens/match/ingame/UILuckyShotIngame.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Time.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "match/shooting/PlayerShots.h"
#include "progression/minigames/LuckyShotManager.h"
#include "screens/match/ingame/UISwipeSpeed.h"
#include "screens/match/MatchFacts.h"
#include "ui/motion/UIElasticInAndOut.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIPage.h"

using engine::Vector3;

DESCRIBE(UILuckyShotIngame) {
    FIELDS(feedbackContainer, tfFeedback, feedbackAnim, baseGlow, imagesToChangeColor);
    FIELDS(windPlaceHolder, windPlaceholderTutorial, windDirection, tfWindSpeed, windAnim, playerSwipeSpeedGo);
    FIELDS(topBar, currencyBarPlaceholder, tutorialUI, tfTapToContinue, toolTipAnim);
    METHODS(OnShow, OnHide, OnTutorialButtonRelease, SetUIForTutorial, HideWindUI, ShowCurrencyBar, HideCurrencyBar);
}

void UILuckyShotIngame::OnShow(UIPage* /*page*/) {
    for (const Object& part : {tutorialUI, feedbackContainer, topBar}) Show(part, false);
    playerSwipeSpeedGo->Hide();
}

void UILuckyShotIngame::OnHide(UIPage* /*page*/) {
    StopTutorial();
}

// --- Wind

engine::SceneObject& UILuckyShotIngame::WindIndicator() const {
    return *windDirection->Parent();
}

void UILuckyShotIngame::PlaceWind(float windSpeed, float angle, const engine::SceneObject& place) {
    engine::SceneObject& indicator = WindIndicator();
    engine::RectTransform& corner = *engine::RectTransform::Of(indicator);
    if (!windCorner_) windCorner_ = corner.AnchoredPosition();
    corner.SetAnchoredPosition(*windCorner_);  // for the window's current shape
    windInitialPos_ = indicator.Position();
    movingWind_.Stop();
    ShowAnew(&indicator);
    windDirection->SetLocalAngles({0, 0, angle});
    tfWindSpeed->SetText(MatchFacts::WindText(windSpeed));
    indicator.SetPosition(place.Position());
    indicator.SetLocalScale(Vector3::One() * 1.4f);
}

void UILuckyShotIngame::UpdateWindUi(float windSpeed, float angle, bool afterTutorial) {
    PlaceWind(windSpeed, angle, afterTutorial ? *windPlaceholderTutorial : *windPlaceHolder);
    movingWind_ = StartRoutine(GlideWind(afterTutorial));
}

engine::Routine UILuckyShotIngame::GlideWind(bool afterTutorial) {
    if (!afterTutorial) {
        windAnim->Play("wind_grow");
        co_await engine::Seconds(0.8);
    }
    engine::SceneObject& indicator = WindIndicator();
    while (Distance(indicator.Position(), windInitialPos_) > 1e-5f) {
        const float delta = engine::Time::Delta();
        indicator.SetPosition(MoveTowards(indicator.Position(), windInitialPos_, 8 * delta));
        indicator.SetLocalScale(Lerp(indicator.LocalScale(), Vector3::One(), 18 * delta));
        co_await engine::NextFrame();
    }
}

void UILuckyShotIngame::HideWindUI() {
    if (!WindIndicator().IsActive()) return;
    movingWind_.Stop();
    movingWind_ = StartRoutine(ShrinkWind());
}

engine::Routine UILuckyShotIngame::ShrinkWind() {
    for (float time = 0; time < 0.3f; time += engine::Time::Delta()) {
        WindIndicator().SetLocalScale(WindIndicator().LocalScale() * 0.8f);
        co_await engine::NextFrame();
    }
    WindIndicator().SetActive(false);
}

// --- The shot and its prize

void UILuckyShotIngame::SetTouchSpeed(const PlayerShots* lastShot, bool visible) {
    if (!visible || !lastShot) return playerSwipeSpeedGo->Hide();
    lastSwipeSpeed = static_cast<float>(lastShot->RealSpeed);
    playerSwipeSpeedGo->Show(lastShot->RealSpeed, std::max(100 - lastShot->speedPercent, 0.0f));
}

void UILuckyShotIngame::StartFeedback(const std::string& feedbackText, const engine::Color& feedbackColor,
                                      const engine::Color& glowColor, float customAlpha) {
    Show(feedbackContainer, true);
    baseGlow->SetAlpha(customAlpha != 0 ? 1 : 0);
    for (const auto& image : imagesToChangeColor) image->SetColor(glowColor);
    tfFeedback->SetOutlineColor(feedbackColor.WithAlpha(customAlpha));
    tfFeedback->SetText(feedbackText);
    feedbackAnim->Rewind();
    feedbackAnim->Play();
}

void UILuckyShotIngame::ShowCurrencyBar() {
    Show(topBar, true);
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(false);
}

void UILuckyShotIngame::HideCurrencyBar() {
    Show(topBar, false);
    CurrencyBarManager::Get()->HideCurrencyBar();
}

// --- The lesson about the wind

void UILuckyShotIngame::SetUIForTutorial(float windSpeed, float angle) {
    Show(tutorialUI, true);
    PlaceWind(windSpeed, angle, *windPlaceholderTutorial);
    if (!tutorial_.IsRunning()) tutorial_ = StartRoutine(Tutorial());
}

engine::Routine UILuckyShotIngame::Tutorial() {
    tfTapToContinue->SetAlpha(0);
    Show(toolTipAnim, false);
    windAnim->Play("win_pulse");
    co_await engine::Seconds(1);
    Show(toolTipAnim, true);
    toolTipAnim->movementOut = false;
    toolTipAnim->StartAnimation();
    co_await engine::Seconds(0.35);
    windAnim->Stop();
    co_await engine::Seconds(0.8);
    for (float share = 0; share < 1; share += engine::Time::Delta() / 0.3f) {
        tfTapToContinue->SetAlpha(share * share);
        co_await engine::NextFrame();
    }
    tfTapToContinue->SetAlpha(1);
}

void UILuckyShotIngame::StopTutorial() {
    if (tutorial_.IsRunning()) toolTipAnim->StopAnimation();
    tutorial_.Stop();
}

void UILuckyShotIngame::OnTutorialButtonRelease() {
    if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->SetTutorialSeen();
    StopTutorial();
    windAnim->Stop();
    Show(tutorialUI, false);
}
