#include "match/shooting/PlayerInputs.h"

#include <algorithm>
#include <utility>

#include "app/GameUtils.h"
#include "core/native/PluginsUtils.h"
#include "core/Order.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/InputUtils.h"
#include "match/shooting/SwipeTrail.h"
#include "match/Vazizo.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::Vector2;

DESCRIBE(PlayerInputs) {
    type.FrameOrder(FrameRank::SwipeInput);
    FIELDS(trail, inputsEnabled);
}

static constexpr float kTouchMaxDuration = 0.75f;
static constexpr float kHighestStart = 0.6f;    // share of the screen's height
static constexpr float kShortestSwipe = 0.08f;  // units
static constexpr float kFastSpeed = 0.95f;      // units a second
static constexpr float kStandingSpeed = 0.03f;
static constexpr float kFirstMove = 0.0005f;  // units
static constexpr float kSamePoint = 1e-5f;    // pixels

static double SwipeClock() {
    return engine::Time::SinceStartup() * engine::DeviceProfile::Current().swipePace;
}

// --- Enabling and disabling

void PlayerInputs::EnableInputs() {
    PluginsUtils::StartRegisterTouch();
    inputsEnabled = true;
}

void PlayerInputs::DisableInputs() {
    PluginsUtils::StopRegisterTouch();
    inputsEnabled = false;
    Forget();
    if (trail) trail->FadeLine();
}

void PlayerInputs::ResetInputs() {
    Forget();
    if (trail) trail->Clear();
}

void PlayerInputs::Forget() {
    isTouching = false;
    const bool isCutShort = std::exchange(finger_, -1) >= 0;
    if (isCutShort && trail) trail->FadeLine();
    if (GameplayManager* manager = isCutShort ? GameplayManager::Get() : nullptr) manager->OnEndTouch(false);
}

void PlayerInputs::Tell(TouchState state, bool good) {
    touchHandler.Invoke(state, good);
    touchEvent.Invoke(state, good);
}

// --- The finger

bool PlayerInputs::IsBlocked() const {
    if (!inputsEnabled || isTouchingUI) return true;
    const UIRoot* root = UIRoot::Instance();
    if (root && root->IngamePage && root->IngamePage->IsCountdownActive()) return true;
    const UIManager* screens = UIManager::Get();
    return screens && screens->FrontPopup();
}

void PlayerInputs::OnFrame() {
    if (IsBlocked()) {
        Forget();  // the finger isn't followed meanwhile, so its swipe ends
        return;
    }
    for (const engine::Touch& touch : engine::Input::Touches()) {
        using engine::TouchPhase;
        if (touch.phase == TouchPhase::Began) {
            if (finger_ >= 0 || touch.finger != 0 || GameUtils::IsPointerOverUIObject(touch.position) ||
                !startTouch(touch.position))
                continue;
            finger_ = touch.finger;
            Tell(TouchState::Start, true);
            if (GameplayManager* manager = GameplayManager::Get()) manager->OnStartTouch();
        } else if (touch.finger == finger_) {
            bool ended = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
            Follow(touch, ended);
            if (!ended && !ShouldEndTouch()) continue;
            finger_ = -1;
            endTouch(touch.position);
        }
    }
}

// The swipe's last point isn't one of its moves: endTouch() gets it.
void PlayerInputs::Follow(const engine::Touch& touch, bool ended) {
    const auto isNew = [this](Vector2 point) { return Distance(point, previous_) > kSamePoint; };
    if (touch.steps.empty() && !ended && isNew(touch.position)) updateTouch(touch.position);
    for (size_t i = 0; i + ended < touch.steps.size(); ++i) {
        const engine::Touch::Step& step = touch.steps[i];
        rested_ += step.seconds * engine::DeviceProfile::Current().swipePace;
        if (isNew(step.position)) updateTouch(step.position, std::exchange(rested_, 0.0f));
    }
}

// --- The swipe

bool PlayerInputs::startTouch(Vector2 position) {
    if (position.y > kHighestStart * engine::Screen::Size().y) return false;
    isTouching = true;
    start_ = previous_ = position;
    startTime_ = previousTime_ = SwipeClock();
    length_ = speedSum_ = rested_ = 0;
    sampleCount_ = fastCount_ = 0;
    hasMoved_ = false;
    if (trail) trail->Begin(position);
    return true;
}

void PlayerInputs::updateTouch(Vector2 position, float forcedDt) {
    const float dt = forcedDt == -1 ? static_cast<float>(SwipeClock() - previousTime_) : forcedDt;
    Vector2 fromStart = (position - start_) * InputUtils::screenToUnits();
    length_ = std::max(length_, fromStart.Length());
    if (dt > 0) {  // else the next point includes this movement
        if (hasMoved_) {
            AddSample(position, fromStart, dt);
        } else if (fromStart.Length() > kFirstMove) {
            hasMoved_ = true;
            startTime_ = previousTime_ + dt;
        }
        previous_ = position;
        previousTime_ += dt;
    }
    if (trail) trail->Follow(position, fastCount_);

    bool good = sampleCount_ > 0 && length_ > kShortestSwipe;
    if (GameplayManager* manager = GameplayManager::Get()) manager->OnExecTouch(good);
    Tell(TouchState::Exec, good);
}

void PlayerInputs::AddSample(Vector2 position, Vector2 fromStart, float dt) {
    if (sampleCount_ == static_cast<int>(samples_.size())) return;
    Vector2 step = (position - previous_) * InputUtils::screenToUnits();
    float speed = Vector2(step.x, std::max(step.y, 0.0f)).Length() / dt;
    samples_[static_cast<size_t>(sampleCount_++)] = {fromStart, speed, dt};
    speedSum_ += speed;
    if (speed > kFastSpeed) ++fastCount_;
}

void PlayerInputs::endTouch(Vector2 position) {
    isTouching = false;
    if (trail) trail->End(position, fastCount_);
    if (fastCount_ > 0)
        EndFast(position);
    else
        EndSlow(position);
}

// Average distance of the swipe's points from the straight line to its end, in units. Positive to the left.
float PlayerInputs::Bend(Vector2 end) const {
    Vector2 way = (end - start_).Normalized();
    float sum = 0;
    for (int i = 0; i < sampleCount_; ++i) {
        Vector2 point = samples_[static_cast<size_t>(i)].fromStart;
        sum += way.x * point.y - way.y * point.x;
    }
    return sum / static_cast<float>(sampleCount_);
}

void PlayerInputs::EndFast(Vector2 end) {
    if (length_ < kShortestSwipe) {
        sampleCount_ = fastCount_ = 0;
        return Finish(false);
    }
    float duration = 0;
    for (int i = 0; i < sampleCount_; ++i)
        if (const TouchSample& sample = samples_[static_cast<size_t>(i)]; sample.speed >= kStandingSpeed)
            duration += sample.dt;
    lastTouch = {start_, end, duration, length_, speedSum_, Bend(end) * Vazizo::lateralInputPower};
    Finish(true);
}

void PlayerInputs::EndSlow(Vector2 end) {
    Vector2 way = end - start_;
    if (way.Length() < kSamePoint) return Finish(false);
    // A short swipe is made longer, up to twice its length. In units, so that all screens play the same.
    float units = InputUtils::screenToUnits();
    float share = engine::Clamp01((way * units).SqrLength());
    end += way * (1 - share);
    if (trail) trail->Straighten(start_, end);

    way = (end - start_) * units;
    length_ = Vector2(way.x, std::max(way.y, 0.0f)).Length();
    float duration = std::max(static_cast<float>(SwipeClock() - startTime_), 1.0f / 60);
    speedSum_ = length_ / duration;
    lastTouch = {start_, end, duration, length_, speedSum_, 0};
    Finish(length_ > kShortestSwipe);
}

void PlayerInputs::Finish(bool good) {
    if (GameplayManager* manager = GameplayManager::Get()) manager->OnEndTouch(good);
    Tell(TouchState::End, good);
}

bool PlayerInputs::ShouldEndTouch() const {
    return hasMoved_ && SwipeClock() - startTime_ >= kTouchMaxDuration;
}

float PlayerInputs::GetCurrentTouchSpeed() const {
    return sampleCount_ > 0 ? speedSum_ / static_cast<float>(sampleCount_) : 0;
}
