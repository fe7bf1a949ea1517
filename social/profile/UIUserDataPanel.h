#pragma once
// Another player's profile. It asks the server for his record, and waits ten seconds for it.
#include <optional>
#include <string>

#include "protocol/user_data.h"
#include "ui/UIWindow.h"

class UIUserDataContent;
class UIUserDataHeader;

class UIUserDataPanel : public UIWindow {
public:
    engine::Ref<UIUserDataContent> userDataContent;
    engine::Ref<UIUserDataHeader> userDataHeader;

    void OnShow(const std::string& userId, bool hideNumber);  // without an id: the opponent of the last match
    void OnDataReceived(const vazizo::user_data& user);       // ignores records of other players
    void Signal_OnCloseRelease(bool force);
    void OnBackButtonAction() override { Signal_OnCloseRelease(false); }

protected:
    void OnLeft() override;

private:
    engine::Routine RequestData(bool hideNumber);

    std::string userId_;
    std::optional<vazizo::user_data> userData_;
    engine::RoutineHandle request_;
};
