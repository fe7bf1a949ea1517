#pragma once
// The back key, and the question whether to leave the game. The game's own handler derives from this and tells what the
// key does on each screen.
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
    virtual bool InputAreDisabled() = 0;  // then the key does nothing
    virtual bool ShouldSkipUpdate() = 0;  // the other way round: nothing is done in a frame for which it is false
    virtual void SetInputDisabled(bool isDisabled) = 0;  // while the phone shows something else
    virtual void OnQuitChosen() = 0;                     // the last work before the end
    virtual std::string GetQuitConfirmText() = 0;
    virtual std::string GetQuitNoText() = 0;
    virtual std::string GetQuitYesText() = 0;

private:
    void BeforeCreate() final;
    void HandleFocus();
    void onExitPopupClicked(const std::string& clickedButton);

    bool hasFocus_ = true;
};
