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
    const int movedBefore = std::exchange(movingFrames_, moves && !SDL_HasEvent(SDL_FINGERUP) ? movingFrames_ + 1 : 0);
    time_ = now_;  // a report may still come while these are read
    if (reports == 0) return;
    if (movedBefore > 1 && moves) screenInterval_ = interval_;  // of the frame before: the finger didn't stop in it
    interval_ = (now_ - before) / reports;
    if (movingFrames_ < 2)
        interval_ = std::min(interval_, screenInterval_);
    else
        screenInterval_ = std::min(interval_, screenInterval_);
    time_ = movedBefore > 0 ? before : now_ - reports * interval_;
}

double TouchClock::Next() {
    return time_ = std::min(time_ + interval_, now_);
}

}  // namespace engine
