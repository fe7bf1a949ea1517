#pragma once
#include <string>
#include <vector>

// The phone's alert dialog, or the game's own where there is none. The answer is the native event "alertButtonClicked"
// with the text of the button.
class AlertViewBindings {
public:
    static void AlertBox(const std::string& title, const std::string& message, const std::string& button = "OK",
                         const std::vector<std::string>& otherButtons = {}, bool pausesGame = true) {
        OpenAndroidDialog(title, message, button, otherButtons, pausesGame);
    }
    static void OpenAndroidDialog(const std::string& title, const std::string& message, const std::string& button,
                                  const std::vector<std::string>& otherButtons, bool pausesGame);
};
