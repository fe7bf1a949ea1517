#pragma once
// Gifts and requests for them, on their way to and from the server.
#include "protocol/forward.h"

class OnGiftAction {
public:
    static void OnGiftActionRequestReceived(const vazizo::gift_action& action);
    static void OnGiftActionResponseReceived(const vazizo::gift_action_result& result);
};
