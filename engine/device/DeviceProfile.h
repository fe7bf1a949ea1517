#pragma once
// The device as the game sees it. The same on every machine, so that runs can be repeated; only UseSystem() and the
// window set real values. Tests set what they like.
#include <cstdint>
#include <functional>
#include <string>

namespace engine {

enum class Platform { Desktop, Android, Ios };
enum class Reachability { None, Carrier, LocalNetwork };

class DeviceProfile {
public:
    static DeviceProfile& Current();

    Platform platform = Platform::Desktop;
    Reachability reachability = Reachability::LocalNetwork;  // not looked up: the game plays without a network too

    float screenInches = 4.9f;     // the screen's diagonal, whatever the window's size
    bool runsInBackground = true;  // losing the keyboard focus changes nothing
    std::string notches;           // JSON with the height in pixels by side: {"top": 80}; empty without any

    // A hand on a mouse takes longer than a thumb: the time of a striker's swipe is multiplied by this. The window
    // sets it at each press.
    static constexpr float kMousePace = 0.5f;
    float swipePace = 1;

    int memoryMegabytes = 4096;
    std::string applicationVersion = "1.0.0";
    int versionCode = 1;
    bool isDebugBuild;

    std::string locale = "en_US";
    std::string model = "Computer";
    std::string system = "Linux";
    std::string processor = "Processor";

    std::function<void(const std::string& address)> openAddress;  // opens a URL in another program; by default logs it

    DeviceProfile();
    float Dpi() const;             // of the screen
    std::string Language() const;  // the locale's two letters
    void UseSystem();              // takes locale, system and processor from the machine
    static int64_t UsedMemory();   // bytes that the program has allocated
};

}  // namespace engine
