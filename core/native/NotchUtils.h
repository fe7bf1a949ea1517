#pragma once
// The notches in the phone's screen.
#include <vector>

class NotchUtils {
public:
    enum class NotchPosition { None, Top, Bottom, Right, Left };
    struct NotchData {
        int height = 0;  // pixels
        int width = 0;   // always 0: the phone doesn't report it
        NotchPosition position = NotchPosition::None;
    };

    static bool IsNotchActive();
    static std::vector<NotchData> GetNotchesData();
};
