#pragma once
// Gifts from friends, and their requests for one.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "protocol/forward.h"

class VazizoGifts : public engine::Component {
public:
    static VazizoGifts* Instance();  // or none

    int ReceivedGiftsCount() const;
    int ReceivedRequestsCount() const;  // that the player can fulfil
    engine::Event<> UiRefreshRequestEvents;
    int GetInboxCount() const;

    bool FlowIsInProgress() const;
    void OnSessionStateReceived(const vazizo::session_state& data, bool isSuccessiveLoginWithNewUser);
};
