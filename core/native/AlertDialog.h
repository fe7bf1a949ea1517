#pragma once
// Asks the player a question where the phone has no dialog for it: the user interface shows it with a view of its own.
// The answer comes as from a phone: a frame later, as the native event "alertButtonClicked" with the button's text.
#include <functional>
#include <string>
#include <vector>

class AlertDialog {
public:
    struct Content {
        std::string title, message;
        std::string button;  // says no, or just closes it
        std::vector<std::string> otherButtons;
        bool pausesGame = true;
    };
    // Shows a dialog, in place of one that may still be open, and calls Answer() when a button is pressed.
    using View = std::function<void(const Content& content)>;
    static void SetView(View view);  // without one every question is answered with its first button

    static void Open(Content content);
    static void Answer(const std::string& button);
    static bool IsOpen();

    static void ScriptAnswer(const std::string& button);  // answers the next question, which is then not shown
};
