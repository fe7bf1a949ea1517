#include "engine/draw/HiddenPicture.h"

#include <ctime>

#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/program/Program.h"
#include "engine/scene/World.h"

namespace engine {

static int64_t frame = 0, lastWholeFrame = -1;
static bool isHidden = false, isWhole = true;
static double drawingStart = 0;  // milliseconds; 0 until something is drawn in this frame
static int unfinishedFrames = 0;

// Milliseconds of this thread only, so that other programs don't make the wait longer.
static double ProcessorTime() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

static const AtPhase endFrame(Phase::End, 0, [] {
    if (isWhole) lastWholeFrame = frame;
    unfinishedFrames = isWhole ? 0 : unfinishedFrames + 1;
    isHidden = false;
    isWhole = true;
    drawingStart = 0;
    ++frame;
});

void HiddenPicture::Hide() {
    isHidden = true;
}

bool HiddenPicture::IsWhole() {
    const bool isDrivenWindow = Program::IsDriven() && !Program::Options().headless;  // behaves as without a window
    if (!GraphicsDevice::IsOpen() || !GraphicsDevice::IsScreenWatched() || isDrivenWindow) return true;
    if (askedIn_ < 0) askedIn_ = frame;
    if (lastWholeFrame < askedIn_) return false;
    askedIn_ = -1;
    return true;
}

// Each unfinished frame gets a little more time than the last; otherwise a slow machine might never finish.
bool HiddenPicture::MayGoOn() {
    constexpr double kTime = 10, kGrowth = 1;  // milliseconds
    if (!isHidden) return true;
    if (drawingStart == 0) drawingStart = ProcessorTime();
    if (ProcessorTime() - drawingStart > kTime + kGrowth * unfinishedFrames) isWhole = false;
    return isWhole;
}

}  // namespace engine
