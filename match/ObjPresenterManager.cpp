#include "match/ObjPresenterManager.h"

#include <cmath>

#include "core/TimeManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"

DESCRIBE(ObjPresenterManager) {
    FIELDS(autoResetIfNotSwiping, swipeEnabled);
    METHODS(StartTouch, EndTouch);
}

static constexpr float kPatience = 4;             // seconds until it turns back
static constexpr float kDegreesPerPixel = 1.85f;  // within the steps below
static constexpr float kLargestStep = 9, kSmallestStep = 0.3f;
static constexpr float kLargestLead = 170;  // degrees ahead of the model, which always turns the shorter way round

ObjPresenterManager* ObjPresenterManager::Instance() {
    return *engine::instanceOf<ObjPresenterManager>;
}

void ObjPresenterManager::OnCreate() {
    *engine::instanceOf<ObjPresenterManager> = this;
    Owner().SetAsFirstSibling();
    Owner().SetActive(false);
}

void ObjPresenterManager::InitObject(engine::SceneObject* object) {
    Owner().SetActive(true);
    obj_ = object;
    initialRot_ = object->Rotation();
    ResetRotInstant();
}

void ObjPresenterManager::Reset() {
    Owner().SetActive(false);
    obj_ = nullptr;
    swiping_ = false;
}

void ObjPresenterManager::ResetSwipe() {
    currentRot_ = initialRot_;
    rotSpeed_ = 4;
    swiping_ = false;
}

void ObjPresenterManager::ResetRotInstant() {
    ResetSwipe();
    SetRotInstant();
}

void ObjPresenterManager::SetRotInstant() {
    if (obj_) obj_->SetRotation(currentRot_);
}

void ObjPresenterManager::StartTouch() {
    if (swiping_ || !swipeEnabled) return;
    lastMovePos_ = engine::Input::PointerPosition();
    swiping_ = true;
}

void ObjPresenterManager::EndTouch() {
    swiping_ = false;
    fromLastSwipeTime_ = TimeManager::time();
}

void ObjPresenterManager::OnFrame() {
    if (!obj_) return;
    if (autoResetIfNotSwiping && !swiping_ && TimeManager::time() - fromLastSwipeTime_ > kPatience) ResetSwipe();
    if (swiping_ && swipeEnabled) Drag();
    obj_->SetRotation(Slerp(obj_->Rotation(), currentRot_, engine::Time::Delta() * rotSpeed_));
}

void ObjPresenterManager::Drag() {
    for (const engine::Touch& touch : engine::Input::Touches()) {
        using engine::TouchPhase;
        if (touch.phase != TouchPhase::Moved && touch.phase != TouchPhase::Stationary) continue;
        for (const engine::Touch::Step& move : touch.Moves()) {
            float way = lastMovePos_.x - move.position.x;  // positive to the left
            float step = std::min(std::abs(way) * kDegreesPerPixel, kLargestStep);
            if (step < kSmallestStep) continue;
            lastMovePos_ = move.position;
            const auto next = engine::Quaternion::Euler(0, currentRot_.EulerAngles().y + (way > 0 ? step : -step), 0);
            if (Angle(obj_->Rotation(), next) < kLargestLead) currentRot_ = next;
        }
    }
}
