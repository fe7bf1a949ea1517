#include "career/map/UIFriendsGroup.h"

#include <algorithm>
#include <utility>

#include "career/map/Career3DManager.h"
#include "career/map/QuantizedDragMovementFollower.h"
#include "career/map/UIFriendLabel.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "stage/effects/Billboard.h"
#include "ui/Show.h"

DESCRIBE(UIFriendsGroup) {
    FIELDS(mainLabel, poolPrefab, uiCombination2, uiCombination3, uiCombination4, uiCombination5, uiCombinationLeft,
           uiCombinationRight, uiCombinationCurrentStage, uiCombinationCurrentStageRight);
    type.Needs<Billboard>();
}

static constexpr size_t kMostFriendLabels = 5;

void UIFriendsGroup::OnCreate() {
    if (cam) return;  // Setup has called this already, while the pad was hidden
    initialPos_ = mainLabel->Owner().LocalPosition();
    cam = Career3DManager::Get()->career3DCamera->Get<engine::Camera>();
    Get<Billboard>()->camera = &cam->Owner();
}

void UIFriendsGroup::OnStart() {
    while (labelPool->size() < kMostFriendLabels) {
        engine::SceneObject* label = engine::World::Clone(*poolPrefab, &Career3DManager::Get()->Owner());
        label->SetActive(false);
        labelPool->emplace_back(label->Get<UIFriendLabel>());
    }
}

void UIFriendsGroup::Setup(const std::vector<vazizo::friend_progress>& friends, int id, int outsideLeft) {
    OnCreate();
    friends_ = friends;
    std::erase_if(friends_, [](const vazizo::friend_progress& progress) {
        return !progress.user_id || !PlayWithFriendsManager::Instance()->GetFriend(*progress.user_id);
    });
    screenX_ = ScreenX();
    if (outsideLeft >= -1 && outsideLeft <= 1) outsideLeft_ = outsideLeft == 0 ? screenX_ < 0.5f : outsideLeft == 1;
    Show(mainLabel, !friends_.empty());
    if (friends_.empty()) return CollapseImediate();

    Get<Billboard>()->EachFrame();
    currentID_ = id;
    mainLabel->Setup(this, friends_[0]);
    outside_ = friends_[0].stage == CareerManager::Instance()->GetCurrentStageId();
    mainLabel->Owner().SetLocalPosition(CollapsedPlace());
    wasClicked_ = false;
    if (collapsed_ || friends_.size() == 1) mainLabel->ToggleOtherFriends(friends_.size() > 1);
}

void UIFriendsGroup::OnFrame() {
    const bool isOpen = *currentOpened == currentID_;
    if (isOpen && *nextToOpen != -1 && *nextToOpen != currentID_ && !collapsing_) ForceCollapse();
    if (friends_.empty() || isOpen) return;
    if (const bool shows = *currentOpened == -1; shows != mainLabel->IsVisible()) mainLabel->ToggleVisibility(shows);
}

// --- Positions

float UIFriendsGroup::ScreenX() const {
    return cam->WorldToViewport(Owner().Position()).x;
}

const UIFriendsGroup::Combination& UIFriendsGroup::GetOutsideComination() const {
    const float x = wasClicked_ ? screenX_ : ScreenX();
    return x > 0.75f || (x >= 0.25f && outsideLeft_) ? uiCombinationCurrentStage : uiCombinationCurrentStageRight;
}

engine::Vector3 UIFriendsGroup::CollapsedPlace() const {
    return outside_ ? GetOutsideComination()[0] : initialPos_;
}

const UIFriendsGroup::Combination& UIFriendsGroup::OpenPlaces() const {
    if (outside_) return GetOutsideComination();
    const float x = ScreenX();
    if (x > 0 && x < 0.2f) return uiCombinationRight;
    if (x > 0.8f && x < 1) return uiCombinationLeft;
    const size_t count = friends_.size();
    return count <= 2 ? uiCombination2 : count == 3 ? uiCombination3 : count == 4 ? uiCombination4 : uiCombination5;
}

// Moves the main label to the first position, and the other labels that are shown to the next ones.
engine::Routine UIFriendsGroup::MoveLabels(Combination places, float seconds) {
    for (float t = 0; t < seconds;) {
        t += TimeManager::deltaTime();
        for (size_t i = 0; i < places.size() && i <= extraLabels_.size(); ++i) {
            engine::SceneObject& label = (i == 0 ? mainLabel : extraLabels_[i - 1])->Owner();
            label.SetLocalPosition(Lerp(label.LocalPosition(), places[i], t / seconds));
        }
        co_await engine::NextFrame();
    }
}

void UIFriendsGroup::MoveOutside(bool value) {
    if (!Owner().IsActive()) return;
    CollapseImediate();
    StartRoutine(StepAside(value));
}

engine::Routine UIFriendsGroup::StepAside(bool outside) {
    if (!outside) co_await engine::Seconds(0.5);
    outside_ = outside;
    engine::Routine move = MoveLabels(Combination(1, CollapsedPlace()), 0.5f);
    co_await move;
    mainLabel->ToggleBg(false);
}

// --- Opening

bool UIFriendsGroup::OnFirendLabelClick() {
    if (friends_.size() < 2 || *currentOpened == currentID_) return true;
    wasClicked_ = true;
    screenX_ = ScreenX();
    StopAllRoutines();
    StartRoutine(Open());
    return false;
}

bool UIFriendsGroup::CanShow() {
    *nextToOpen = currentID_;
    return *currentOpened == -1;
}

engine::Routine UIFriendsGroup::Open() {
    while (!CanShow()) co_await engine::NextFrame();
    *currentOpened = currentID_;
    collapsed_ = false;
    mainLabel->ToggleBg(true);
    mainLabel->ToggleOtherFriends(false);
    const Combination& places = OpenPlaces();
    for (size_t i = 1; i < std::min({places.size(), friends_.size(), labelPool->size()}); ++i) {
        UIFriendLabel* label = extraLabels_.emplace_back((*labelPool)[i]);
        label->Owner().SetParent(&Owner(), false);
        label->Owner().SetLocalRotation({});
        label->Owner().SetLocalPosition(CollapsedPlace());
        label->Owner().SetActive(true);
        label->Setup(this, friends_[i]);
    }
    engine::Routine move = MoveLabels(places, 0.25f);
    co_await move;
    *nextToOpen = -1;
}

// --- Closing

void UIFriendsGroup::ForceCollapse() {
    if (collapsed_) return;
    StopAllRoutines();
    StartRoutine(Collapse());
}

engine::Routine UIFriendsGroup::Collapse() {
    collapsing_ = collapsed_ = true;
    engine::Routine move = MoveLabels(Combination(kMostFriendLabels, CollapsedPlace()), 0.12f);
    co_await move;
    ReturnLabels();
}

void UIFriendsGroup::CollapseImediate() {
    StopAllRoutines();
    if (*nextToOpen == currentID_) *nextToOpen = -1;
    if ((collapsed_ && !collapsing_) || !mainLabel || !cam) return;
    mainLabel->Owner().SetLocalPosition(CollapsedPlace());
    ReturnLabels();
}

void UIFriendsGroup::ReturnLabels() {
    Career3DManager* map = Career3DManager::Get();
    for (UIFriendLabel* label : std::exchange(extraLabels_, {})) {
        Show(label, false);
        if (label && map) label->Owner().SetParent(&map->Owner(), false);
    }
    mainLabel->ToggleBg(false);
    mainLabel->ToggleOtherFriends(friends_.size() > 1);
    collapsed_ = true;
    collapsing_ = false;
    if (*currentOpened == currentID_) *currentOpened = -1;
    if (*nextToOpen == currentID_) *nextToOpen = -1;
}
