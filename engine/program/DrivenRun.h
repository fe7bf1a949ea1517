#pragma once
// The program under the driver: with a clock that moves only in steps, a data folder that isn't the player's, and
// restarts. These replace the process, so that only the saved files, the clock and the script's progress survive.
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Time.h"

namespace engine {

class Window;
class TemporaryData;

class DrivenRun : private ClockSource {
public:
    // Chooses the data folder, and takes over what the run before a restart has left.
    explicit DrivenRun(std::vector<std::string> arguments);
    ~DrivenRun() override;

    int Restarts() const { return static_cast<int>(handedOver_["restarts"].Integer()); }
    // Runs from the first scene to the program's end. True if no step failed.
    bool Play(const std::string& firstScene, Window* window);

    static inline double dateShift = 0;  // seconds by which the date was set forward; below 0: back

private:
    double Monotonic() override { return awake_; }
    double SinceBoot() override { return 1000 + away_ + awake_; }
    int64_t UnixMicroseconds() override;
    int LocalOffsetSeconds() override { return 0; }

    void Pass(double seconds, bool asleep);
    void Restart(const Json& progress, double seconds);

    std::vector<std::string> arguments_;
    Json handedOver_;
    std::unique_ptr<TemporaryData> ownData_;
    double awake_ = 0;  // seconds since this process began, without sleep
    double away_ = 0;   // seconds of earlier processes, and of sleep
};

}  // namespace engine
