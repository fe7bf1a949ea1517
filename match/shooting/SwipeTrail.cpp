#include "match/shooting/SwipeTrail.h"

#include "core/TimeManager.h"
#include "engine/base/SmoothWay.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/LineRenderer.h"
#include "engine/draw/effects/TrailRenderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/shooting/GhostLineRenderer.h"

using engine::Vector2;

DESCRIBE(SwipeTrail) {
    FIELDS(touchLine, touchTrail, ghostLine, lineColor, showTrail);
}

static constexpr float kDepth = 0.33f;     // in front of the camera
static constexpr float kTrailStays = 5;    // seconds, longer than any swipe
static constexpr float kLineStays = 0.4f;  // seconds after the swipe
static constexpr float kLineFades = 0.2f;

void SwipeTrail::OnCreate() {
    Clear();
    if (ghostLine) ghostLine->ClearAndHide();
}

engine::Vector3 SwipeTrail::Place(Vector2 point) const {
    return Get<engine::Camera>()->ScreenToWorld({point, kDepth});
}

void SwipeTrail::Begin(Vector2 point) {
    if (!showTrail) return;
    StopAllRoutines();
    if (touchLine) {
        touchLine->SetColors(lineColor, lineColor);
        corners_ = {Place(point)};
        DrawLine();
    }
    if (touchTrail) {
        touchTrail->Owner().SetPosition(Place(point));
        touchTrail->Clear();
        touchTrail->time = kTrailStays;
    }
}

void SwipeTrail::Follow(Vector2 point, int corners) {
    if (!showTrail) return;
    if (touchLine) {
        corners_.resize(static_cast<size_t>(corners) + 1);
        corners_.back() = Place(point);
        DrawLine();
    }
    if (touchTrail) touchTrail->Owner().SetPosition(Place(point));
}

void SwipeTrail::End(Vector2 point, int corners) {
    if (!showTrail) return;
    Follow(point, corners + 1);
    FadeLine();
    if (touchTrail) StartRoutine(TrailFade());
}

void SwipeTrail::Straighten(Vector2 start, Vector2 end) {
    if (!showTrail || !touchLine) return;
    corners_ = {Place(start), Place(end)};
    DrawLine();
}

void SwipeTrail::DrawLine() {
    constexpr int steps = 4;  // from corner to corner
    touchLine->points.clear();
    for (int i = 0; i <= (static_cast<int>(corners_.size()) - 1) * steps; ++i)
        touchLine->points.push_back(engine::SmoothWay(corners_, static_cast<float>(i) / steps));
}

void SwipeTrail::Clear() {
    StopAllRoutines();
    if (touchLine) touchLine->points.clear();
    if (touchTrail) touchTrail->time = 0;
}

void SwipeTrail::FadeLine() {
    if (touchLine && !lineFade_.IsRunning()) lineFade_ = StartRoutine(LineFade());
}

engine::Routine SwipeTrail::LineFade() {
    if (touchLine->points.empty()) co_return;
    for (float left = kLineStays; left > 0; left -= TimeManager::deltaTime()) co_await engine::NextFrame();
    for (float left = kLineFades; left > 0; left -= TimeManager::deltaTime()) {
        engine::Color color = lineColor * (left / kLineStays);  // begins at one half, and fades out
        touchLine->SetColors(color, color);
        co_await engine::NextFrame();
    }
    if (ghostLine) ghostLine->CacheData(touchLine->points);
    touchLine->points.clear();
}

engine::Routine SwipeTrail::TrailFade() {
    while (touchTrail->time > 0.01f) {
        touchTrail->time *= 1 - engine::Clamp01(engine::Time::Delta() * 7);
        co_await engine::NextFrame();
    }
    touchTrail->time = 0;
}
