#include "physics/keeper/GoalkeeperInputs.h"

#include <algorithm>

#include "app/GameUtils.h"
#include "core/Order.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/TrailRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/InputUtils.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::Time;
using engine::Vector2;

DESCRIBE(GoalkeeperInputs) {
    type.FrameOrder(FrameRank::KeeperInput);
    FIELDS(showTrail, touchTrail);
}

static constexpr float kShortestSwipe = 0.01f;  // units
static constexpr float kFirstMove = 0.05f;      // units; starts the swipe of a finger that was already down
static constexpr float kTrailStays = 5;         // seconds, longer than any swipe

// A mouse button is pressed before the mouse moves, so its swipe begins with the movement. It ends as soon as its
// direction is clear, and counts as a flick.
static constexpr float kMouseMoves = 0.02f, kWayIsClear = 0.15f, kFlick = 0.6f;  // units
static constexpr float kMouseMaxDuration = 0.2f;

static bool IsMouse() {
    return engine::DeviceProfile::Current().swipePace < 1;
}

// Seconds by which a long frame shows a finger's movement later than a short one. Its swipe may be too early or late by
// that time, and ends earlier by it once the direction is clear.
static float Delay() {
    return std::max(Time::UnscaledStep() - 1.0f / 60, 0.0f);
}

// --- Enabling and disabling

void GoalkeeperInputs::EnableInputs() {
    startedSwipe = false;
    inputsEnabled = true;
}

void GoalkeeperInputs::DisableInputs() {
    if (startedSwipe && HasTrail()) StartRoutine(FadeTrail());  // the keeper has saved automatically
    inputsEnabled = startedSwipe = false;
    lastTouchId_ = -1;
}

void GoalkeeperInputs::ResetInputs() {
    StopAllRoutines();
    if (touchTrail) touchTrail->time = 0;
    lastTouchId_ = -1;
}

// --- The finger

bool GoalkeeperInputs::IsBlocked() const {
    if (!inputsEnabled) return true;
    const UIRoot* root = UIRoot::Instance();
    if (root && root->IngamePage && root->IngamePage->IsCountdownActive()) return true;
    const UIManager* screens = UIManager::Get();
    return screens && screens->FrontPopup();
}

void GoalkeeperInputs::OnFrame() {
    using engine::TouchPhase;
    if (lastTouchId_ >= 0 && !engine::Input::FindTouch(lastTouchId_)) {  // lifted while input was blocked
        startedSwipe = false;
        ResetInputs();
    }
    if (IsBlocked()) return;
    for (const engine::Touch& touch : engine::Input::Touches()) {
        if (touch.phase == TouchPhase::Began) {
            if (lastTouchId_ >= 0 || touch.finger != 0 || GameUtils::IsPointerOverUIObject(touch.position)) continue;
            startTouch(touch.position);
            lastTouchId_ = touch.finger;
            if (GameplayManager* manager = GameplayManager::Get()) manager->OnStartTouch();
        } else if (touch.finger == lastTouchId_) {
            updateTouch(touch.position);
            if (lastTouchId_ < 0 || (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled)) continue;
            endTouch(touch.position);
            lastTouchId_ = -1;
        }
    }
}

// --- The swipe

void GoalkeeperInputs::BeginAt(Vector2 point) {
    startedSwipe = startedSwipe || inputsEnabled;
    lastTouchStart_ = point;
    lastTouchLength_ = 0;
    touchStartTime_ = Time::SinceStartup();
}

void GoalkeeperInputs::startTouch(Vector2 point) {
    BeginAt(point);
    if (!HasTrail()) return;
    StopAllRoutines();
    MoveTrail(point, 0.3f);
    touchTrail->Clear();
    touchTrail->time = kTrailStays;
}

void GoalkeeperInputs::updateTouch(Vector2 point) {
    const float length = Distance(point, lastTouchStart_) * InputUtils::screenToUnits();
    lastTouchLength_ = std::max(lastTouchLength_, length);
    if (!startedSwipe && inputsEnabled && length > kFirstMove) BeginAt(point);
    if (!startedSwipe) return;
    if (HasTrail()) MoveTrail(point, 0.33f);
    if (IsMouse() && lastTouchLength_ < kMouseMoves) touchStartTime_ = Time::SinceStartup();
    const double lasts = Time::SinceStartup() - touchStartTime_;
    const bool isClear = lastTouchLength_ >= kWayIsClear;
    if (IsMouse() ? isClear || lasts >= kMouseMaxDuration : lasts + (isClear ? Delay() : 0) >= kTouchMaxDuration) {
        endTouch(point);
        lastTouchId_ = -1;
    }
    touchEvent.Invoke(TouchState::Exec, true);
}

void GoalkeeperInputs::endTouch(Vector2 point) {
    if (!inputsEnabled) return;
    startedSwipe = false;
    GameplayManager* manager = GameplayManager::Get();
    if (lastTouchLength_ < kShortestSwipe) {
        if (touchTrail) touchTrail->time = 0;
        if (manager) manager->OnEndTouch(false);
        return;
    }
    if (HasTrail()) StartRoutine(FadeTrail());
    const auto duration = static_cast<float>(Time::SinceStartup() - touchStartTime_);
    lastTouch = {lastTouchStart_, point, duration, lastTouchLength_, Delay()};
    if (IsMouse()) {
        lastTouch.length = std::max(lastTouchLength_, kFlick);
        lastTouch.allowance = duration;
    }
    touchEvent.Invoke(TouchState::End, true);
    if (manager && manager->IsGameStarted()) manager->OnEndTouch(true);
}

// --- The trail

void GoalkeeperInputs::MoveTrail(Vector2 point, float depth) {
    engine::SceneObject& trail = touchTrail->Owner();
    trail.SetPosition(trail.Parent()->Get<engine::Camera>()->ScreenToWorld({point, depth}));
}

engine::Routine GoalkeeperInputs::FadeTrail() {
    for (; touchTrail->time > 0.01f; co_await engine::NextFrame())
        touchTrail->time *= 1 - engine::Clamp01(4.8f * Time::UnscaledStep());
    touchTrail->time = 0;
}
