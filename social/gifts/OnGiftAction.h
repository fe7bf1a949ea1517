#pragma once
// Sends gifts and requests for gifts to the server, and receives them. Replies aren't matched to the messages sent.
#include <string>

#include "protocol/forward.h"

struct GiftData;

class OnGiftAction {
public:
    enum class GiftActionResponse { SendGift, SendGiftRequest, ConsumeGift, ConsumeGiftRequest };
    enum class GiftActionResponseResult { Success, Failure };

    class GiftActionResponseListener {
    public:
        virtual void OnGiftActionReceivedEvent(GiftActionResponse response, GiftActionResponseResult result) = 0;

    protected:
        ~GiftActionResponseListener() = default;
    };

    static void SendGift(const std::string& recipientId);
    static void SendGiftRequest(const std::string& recipientId);
    static void ConsumeGift(const GiftData& gift);
    static void ConsumeGiftRquest(const GiftData& request);
    static void Send(const vazizo::gift_action& action);

    // Listeners are removed with each new session, and when the connection is lost.
    static void AddListener(GiftActionResponseListener* listener);
    static void RemoveListener(GiftActionResponseListener* listener);
    static void ClearListeners();
    static void OnSessionStarted();

    static void OnGiftActionRequestReceived(const vazizo::gift_action& action);  // pushed by the server
    static void OnGiftActionResponseReceived(const vazizo::gift_action_result& result);
};
