#include "career/map/Career3DStageInstance.h"

#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/map/LinkPrizeItem.h"
#include "career/map/MapEffects.h"
#include "career/map/StateMaterialChanger.h"
#include "career/map/UICareer3DPage.h"
#include "career/map/UIFriendsGroup.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "stage/effects/Billboard.h"
#include "ui/shell/Click3DController.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIRoot.h"

using namespace engine;
using Pad = Career3DStageInstance;

DESCRIBE(Career3DStageInstance) {
    FIELDS(stateChanger, padlock, padlockAnimation, StageNumber, StageNumberText, billboards, glowPlane, currentFx);
    FIELDS(BronzeMedal, SilverMedal, GoldMedal, medalTrioLeft, medalDuoLeft, medalCenter, medalDuoRight,
           medalTrioRight);
    FIELDS(playerLabelPlaceholder, prizePlaceholderRight, prizePlaceholderLeft, friendsGroup);
    METHODS(Signal_OnSelected, GetState, Medals);
}

void Pad::Setup(std::shared_ptr<CareerStageData> stage, bool isCurrent, bool fakeNotPlayable, SceneObject& camera,
                int isLeft) {
    stageData = std::move(stage);
    Owner().SetName(Str("Stage", stageData->ID));
    Owner().SetLocalScale(stageData->scale);
    Get<Click3DController>()->referenceCamera = camera.Get<Camera>();
    StageNumberText->SetText(stageData->customTitleId.empty() ? Str(stageData->numIdx)
                                                              : Translate(stageData->customTitleId));

    const bool isLocked = fakeNotPlayable || !stageData->IsStagePlayable();
    ShowLocked(isLocked);
    SetState(isLocked ? StageState::Off : isCurrent ? StageState::Current : StageState::On);
    for (Billboard* billboard : billboards) {
        billboard->camera = &camera;
        billboard->EachFrame();
    }
    SetupMedals(isLocked ? 0 : stageData->stars);
    SetupFriends(isLeft);
}

void Pad::ShowLocked(bool locked) const {
    padlock->SetActive(locked);
    StageNumber->SetActive(!locked);
}

void Pad::SetState(StageState state) {
    PlayPadlockAnimation("Idle");
    stateChanger->ChangeState(state == StageState::Off ? 0 : 1);
    glowPlane->SetActive(state != StageState::Off);
    if (state == StageState::Current) {
        MapEffects::SetLooping(*currentFx, true);
        currentFx->SetLocalScale(Vector3::One());
    }
    currentFx->SetActive(state == StageState::Current);
}

void Pad::PlayPadlockAnimation(std::string_view clipName) const {
    if (!padlockAnimation) return;
    const ClipState* clip = padlockAnimation->Find(clipName);
    if (!clip && clipName == "Idle") clip = padlockAnimation->Find("Idle_3");
    if (!clip) clip = padlockAnimation->Find();
    if (clip) padlockAnimation->Play(clip->Name());
}

int Pad::GetState() const {
    return stateChanger->GetStateId();
}

int Pad::GetId() const {
    return stageData->ID;
}

CareerStageTypes Pad::GetStageType() const {
    return stageData->stageType;
}

void Pad::Signal_OnSelected() {
    UIRoot* menus = UIRoot::Instance();
    if (!UIRoot::InputsEnabled() || !UICareer3DPage::CanTap() || menus->Career3DPage->backButtonPressed) return;
    if (!stageData || !stageData->IsStagePlayable()) return;

    const CareerManager* progress = CareerManager::Instance();
    if (progress->Health < 1 && !progress->IsInfiniteMatchesActive()) return menus->ShowCareerRefillPanel(false);
    *UICareer3DPage::canTap = false;
    menus->ShowCareerTierPanel(stageData);
}

// ---- Friends

void Pad::SetupFriends(int isPrizeLeft) {
    if (!friendsGroup) return;
    const CareerManager::Friends friends = CareerManager::Instance()->GetFriendsAtStage(GetId());
    const bool shown = !friends.empty() && GetId() != 1;
    Show(friendsGroup, shown);
    if (shown) friendsGroup->Setup(friends, GetId(), isPrizeLeft);
}

void Pad::CollapseFriendGroup() {
    if (friendsGroup) friendsGroup->CollapseImediate();
}

void Pad::ToggleFriendLabelPosition() {
    if (friendsGroup && friendsGroup->Owner().IsActive())
        friendsGroup->MoveOutside(CareerManager::Instance()->IsStageSelected(GetId()));
}

// ---- Medals

void Pad::SetupMedals(int medals) {
    currentMedals_ = std::max(medals, 0);
    SetupMedalsPositions(medals);
    for (int i = 0; i < 3; ++i) AllMedals()[i]->SetActive(i < medals);
}

// Side by side, in the direction in which the player reads.
void Pad::SetupMedalsPositions(int medals) const {
    const Object slots[3][3] = {
        {medalCenter}, {medalDuoLeft, medalDuoRight}, {medalTrioLeft, medalCenter, medalTrioRight}};
    medals = std::min(medals, 3);
    for (int i = 0; i < medals; ++i) {
        const Object& slot = slots[medals - 1][RtlTextEx::IsCurrentLanguageRtl() ? medals - 1 - i : i];
        AllMedals()[i]->SetPosition(slot->Position());
        AllMedals()[i]->SetRotation(slot->Rotation());
    }
}

void Pad::AnimateMedalsReceived(int newMedals, Effect bronze, Effect silver, Effect gold) {
    SetState(StageState::On);
    StartRoutine(ReceiveMedals(std::min(newMedals, 3), {bronze, silver, gold}));
}

Routine Pad::ReceiveMedals(int newMedals, std::array<Effect, 3> effects) {
    static constexpr const char* kSounds[] = {"medal_bronze", "medal_silver", "medal_gold"};
    SetupMedals(currentMedals_);
    if (newMedals > currentMedals_) SetupMedalsPositions(newMedals);
    co_await Seconds(0.35);

    for (int i = currentMedals_; i < newMedals; ++i) {
        const Object medal = AllMedals()[i];
        const SceneObject& burst = effects[i]->Owner();
        MapEffects::PlayAt(*effects[i], medal->Position() + burst.Rotation() * (burst.Forward() * 2));
        co_await Seconds(0.1);
        GameAudioManager::Instance()->PlaySound(kSounds[i]);
        medal->SetActive(true);
        co_await Seconds(0.2);
        currentMedals_ = i + 1;
    }
    co_await Seconds(0.3);

    if (prizeItemIngame) {
        prizeItemIngame->AnimateTaking(0.5f);
        co_await Seconds(0.3);
    }
    OnMedalAnimationEnded.Invoke(GetId(), 0);
}

// ---- Changes of state

Routine Pad::Unlock(Effect effect, int step) {
    if (padlockAnimation) GameAudioManager::Instance()->PlaySound("menu_career_padlock_open");
    PlayPadlockAnimation("Open");
    co_await Seconds(0.4);
    MapEffects::PlayAt(*effect, Owner().Position());
    co_await Seconds(0.3);
    ShowLocked(false);
    SetState(StageState::On);
    OnUnlockAnimationEnded.Invoke(GetId(), step);
}

Routine Pad::BecomeCurrent() {
    MapEffects::SetLooping(*currentFx, true);
    currentFx->SetLocalScale(Vector3::One());
    currentFx->SetActive(true);
    co_await Seconds(1);
    SetState(StageState::Current);
}

Routine Pad::LeaveCurrent() {
    currentFx->SetActive(true);
    for (float t = 0; t < 1; t += TimeManager::deltaTime()) {
        currentFx->SetLocalScale(Vector3::One() * (1 - t));
        co_await NextFrame();
        MapEffects::SetLooping(*currentFx, false);
    }
    SetState(StageState::On);
}
