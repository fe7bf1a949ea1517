#pragma once
// The program under the driver: a clock that only steps move, a data folder that isn't the player's, and restarts. A
// restart replaces the process, so that nothing survives but the saved files, the clock and the script's progress.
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
    // From the first scene to the program's end; true when all steps held.
    bool Play(const std::string& firstScene, Window* window);

    static inline double dateShift = 0;  // seconds by which the date was set forth, or back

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
    double awake_ = 0;  // seconds since this process began,
    double away_ = 0;   // and those before it and in sleep
};

}  // namespace engine
