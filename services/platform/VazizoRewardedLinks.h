#pragma once
// Links that open the game and bring a prize.
#include <functional>

#include "engine/scene/Component.h"
#include "protocol/forward.h"

class VazizoRewardedLinks : public engine::Component {
public:
    static VazizoRewardedLinks* Instance();  // or none

    std::function<void()> showPopupAction;  // waits for the main page

    void ClearShowPopupAction() { showPopupAction = nullptr; }
    void OnSessionStateReceived();
    void OnServerCallback(const vazizo::user_info_update& update);
};
