#pragma once
// Where the phone's screen is cut into.
#include <vector>

class NotchUtils {
public:
    enum class NotchPosition { None, Top, Bottom, Right, Left };
    struct NotchData {
        int height = 0;  // pixels
        int width = 0;   // the phone doesn't tell
        NotchPosition position = NotchPosition::None;
    };

    static bool IsNotchActive();
    static std::vector<NotchData> GetNotchesData();
};
