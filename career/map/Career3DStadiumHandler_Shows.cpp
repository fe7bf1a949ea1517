#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "career/map/Career3DComingSoon.h"
#include "career/map/Career3DManager.h"
#include "career/map/Career3DStadiumHandler.h"
#include "career/map/Career3DStageBlocker.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "stage/effects/ParticleSystemColorizer.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "ui/Show.h"

using namespace engine;
using Stadiums = Career3DStadiumHandler;

static constexpr int kToSignAnimation = 0, kFromSignAnimation = 1;

// ---- The sign where the map ends

void Stadiums::HideSigns() const {
    Show(careerStageBlocker_, false);
    Show(careerComingSoon_, false);
}

void Stadiums::SetStageLimitGfx() {
    if (chapters_.available.empty()) return;
    currentMaxChapter_ = chapters_.available.back();
    const bool isAllOpen = chapters_.unavailable.empty();
    if (isAllOpen && !careerComingSoon_)
        careerComingSoon_ = World::Clone(CareerComingSoonPrefab->Owner(), &Owner())->Get<Career3DComingSoon>();
    if (!isAllOpen && !careerStageBlocker_) {
        careerStageBlocker_ = World::Clone(CareerStageBlockerPrefab->Owner(), &Owner())->Get<Career3DStageBlocker>();
        careerStageBlocker_->OnAnimationEnded.Add(this, &Stadiums::CareerStageBlocker_OnAnimationEnded);
    }
    HideSigns();

    const Career3DStadium* last = allStadiums_.Find(currentMaxChapter_->ID);
    if (!last || !last->instantiatedStadium) return;
    const Career3DStadiumInstance& stadium = *last->instantiatedStadium;
    const SceneObject& place = *(last->isLeft ? stadium.blockerLeftPlaceholder : stadium.blockerRightPlaceholder);
    SceneObject& sign = isAllOpen ? careerComingSoon_->Owner() : careerStageBlocker_->Owner();
    sign.SetActive(true);
    sign.SetPosition(place.Position());
    sign.SetRotation(place.Rotation());
    if (isAllOpen) return careerComingSoon_->SetText(Translate("career_coming_soon"));
    careerStageBlocker_->SetMainText(Translate(signSaysOpen_ ? "backboard_unlocked" : "menu_requires"));
    careerStageBlocker_->Setup(chapters_.requiredStars);
}

// ---- Camera moves. One that has no view to go to ends at once.

bool Stadiums::MoveCamera(int animationId, int keyPositionId, float duration) {
    return movementHandler_->AnimateToKeyPosition(animationId, keyPositionId, true, duration, Drag::Ease::InOutSin);
}

void Stadiums::AnimateMoveToStage(int stageId) {
    if (!MoveCamera(kMoveAnimation, GetStadiumDragIdx(stageId), 1)) OnMoveAnimationEnded.Invoke();
}

void Stadiums::AnimateStageUnlocking(int medals, std::optional<int> nextStadiumId) {
    const auto open = GetStadiumChaptersAvailability(medals).available;
    const bool hasOpened = currentMaxChapter_ && !open.empty() && open.back() != currentMaxChapter_;
    const Career3DStadium* last = hasOpened ? allStadiums_.Find(currentMaxChapter_->ID) : nullptr;
    if (!last || last->nextStadiumViewId < 0) return OnUnlockStageAnimationEnded.Invoke();

    const int nextView = nextStadiumId ? GetStadiumDragIdx(*nextStadiumId) : -1;
    nextKeyPositionToGo_ = nextView >= 0 ? nextView : movementHandler_->GetCurrentKeyPosition();
    GameAudioManager::Instance()->PlaySound("menu_career_go_to_billboard");
    MoveCamera(kToSignAnimation, last->nextStadiumViewId, 0.8f);
}

void Stadiums::MovementHandler_OnAnimationEnded(int animationId, bool /*hasFinished*/) {
    if (animationId == kFromSignAnimation) return OnUnlockStageAnimationEnded.Invoke();
    if (animationId != kToSignAnimation) return OnMoveAnimationEnded.Invoke();

    if (!careerStageBlocker_ || !careerStageBlocker_->IsLive()) return ReturnFromSign(0.8f);
    GameAudioManager::Instance()->PlaySound("menu_career_unlocked", 1, true);
    signSaysOpen_ = true;
    careerStageBlocker_->AnimateMainText(Translate("backboard_unlocked"), OnTextInterpolatorFinished);
}

void Stadiums::OnTextInterpolatorFinished() {
    GameAudioManager::Instance()->StopSound("menu_career_unlocked");
    GameAudioManager::Instance()->PlaySound("menu_career_unlocked_end");
}

void Stadiums::CareerStageBlocker_OnAnimationEnded() {
    GameAudioManager::Instance()->PlaySound("menu_career_camera_back");
    Career3DManager::Get()->SetFakeVisualizedChapterValue();
    ReturnFromSign(2);
}

void Stadiums::ReturnFromSign(float duration) {
    if (!MoveCamera(kFromSignAnimation, nextKeyPositionToGo_, duration)) OnUnlockStageAnimationEnded.Invoke();
}

// ---- Fireworks

void Stadiums::StartFireworks(int stadiumId) {
    const Career3DStadium* stadium = allStadiums_.Find(stadiumId);
    if (!stadium || !FireworksPrefab || !stadium->instantiatedStadium) return;
    const auto& points = stadium->isLeft ? stadium->instantiatedStadium->leftFxTransforms
                                         : stadium->instantiatedStadium->rightFxTransforms;
    if (points.empty()) return;

    const auto look = StadiumPersonalization::Get()->GetCareerStadiumConfiguration(stadium->stadiumConfigurationId);
    for (SceneObject* point : points) {
        SceneObject* effect = World::Clone(FireworksPrefab->Owner(), point);
        effect->SetLocalPosition({});
        effect->SetRotation(point->Rotation());
        if (look)
            for (ParticleSystem* part : effect->GetAllBelow<ParticleSystem>(true))
                ParticleSystemColorizer::ReplaceChromakey(part, {1, 0, 0, 1}, look->particleTint);
        effect->SetActive(true);
        fireworks_.emplace_back(effect->Get<ParticleSystem>())->Play();
    }
    GameAudioManager::Instance()->PlaySound("menu_career_fireworks");
}

void Stadiums::StopAllFireworks() {
    GameAudioManager::Instance()->StopSound("menu_career_fireworks");
    for (ParticleSystem* effect : std::exchange(fireworks_, {})) {
        if (!effect) continue;
        effect->Stop();
        effect->Owner().Destroy();
    }
}
