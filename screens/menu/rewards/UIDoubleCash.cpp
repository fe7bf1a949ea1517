#include "screens/menu/rewards/UIDoubleCash.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"

DESCRIBE(UIDoubleCash) {
    FIELDS(tfLabel, tfTimer);
    METHODS(Setup);
}

void UIDoubleCash::Setup(double seconds) {
    tfLabel->SetText("2x GOLD");
    end_ = engine::Time::UnixMilliseconds() + static_cast<int64_t>(seconds * 1000);
    FillTimer();
}

void UIDoubleCash::OnFrame() {
    if (end_) FillTimer();
}

void UIDoubleCash::FillTimer() {
    const int left = static_cast<int>((end_ - engine::Time::UnixMilliseconds()) / 1000);
    Show(tfTimer, left > 0);
    if (left > 0)
        tfTimer->SetText(TimerText(left));
    else
        end_ = 0;
}

std::string UIDoubleCash::TimerText(int seconds) {
    auto part = [](int number, const char* unit) { return engine::Str(number < 10 ? "0" : "", number, unit); };
    return (seconds >= 3600 ? engine::Str(seconds / 3600, "h ") : "") +
           (seconds >= 60 ? part(seconds / 60 % 60, "m ") : "") + part(seconds % 60, "s");
}
