#include <algorithm>
#include <cmath>

#include "app/GameUtils.h"
#include "core/TimeManager.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/BagZip.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "stage/lighting/LightingManager.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using namespace engine;

// ---- The match's camera

void UIOpenBagPage::PrepareStage() {
    constexpr float kBetweenBackgroundAndPages = 12;
    StateData& match = GameplayManager::Get()->GetStateData();
    Camera& camera = *match.cameraManager->cam();
    if (!cameraBefore_) cameraBefore_ = {camera.fieldOfView, camera.order};
    camera.SetEnabled(true);
    camera.clear = CameraClear::Nothing;
    camera.order = kBetweenBackgroundAndPages;
    camera.subject = stage;
    FitStage();
    match.cameraManager->shake()->ResetShake();
    match.DisablePlayerModels();
    match.lightManager->SetState(LightStates::Bags);
    Show(stage, true);
}

void UIOpenBagPage::OnSizeChanged() {
    if (cameraBefore_) FitStage();
}

void UIOpenBagPage::FitStage() const {
    Camera& camera = *CameraManager::Instance()->cam();
    camera.fieldOfView = camera.Aspect() < 0.5f ? 43 : 40;
    // On narrow screens the stage is further away, so that an opening bag and a turning card stay on the screen.
    constexpr float kNearest = 3.7f, kHalfWidth = 0.76f;  // smallest distance of the camera; what it must see there
    const float distance = kHalfWidth / (std::tan(camera.fieldOfView * kDegToRad / 2) * camera.Aspect());
    stage->SetLocalPosition({0, stage->LocalPosition().y, std::max(0.0f, distance - kNearest)});
    // Short screens have the cards further away and higher, so that the buttons have room below them.
    EquipTokensPositionsObj->SetLocalPosition(camera.Aspect() > 0.6f ? Vector3{0, 0.12f, -0.2f} : Vector3{0, 0, -0.5f});
}

void UIOpenBagPage::RestoreStage() {
    if (!cameraBefore_) return;
    Camera& camera = *CameraManager::Instance()->cam();
    if (!*FromLuckyShot) {  // the lucky shot goes on with this camera
        camera.fieldOfView = cameraBefore_->fieldOfView;
        camera.SetEnabled(false);
    }
    camera.clear = CameraClear::Skybox;
    camera.order = cameraBefore_->order;
    camera.subject = nullptr;
    cameraBefore_.reset();
}

// Moves the camera back to its start, in front of the closed bag.
void UIOpenBagPage::RewindCamera() {
    CameraManager& cameras = *CameraManager::Instance();
    cameras.SetState(CamStates::None);
    cameras.Get<ClipPlayer>()->Stop();
    cameras.Get<ClipPlayer>()->Sample("OpenBagCamera@", 0);
}

// ---- The bag

void UIOpenBagPage::ConfigureBagToOpen() {
    if (const auto next = *openBagSetupData ? (*openBagSetupData)->GetNextBagToOpen() : std::nullopt)
        *UIShopPopup::SelectedBagCategory = *next;
    bagCategory = *UIShopPopup::SelectedBagCategory;
    if (IsTimedBag(bagCategory))
        SetCheapBagAnimations();
    else
        SetNormalBagAnimations();
}

void UIOpenBagPage::SetNormalBagAnimations() {
    UseModel(*BagAnimNormal, ZipEffectNormal, StartTokenPosNormal,
             bagTextures.at(static_cast<size_t>(WithoutPromo(bagCategory))));
}

void UIOpenBagPage::SetCheapBagAnimations() {
    const size_t rank = bagCategory == BagCategory::timedVip ? 2 : bagCategory == BagCategory::timedPremium ? 1 : 0;
    UseModel(*BagAnimCheap, ZipEffectTimed, StartTokenPosCheap, timedBagTextures.at(rank));
}

void UIOpenBagPage::UseModel(Animator& model, SceneObject* zipEffect, SceneObject* start,
                             const std::shared_ptr<Texture>& texture) {
    BagAnim = &model;
    ZipEffect = zipEffect;
    StartTokenPos = start;
    for (const Animator* each : {BagAnimNormal, BagAnimCheap}) Show(each->Owner().Parent(), each == &model);
    model.Get<BagZip>()->cloth->OwnMaterial()->Set("_MainTex", texture);
}

void UIOpenBagPage::ResetBagAnim() {
    bagOpened = false;
    BagAnim->Play("Idle", 0, 0);
    BagAnim->Advance(0);
    BagAnim->Get<BagZip>()->Close();
    for (SceneObject* part : {BagGlow, ZipEffect, StartTokenPos}) Show(part, false);
    Show(handAnim, true);
    Show(tfOpenBag->Owner().Parent(), true);
}

void UIOpenBagPage::PlayBagAnim() {
    UISound::Play("menu_open_bag_zip");
    Show(BagAnim, true);
    BagAnim->CrossFadeIn("ZipOpenAnim", 0.12f);  // blends, since the closed bag sways
    BagAnim->Get<BagZip>()->Open();
    Show(ZipEffect, true);
    for (ParticleSystem* sparks : ZipEffect->GetAllBelow<ParticleSystem>()) sparks->Play();
}

// ---- The hand that shows the swipe

void UIOpenBagPage::UpdateHandHint() {
    if (handActivationTimer_ <= 0) return;
    const float passed = TimeManager::time() - handActivationTimer_;
    const bool isShown = handAnim->Owner().IsActiveSelf();
    if (isShown ? passed <= 0.7f : swipingBag_ || passed <= 1.5f) return;
    handActivationTimer_ = TimeManager::time();
    Show(handAnim, !isShown);
}

void UIOpenBagPage::StopHandHint() {
    handActivationTimer_ = -1;
    Show(handAnim, false);
}

// ---- The swipe

void UIOpenBagPage::OnSwipeBagBegin() {
    if (swipingBag_ || bagOpened) return;
    swipingBag_ = true;
    startSwipePos_ = currentSwipePos_ = Input::PointerPosition();
    startSwipeTime_ = TimeManager::time();
    accumulatedX_ = 0;
}

void UIOpenBagPage::OnSwipeMove() {
    if (!swipingBag_) return;
    accumulatedX_ += Input::PointerPosition().x - currentSwipePos_.x;
    currentSwipePos_ = Input::PointerPosition();

    const Camera& camera = *CameraManager::Instance()->cam();
    const BagZip& zip = *BagAnim->Get<BagZip>();
    const SceneObject& bag = *zip.slider->Parent();
    PullZip(accumulatedX_ /
            (camera.WorldToScreen(bag.ToWorld(zip.to)).x - camera.WorldToScreen(bag.ToWorld(zip.from)).x));
    if (std::abs(accumulatedX_) >= 0.13f * static_cast<float>(Screen::Width())) {
        OnSwipeBagEnd(false);
        return OpenBag();
    }
    if (!Input::PointerIsHeld()) OnSwipeBagEnd(true);
}

void UIOpenBagPage::PullZip(float share) const {
    BagAnim->Get<BagZip>()->Pull(share);
    if (share > 0)
        Show(BagGlow, true);
    else
        BagGlow->Get<ClipPlayer>()->Play("Dim");
}

void UIOpenBagPage::OnSwipeBagEnd(bool canOpenBag) {
    if (!swipingBag_) return;
    const Vector2 way = Input::PointerPosition() - startSwipePos_;
    const bool isFlick = way.x >= 0 && TimeManager::time() - startSwipeTime_ <= 0.5f &&
                         way.Length() > 0.35f * static_cast<float>(Screen::Width());
    Show(handAnim, false);
    ResetSwipeState();
    if (canOpenBag && isFlick) OpenBag();
}

void UIOpenBagPage::ResetSwipeState() {
    if (!std::exchange(swipingBag_, false)) return;
    startSwipePos_ = currentSwipePos_ = {};
    accumulatedX_ = 0;
    if (BagAnim) PullZip(0);
}
