#pragma once
// What the back key does in the game: it closes what is in front, or leaves the page. On the first pages it asks
// whether to quit. One instance lives for the whole run.
#include "core/native/BackButtonManager.h"

class ZidezoVuziDidezu : public BackButtonManager {
protected:
    void HandleBackKeyPressed() override;
    bool InputAreDisabled() override;
    bool ShouldSkipUpdate() override;
    void SetInputDisabled(bool isDisabled) override;
    void OnQuitChosen() override;
    std::string GetQuitConfirmText() override;
    std::string GetQuitNoText() override;
    std::string GetQuitYesText() override;

private:
    void LeavePage(engine::SceneObject& page);
    static void LeaveCupReward(engine::SceneObject& page);
    static void LeaveOpenBag(engine::SceneObject& page);
};
