#pragma once
// The steps of the gift flows that talk to the server and to the social network.
#include <optional>
#include <vector>

#include "app/UserInfoUpdateHelper.h"
#include "net/IConnectionStateListener.h"
#include "services/platform/ChainedAction.h"
#include "services/platform/TimeOut.h"
#include "social/gifts/GiftData.h"
#include "social/gifts/OnGiftAction.h"
#include "social/gifts/types.h"

namespace gifts {
bool TellsCoinBalance(const vazizo::user_info_update& update);
void SetCoinBalance(int coins);
}  // namespace gifts

// Sends a message for each entry of a list, and waits for as many replies. If the server refuses a message, the flow
// fails, but its next steps still run. A time-out or a lost connection ends the flow.
class SendMessagesToServerAction : public ChainedAction,
                                   public OnGiftAction::GiftActionResponseListener,
                                   public UserInfoUpdateListener,
                                   public IConnectionStateListener,
                                   public TimeOut::Listener {
public:
    using Response = OnGiftAction::GiftActionResponse;

    ~SendMessagesToServerAction() override;

    void OnGiftActionReceivedEvent(Response response, OnGiftAction::GiftActionResponseResult result) override;
    void OnUserInfoUpdateReceived(const vazizo::user_info_update& update) override;
    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool requested) override;
    void OnTimeOut(const std::string& id) override;

protected:
    virtual Response GiftActionResponseToListenTo() const = 0;
    virtual bool ShouldWaitForUserInfoUpdates() const { return false; }  // each success brings a coin balance
    virtual void OnActionStart() = 0;
    virtual int GetNumMessagesToSend() const = 0;
    virtual void SendMessageToServer(int index) = 0;

    template <class Entry>
    std::vector<Entry> ReadList(const char* name) const {
        return actionParameters_.TryGetParamterValue(name, std::vector<Entry>{});
    }

private:
    struct UserInfoUpdateData {
        int NumEventsToExpect = 0;
        std::optional<int> HighestReceivedSoftCurrencyWallet{};
    };

    void RunAction(GenericParameters parameters, Continuation callback) override;
    void FinishIfAnswered();
    void Interrupt();
    void Finish();
    void StopListening();

    int numMessagesToSend_ = 0;  // replies that are still to come
    GenericParameters actionParameters_;
    Continuation actionCallback_;  // set while it runs
    UserInfoUpdateData userInfoUpdateData_;
    std::optional<TimeOut> timeout_;
};

class ServerSendGiftsAction : public SendMessagesToServerAction {
    Response GiftActionResponseToListenTo() const override { return Response::SendGift; }
    void OnActionStart() override;
    int GetNumMessagesToSend() const override { return static_cast<int>(recipientIds_.size()); }
    void SendMessageToServer(int index) override { OnGiftAction::SendGift(recipientIds_[index]); }

    gifts::UserIds recipientIds_;
};

class ServerSendGiftRequestsAction : public SendMessagesToServerAction {
    Response GiftActionResponseToListenTo() const override { return Response::SendGiftRequest; }
    void OnActionStart() override;
    int GetNumMessagesToSend() const override { return static_cast<int>(recipientIds_.size()); }
    void SendMessageToServer(int index) override { OnGiftAction::SendGiftRequest(recipientIds_[index]); }

    gifts::UserIds recipientIds_;
};

class ServerConsumeGiftsAction : public SendMessagesToServerAction {
    Response GiftActionResponseToListenTo() const override { return Response::ConsumeGift; }
    bool ShouldWaitForUserInfoUpdates() const override { return true; }
    void OnActionStart() override;
    int GetNumMessagesToSend() const override { return static_cast<int>(giftsList_.size()); }
    void SendMessageToServer(int index) override;

    std::vector<GiftData> giftsList_;
};

class ServerConsumeGiftRequestsAction : public SendMessagesToServerAction {
    Response GiftActionResponseToListenTo() const override { return Response::ConsumeGiftRequest; }
    void OnActionStart() override;
    int GetNumMessagesToSend() const override { return static_cast<int>(giftsList_.size()); }
    void SendMessageToServer(int index) override { OnGiftAction::ConsumeGiftRquest(giftsList_[index]); }

    std::vector<GiftData> giftsList_;
};

// These two send messages to the recipients on the social network. If that fails, the flow's outcome stays the same.
class FacebookSendGiftsAction : public ChainedAction {
    void RunAction(GenericParameters parameters, Continuation callback) override;
};

class FacebookSendGiftRequestsAction : public ChainedAction {
    void RunAction(GenericParameters parameters, Continuation callback) override;
};
