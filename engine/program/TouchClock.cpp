#include "engine/program/TouchClock.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/scene/Time.h"

namespace engine {

void TouchClock::BeginFrame() {
    SDL_PumpEvents();
    const double before = std::exchange(now_, Time::SinceStartup());
    const int reports = SDL_PeepEvents(nullptr, 0, SDL_PEEKEVENT, SDL_FINGERDOWN, SDL_FINGERMOTION);
    const bool moves = SDL_HasEvent(SDL_FINGERMOTION);
    const bool wasMoving = std::exchange(isMoving_, moves && !SDL_HasEvent(SDL_FINGERUP));
    time_ = now_;  // a report may still come while these are read
    if (reports == 0) return;
    const double last = std::exchange(interval_, (now_ - before) / reports);
    if (wasMoving && moves) screenInterval_ = std::min(interval_, last);  // the finger may have stopped in this frame
    if (!wasMoving || !isMoving_) interval_ = std::min(interval_, screenInterval_);
    time_ = wasMoving ? before : now_ - reports * interval_;
}

double TouchClock::Next() {
    return time_ = std::min(time_ + interval_, now_);
}

}  // namespace engine
