#include "screens/match/results/MedalAnimationHandler.h"

#include <algorithm>

#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "career/types.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

using engine::RectTransform;

DESCRIBE(MedalAnimationHandler) {
    FIELDS(animationPanel, autoActiveAnimationPanelAtPlay, autoPlay);
    FIELDS(TitleAnimationDuration, BackgroundAnimationDuration, MedalsAnimationDuration, MedalsAnimationEndingTime);
    FIELDS(TitleBackground, MedalBackground, tfTitleMultiplayer, MedalAppearParticlesPrefab, MedalTextWinColor);
    FIELDS(BronzeMedal, SilverMedal, GoldMedal, BronzeMedalBase, SilverMedalBase, GoldMedalBase);
    FIELDS(BronzeScore, SilverScore, GoldScore);
}

// --- Helpers

void MedalAnimationHandler::Piece::Capture(engine::SceneObject* from) {
    object = from;
    if (!from) return;
    origin = RectTransform::Of(*from)->AnchoredPosition();
    scale = from->LocalScale();
}

void MedalAnimationHandler::Piece::Put(bool shown, float alpha, float offset) const {
    if (!object) return;
    object->SetActive(shown);
    object->SetLocalScale(scale);
    RectTransform::Of(*object)->SetAnchoredPosition(origin + engine::Vector2(offset, 0));
    if (auto* group = object->Get<engine::CanvasGroup>()) group->SetAlpha(alpha);
}

void MedalAnimationHandler::ColorScore(const Medal& medal, float won) const {
    if (medal.score) medal.score->SetColor(Lerp(medal.scoreColor, MedalTextWinColor, won));
}

void MedalAnimationHandler::DestroyBursts() {
    for (Medal& medal : medals_)
        if (Object burst = std::exchange(medal.burst, nullptr)) burst->Destroy();
}

// --- Preparing

// Stores where everything belongs. Also called before OnCreate(), so that nothing is moved before.
void MedalAnimationHandler::Setup() {
    if (std::exchange(isSetUp_, true)) return;
    title_.Capture(TitleBackground);
    background_.Capture(MedalBackground);
    auto capture = [](Medal& medal, Object object, Object base, engine::Text* score, const char* sound) {
        medal.piece.Capture(object);
        medal.base = base;
        medal.score = score;
        medal.sound = sound;
        if (score) medal.scoreColor = score->GetColor();
    };
    capture(medals_[0], BronzeMedal, BronzeMedalBase, BronzeScore, "medal_bronze");
    capture(medals_[1], SilverMedal, SilverMedalBase, SilverScore, "medal_silver");
    capture(medals_[2], GoldMedal, GoldMedalBase, GoldScore, "medal_gold");
    if (tfTitleMultiplayer) tfTitleMultiplayer->SetAlpha(1);
    if (!autoPlay) return ShowMedals(false);
    Initialize(0, 3, nullptr);
    PlayBackgroundAnimation();
}

void MedalAnimationHandler::ResetAll() {
    Setup();
    title_.Put(false, 0);
    if (tfTitleMultiplayer) tfTitleMultiplayer->SetAlpha(1);
    background_.Put(false, 0);
    for (const Medal& medal : medals_) {
        medal.piece.Put(false, 0);
        ColorScore(medal, 0);
    }
    DestroyBursts();
    state_ = AnimationState::Done;
}

void MedalAnimationHandler::Initialize(int numberOfOldMedals, int numberOfTotalMedals,
                                       const std::vector<CareerStarsData>* starsData) {
    ResetAll();
    if (starsData) SetScoreTexts(*starsData);
    state_ = AnimationState::WaitingBackgroundAnimation;
    numberOfOldMedals_ = std::max(numberOfOldMedals, 0);
    numberOfTotalMedals_ = std::max(numberOfTotalMedals, numberOfOldMedals_);
    ShowMedals(true);
}

void MedalAnimationHandler::SetScoreTexts(const std::vector<CareerStarsData>& starsData) {
    for (size_t i = 0; i < medals_.size(); ++i) {
        if (!medals_[i].score) continue;
        const int goal = i < starsData.size() ? starsData[i].value : 0;
        medals_[i].score->SetText(goal > 0 ? std::to_string(goal) : i == 0 ? Translate("win_label") : "");
    }
}

void MedalAnimationHandler::ShowMedals(bool shown) {
    for (const Object& object : {MedalBackground, BronzeMedal, SilverMedal, GoldMedal})
        if (object) object->SetActive(shown);
}

void MedalAnimationHandler::ActivatePanel() const {
    if (autoActiveAnimationPanelAtPlay && animationPanel) animationPanel->SetActive(true);
}

void MedalAnimationHandler::BeginPhase(AnimationState state) {
    ActivatePanel();
    phaseStart_ = engine::Time::UnscaledNow();
    state_ = state;
}

// --- The title and the panel

static float SlideDistance(const engine::SceneObject* panel, float share) {
    return panel ? RectTransform::Of(*panel)->Width() * (1 - share) : 0;
}

void MedalAnimationHandler::SlideTitle(float share) const {
    title_.Put(true, share, SlideDistance(animationPanel, share));
    if (tfTitleMultiplayer) tfTitleMultiplayer->SetAlpha(1 - share);
}

void MedalAnimationHandler::SlideBackground(float share) {
    SlideTitle(share);
    const float offset = SlideDistance(animationPanel, share);
    background_.Put(true, share, offset);
    for (int i = 0; Medal & medal : medals_) {
        const bool isOld = i++ < numberOfOldMedals_;
        const bool isCarried = MedalBackground && medal.piece.object && medal.piece.object->IsChildOf(*MedalBackground);
        medal.piece.Put(isOld, share, isOld && !isCarried ? offset : 0);
        if (isOld) ColorScore(medal, 1);
    }
}

void MedalAnimationHandler::PlayTitleAnimation() {
    if (state_ != AnimationState::WaitingTitleAnimation) return;
    BeginPhase(AnimationState::PlayingTitleAnimation);
    SlideTitle(0);
    if (TitleAnimationDuration <= 0) SkipTitleAnimation();
}

void MedalAnimationHandler::SkipTitleAnimation() {
    if (state_ != AnimationState::WaitingTitleAnimation && state_ != AnimationState::PlayingTitleAnimation) return;
    SlideTitle(1);
    state_ = AnimationState::WaitingTitleAnimation;
}

void MedalAnimationHandler::PlayBackgroundAnimation() {
    if (state_ != AnimationState::WaitingBackgroundAnimation) return;
    BeginPhase(AnimationState::PlayingBackgroundAnimation);
    SlideBackground(0);
    if (BackgroundAnimationDuration <= 0) SkipBackgroundAnimation();
}

void MedalAnimationHandler::SkipBackgroundAnimation() {
    if (state_ != AnimationState::WaitingBackgroundAnimation && state_ != AnimationState::PlayingBackgroundAnimation)
        return;
    ActivatePanel();
    SlideBackground(1);
    state_ = AnimationState::WaitingMedalsAnimation;
    if (autoPlay) PlayMedalsAnimation(false);
}

// --- The medals

void MedalAnimationHandler::PlayMedalsAnimation(int numberOfOldMedals, int numberOfTotalMedals, float delay) {
    numberOfOldMedals_ = numberOfOldMedals;
    numberOfTotalMedals_ = numberOfTotalMedals;
    delay_ = delay;
    PlayMedalsAnimation(true);
}

void MedalAnimationHandler::PlayMedalsAnimation(bool forced) {
    if (auto* group = MedalBackground ? MedalBackground->Get<engine::CanvasGroup>() : nullptr) group->SetAlpha(1);
    if (state_ != AnimationState::WaitingMedalsAnimation && !forced) return;
    BeginPhase(AnimationState::PlayingMedalsAnimation);
    for (int i = 0; Medal & medal : medals_) {
        const bool isOld = i < numberOfOldMedals_, isOwned = i++ < numberOfTotalMedals_;
        medal.animates = medal.soundDue = isOwned && !isOld;
        medal.piece.Put(isOld || isOwned, isOld ? 1 : 0);
        ColorScore(medal, isOld ? 1 : 0);
    }
    if (MedalsAnimationDuration <= 0 || std::ranges::none_of(medals_, &Medal::animates)) SkipMedalsAnimation();
}

void MedalAnimationHandler::SkipMedalsAnimation() {
    if (state_ != AnimationState::WaitingMedalsAnimation && state_ != AnimationState::PlayingMedalsAnimation) return;
    ActivatePanel();
    for (int i = 0; const Medal& medal : medals_) {
        const bool isOwned = i++ < numberOfTotalMedals_;
        if (isOwned) medal.piece.Put(true, 1);
        ColorScore(medal, isOwned ? 1 : 0);
    }
    DestroyBursts();
    state_ = AnimationState::Done;
}

// Each new medal has a third of the time, in which it shrinks into its place.
void MedalAnimationHandler::UpdateMedals() {
    const float time = engine::Time::UnscaledNow() - phaseStart_ - delay_;
    if (time - MedalsAnimationEndingTime >= MedalsAnimationDuration) return SkipMedalsAnimation();
    if (time <= 0) return;
    float thirds = 3 * time / MedalsAnimationDuration;
    for (Medal& medal : medals_) {
        if (!medal.animates) continue;
        const float share = engine::Clamp01(thirds--);
        medal.piece.Put(true, share);
        medal.piece.object->SetLocalScale({2 - share, 2 - share, 1});
        ColorScore(medal, share);
        if (share > 0 && std::exchange(medal.soundDue, false)) Celebrate(medal);
    }
}

void MedalAnimationHandler::Celebrate(Medal& medal) const {
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlaySound(medal.sound, false);
    if (!MedalAppearParticlesPrefab) return;
    if (!medal.burst) medal.burst = engine::World::Clone(*MedalAppearParticlesPrefab, medal.base);
    medal.burst->SetActive(true);
    medal.burst->Get<engine::ParticleSystem>()->Play();
}

void MedalAnimationHandler::OnFrame() {
    const float time = engine::Time::UnscaledNow() - phaseStart_;
    switch (state_) {
        case AnimationState::PlayingTitleAnimation:
            return time >= TitleAnimationDuration ? SkipTitleAnimation() : SlideTitle(time / TitleAnimationDuration);
        case AnimationState::PlayingBackgroundAnimation:
            return time >= BackgroundAnimationDuration ? SkipBackgroundAnimation()
                                                       : SlideBackground(time / BackgroundAnimationDuration);
        case AnimationState::PlayingMedalsAnimation:
            return UpdateMedals();
        default:
            return;
    }
}
