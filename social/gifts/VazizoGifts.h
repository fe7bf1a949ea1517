#pragma once
// Gifts from friends, and their requests for one.
#include "engine/scene/Event.h"
#include "engine/scene/Component.h"

class VazizoGifts : public engine::Component {
public:
    static VazizoGifts* Instance();  // or none

    int ReceivedGiftsCount() const;
    int ReceivedRequestsCount() const;  // that the player can fulfil
    engine::Event<> UiRefreshRequestEvents;
    int GetInboxCount() const;
};
