#include "ui/shell/UI3DManagerBase.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "customization/figure/FigureInMenu.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "match/GameplayManager.h"
#include "match/shooting/LookAtShotPos.h"
#include "stage/animation/AnimatorHandler.h"

using engine::Clamp;
using engine::SceneObject;
using engine::Vector3;

DESCRIBE(UI3DManagerBase) {
    FIELDS(ui3dCameraGO, allScenes);
    METHODS(ShowScene, HideScene, PlayAnimation, SkipAnimation, GetActualScene);
}

static constexpr float kNarrowScreen = 9.0f / 16, kWideScreen = 3.0f / 4;  // width by height
static constexpr float kNarrowestAspect = 0.5f, kMoreForNarrowest = 6;     // degrees

void UI3DManagerBase::OnCreate() {
    ui3dCamera_ = ui3dCameraGO->Get<engine::Camera>();
    defaults_ = {false, ui3dCamera_->fieldOfView, ui3dCamera_->nearPlane, ui3dCamera_->farPlane, ui3dCamera_->viewport};
    PauseRendering();
}

const UI3DSceneDescriptor* UI3DManagerBase::Find(std::string_view sceneName) const {
    for (const UI3DSceneDescriptor& scene : allScenes)
        if (scene.SceneName == sceneName) return &scene;
    return nullptr;
}

Vector3 UI3DManagerBase::GetScreenRatioOffsettedPosition(const SceneObject& marker, const Vector3& offset) const {
    const float ratio = static_cast<float>(ui3dCamera_->PixelWidth()) / static_cast<float>(ui3dCamera_->PixelHeight());
    return marker.Position() + offset * engine::InverseLerp(kNarrowScreen, kWideScreen, ratio);
}

void UI3DManagerBase::PauseRendering() {
    if (!ui3dCameraGO->IsActiveSelf()) return;
    ui3dCameraGO->SetActive(false);
    cameraWasPaused_ = true;
}

void UI3DManagerBase::ResumeRendering() {
    if (std::exchange(cameraWasPaused_, false)) ui3dCameraGO->SetActive(true);
}

// --- Scenes

void UI3DManagerBase::ShowScene(const std::string& sceneName, bool forceExit,
                                bool dontPlayEnterAnimIfNoOtherSceneIsShowing) {
    ResumeRendering();
    const UI3DSceneDescriptor* scene = Find(sceneName);
    if (!scene) return;
    pendingShowScene_.clear();
    if (!HideScene(forceExit)) {
        pendingShowScene_ = sceneName;
        return;
    }
    actualScene_ = scene;
    PlaceCamera();
    for (const CharacterUI3DSceneData& character : scene->CharactersData)
        if (character.characterObject) Place(character);
    for (const ItemUI3DSceneData& item : scene->ItemsData)
        if (item.itemObject) Place(item);
    for (const ObjectDeactivation& object : scene->ObjectsDeactivation)
        if (object.deactivateAtStart && object.gameObject) object.gameObject->SetActive(false);
    ClearAnimations();
    if (!dontPlayEnterAnimIfNoOtherSceneIsShowing)
        Start(Stage::Entrance, [](const UI3DTweenAnimation& tween) { return tween.autoStartAtShow; });
}

void UI3DManagerBase::PlaceCamera() {
    ui3dCameraGO->SetPosition(actualScene_->CameraPosition->Position());
    ui3dCameraGO->SetRotation(actualScene_->CameraPosition->Rotation());
    SetLens();
    ui3dCameraGO->SetActive(true);
    cameraWasPaused_ = false;
}

void UI3DManagerBase::SetLens() {
    const CameraData& look = actualScene_->CameraSceneData.force ? actualScene_->CameraSceneData : defaults_;
    ui3dCamera_->fieldOfView = look.FieldOfView;
    ui3dCamera_->nearPlane = look.nearClippingPlane;
    ui3dCamera_->farPlane = look.farClippingPlane;
    ui3dCamera_->viewport = look.viewportRect;
    aspect_ = ui3dCamera_->Aspect();
    if (aspect_ <= kNarrowestAspect) ui3dCamera_->fieldOfView += kMoreForNarrowest;
}

void UI3DManagerBase::FollowScreen() {
    SetLens();
    for (const auto& [character, spot] : spots_)
        if (character->characterObject) character->characterObject->SetPosition(PositionOf(spot));
}

static void PlayState(const CharacterUI3DSceneData& character, const std::string& state) {
    if (state.empty()) return;
    if (character.characterAnimatorHandler)
        character.characterAnimatorHandler->PlayAnimation(state);
    else if (character.characterAnimator)
        character.characterAnimator->Play(state);
}

// Switches the character off and on, so that its animators start again. A visible figure blends on from its pose.
static void Restart(const CharacterUI3DSceneData& character, const std::string& state) {
    if (state.empty()) return;
    AnimatorHandler* figure = character.characterAnimatorHandler;
    if (figure && character.characterObject->IsActive())
        return figure->CrossFade(state, 0.2f / figure->MasterAnimator()->Current().length);
    character.characterObject->SetActive(false);
    character.characterObject->SetActive(true);
    PlayState(character, state);
}

static void SetInMenu(const SceneObject& character, bool isInMenu) {
    if (auto* head = character.Get<LookAtShotPos>()) head->SetEnabled(!isInMenu);
    if (auto* figure = character.Get<FigureInMenu>()) figure->SetShown(isInMenu);
}

void UI3DManagerBase::Place(const CharacterUI3DSceneData& character) {
    SceneObject& object = *character.characterObject;
    const Spot& spot = spots_[&character] = {character.desiredPosition, character.positionOffsetFor34};
    object.SetActive(false);
    object.SetPosition(PositionOf(spot));
    object.SetRotation(character.desiredPosition->Rotation());
    if (character.changeScaleAtStart) object.SetLocalScale(character.startScale);
    object.SetActive(true);
    PlayState(character, character.baseCharacterAnimationName);
    SetInMenu(object, true);
}

void UI3DManagerBase::Place(const ItemUI3DSceneData& item) const {
    SceneObject& object = *item.itemObject;
    const SceneObject& marker = *item.desiredPosition;
    if (item.parent) object.SetParent(item.parent, false);
    if (item.useLocalPosition)
        object.SetLocalPosition(marker.Position());
    else
        object.SetPosition(GetScreenRatioOffsettedPosition(marker, item.positionOffsetFor34));
    if (item.useLocalRotation)
        object.SetLocalRotation(marker.Rotation());
    else
        object.SetRotation(marker.Rotation());
    if (item.changeScale) object.SetLocalScale(item.startScale);
    object.SetActive(true);
    if (item.itemAnimator && !item.baseItemAnimationName.empty()) item.itemAnimator->Play(item.baseItemAnimationName);
}

bool UI3DManagerBase::HideScene(bool forceExit) {
    if (!actualScene_) return true;
    if (forceExit) {
        ClearAnimations();
        pendingCustomAnimations_.clear();
        PauseRendering();
    } else if (stage_ != Stage::Idle) {
        isHidePending_ = true;
        return false;
    } else {
        ClearAnimations();
        if (Start(Stage::Exit, [](const UI3DTweenAnimation& tween) { return tween.autoStartAtHide; })) {
            isHidePending_ = true;
            return false;
        }
    }
    EndScene();
    return true;
}

void UI3DManagerBase::EndScene() {
    stage_ = Stage::Idle;
    isHidePending_ = false;
    ui3dCameraGO->SetActive(false);
    cameraWasPaused_ = false;
    const UI3DSceneDescriptor& scene = *std::exchange(actualScene_, nullptr);
    spots_.clear();
    for (const CharacterUI3DSceneData& character : scene.CharactersData)
        if (character.characterObject) Release(character);
    for (const ItemUI3DSceneData& item : scene.ItemsData)
        if (item.itemObject) Release(item);
    for (const ObjectDeactivation& object : scene.ObjectsDeactivation)
        if (object.reActivateAfter && object.gameObject) object.gameObject->SetActive(true);
}

void UI3DManagerBase::Release(const CharacterUI3DSceneData& character) const {
    SceneObject& object = *character.characterObject;
    const GameplayManager* match = GameplayManager::Get();
    if (character.changeScaleAtEnd) object.SetLocalScale(character.endScale);
    if (character.hideAtTheEnd && !(match && match->IsGameStarted())) object.SetActive(false);
    SetInMenu(object, false);
}

void UI3DManagerBase::Release(const ItemUI3DSceneData& item) const {
    SceneObject& object = *item.itemObject;
    if (item.changeScale) object.SetLocalScale(item.endScale);
    if (item.parent) object.SetParent(Owner().Parent());
    if (item.hideAtTheEnd) object.SetActive(false);
}

// --- Animations

template <class Which>
bool UI3DManagerBase::Start(Stage stage, const Which& which) {
    std::vector<Running> animationSet;
    for (const CharacterUI3DSceneData& character : actualScene_->CharactersData)
        for (const UI3DTweenAnimation& tween : character.allAnimations)
            if (character.characterObject && which(tween))
                animationSet.push_back({&tween, &character, engine::Time::Now(), {}, {}, {}});
    if (animationSet.empty()) return false;
    stage_ = stage;
    InitActualAnimationSet(animationSet);
    animationsInPlay_.insert(animationsInPlay_.end(), animationSet.begin(), animationSet.end());
    return true;
}

void UI3DManagerBase::ClearAnimations() {
    animationsInPlay_.clear();
    animationsInPlayForcedCleared_ = true;
}

void UI3DManagerBase::InitActualAnimationSet(std::vector<Running>& animationSet) const {
    for (size_t i = animationSet.size(); i-- > 0;) {
        Running& running = animationSet[i];
        SceneObject& object = *running.character->characterObject;
        const UI3DTweenAnimation& tween = *running.tween;
        if (const SceneObject* from = tween.transformFrom) {
            object.SetPosition(GetScreenRatioOffsettedPosition(*from, tween.transformFromPositionOffsetFor34));
            object.SetLocalScale(from->LocalScale());
            object.SetRotation(from->Rotation());
        }
        running.position = object.Position();
        running.scale = object.LocalScale();
        running.rotation = object.Rotation();
        Restart(*running.character, tween.animatorAnimationAtStart);
    }
}

// Where an animation leads: to its own marker, or to the character's.
UI3DManagerBase::Spot UI3DManagerBase::TargetOf(const UI3DTweenAnimation& tween,
                                                const CharacterUI3DSceneData& character) {
    if (tween.transformTo) return {tween.transformTo, tween.transformToPositionOffsetFor34};
    return {character.desiredPosition, character.positionOffsetFor34};
}

void UI3DManagerBase::UpdateAnimation(const Running& running, float time) const {
    const UI3DTweenAnimation& tween = *running.tween;
    const float share =
        Vosk::Math::Easing::Ease(tween.easeType, Clamp(time, 0.0f, tween.duration), 0, 1, tween.duration);
    const Spot target = TargetOf(tween, *running.character);
    SceneObject& object = *running.character->characterObject;
    object.SetPosition(Lerp(running.position, PositionOf(target), share));
    object.SetRotation(Lerp(running.rotation, target.first->Rotation(), share));
    if (tween.canScale)
        object.SetLocalScale(
            Lerp(running.scale, tween.transformTo ? tween.transformTo->LocalScale() : Vector3::One(), share));
}

void UI3DManagerBase::FinalizeAnimation(const Running& running) {
    const Spot& spot = spots_[running.character] = TargetOf(*running.tween, *running.character);
    SceneObject& object = *running.character->characterObject;
    object.SetPosition(PositionOf(spot));
    object.SetRotation(spot.first->Rotation());
    Restart(*running.character, running.tween->animatorAnimationAtEnd);
    OnAnimationEnded.Invoke(this, {running.tween->animationId});
}

void UI3DManagerBase::OnFrame() {
    if (!animationsInPlay_.empty()) {
        animationsInPlayForcedCleared_ = false;
        const double now = engine::Time::Now();
        const float frame = TimeManager::deltaTime();
        for (size_t i = animationsInPlay_.size(); i-- > 0;) {
            if (i >= animationsInPlay_.size()) continue;  // a listener of OnAnimationEnded may have cleared them
            const Running running = animationsInPlay_[i];
            const float passed = now - running.startTime;
            if (running.tween->duration <= passed - frame) {
                animationsInPlay_.erase(animationsInPlay_.begin() + static_cast<std::ptrdiff_t>(i));
                FinalizeAnimation(running);
            } else if (passed >= 0) {
                UpdateAnimation(running, passed);
            }
        }
        if (animationsInPlay_.empty() && !animationsInPlayForcedCleared_) ActualAnimationSetEnded();
    }
    const bool isAtRest = actualScene_ && animationsInPlay_.empty() && ui3dCameraGO->IsActiveSelf();
    if (isAtRest && ui3dCamera_->Aspect() != aspect_) FollowScreen();
    if (!actualScene_ || !actualScene_->forceCharacterActive || actualScene_->CharactersData.empty()) return;
    const auto& characters = actualScene_->CharactersData;
    if (std::none_of(characters.begin(), characters.end(), [](const CharacterUI3DSceneData& character) {
            return character.characterObject && character.characterObject->IsActive();
        }))
        ShowScene(GetActualScene());
}

void UI3DManagerBase::ActualAnimationSetEnded() {
    const bool hasLeft = std::exchange(stage_, Stage::Idle) == Stage::Exit;
    if (!hasLeft && !isHidePending_) {
        for (const auto& [id, isSkipped] : std::exchange(pendingCustomAnimations_, {}))
            isSkipped ? SkipAnimation(id) : PlayAnimation(id);
        return;
    }
    isHidePending_ = false;
    if (!HideScene(hasLeft)) return;
    pendingCustomAnimations_.clear();
    if (!pendingShowScene_.empty()) ShowScene(std::exchange(pendingShowScene_, {}));
}

bool UI3DManagerBase::TakesRequests(const std::string& animationName) const {
    return actualScene_ && stage_ != Stage::Exit && !isHidePending_ && !animationName.empty();
}

bool UI3DManagerBase::PlayAnimation(const std::string& animationName, bool stopCurrent) {
    if (!TakesRequests(animationName)) return false;
    if (stage_ == Stage::Entrance) {
        pendingCustomAnimations_.emplace_back(animationName, false);
        return true;
    }
    if (stopCurrent) {
        animationsInPlay_.clear();
        stage_ = Stage::Idle;  // else, without an animation of this id, the stage would never end
    }
    return Start(Stage::Custom, [&](const UI3DTweenAnimation& tween) { return tween.animationId == animationName; });
}

bool UI3DManagerBase::SkipAnimation(const std::string& animationName) {
    if (!TakesRequests(animationName)) return false;
    if (stage_ == Stage::Entrance) {
        pendingCustomAnimations_.emplace_back(animationName, true);
        return true;
    }
    std::erase_if(animationsInPlay_,
                  [&](const Running& running) { return running.tween->animationId == animationName; });
    bool isFound = false;
    const UI3DSceneDescriptor* scene = actualScene_;
    for (const CharacterUI3DSceneData& character : scene->CharactersData)
        for (const UI3DTweenAnimation& tween : character.allAnimations) {
            if (tween.animationId != animationName || !character.characterObject) continue;
            isFound = true;
            FinalizeAnimation({&tween, &character, 0, {}, {}, {}});
        }
    if (stage_ == Stage::Custom && animationsInPlay_.empty()) ActualAnimationSetEnded();
    return isFound;
}
