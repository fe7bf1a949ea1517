#pragma once
// The back key, and the question whether to leave the game. The game's own handler derives from this and decides what
// the key does on each screen.
#include <string>

#include "engine/scene/Component.h"

class BackButtonManager : public engine::Component {
public:
    static BackButtonManager* Instance();  // the one created last, kept across scenes

    bool ShouldManageBackKeyEvents() const;  // the key went down in this frame
    void QuitGame();                         // asks first

    void OnFrame() override;

protected:
    virtual void HandleBackKeyPressed() = 0;
    virtual bool InputAreDisabled() = 0;                 // true: the key does nothing
    virtual bool ShouldSkipUpdate() = 0;                 // means the opposite: the frame is skipped if it is false
    virtual void SetInputDisabled(bool isDisabled) = 0;  // while the phone shows something else
    virtual void OnQuitChosen() = 0;                     // called before the game ends
    virtual std::string GetQuitConfirmText() = 0;
    virtual std::string GetQuitNoText() = 0;
    virtual std::string GetQuitYesText() = 0;

private:
    void BeforeCreate() final;
    void HandleFocus();
    void onExitPopupClicked(const std::string& clickedButton);

    bool hasFocus_ = true;
};
