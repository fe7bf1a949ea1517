#pragma once
// Counts down an offer of double gold.
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

class UIDoubleCash : public engine::Component {
public:
    engine::Ref<engine::Text> tfLabel, tfTimer;

    void Setup(double seconds);
    static std::string TimerText(int seconds);  // "1h 05m 09s"
    void OnFrame() override;

private:
    void FillTimer();

    int64_t end_ = 0;  // milliseconds of the wall clock; 0: it is over
};
