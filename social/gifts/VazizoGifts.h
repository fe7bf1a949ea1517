#pragma once
// The game's gifts manager. It notifies the screens of flows and changes, and keeps the player's coins unchanged while
// a flow (GiftFlow.h) runs.
#include <optional>

#include "app/UserInfoUpdateHelper.h"
#include "net/IConnectionStateListener.h"
#include "social/gifts/GiftsManager.h"
#include "social/gifts/ListenerHub.h"

class VazizoGifts : public GiftsManager, public IConnectionStateListener, public UserInfoUpdateListener {
public:
    using FlowEventsListener = gifts::FlowEventsListener;
    using UiRefreshRequestListener = gifts::UiRefreshRequestListener;
    using FlowEventsHanlder = ListenerHub<FlowEventsListener>;
    using UiRefreshRequestEventsHandler = ListenerHub<UiRefreshRequestListener>;

    static VazizoGifts* Instance();  // or nullptr

    void OnStart() override;
    void OnEnd() override;

    FlowEventsHanlder& FlowEvents() { return flowEvents_; }
    UiRefreshRequestEventsHandler& UiRefreshRequestEvents() { return uiRefreshRequestEvents_; }

    bool FlowIsInProgress() const { return flowIsInProgress_; }  // meanwhile ServerConnection doesn't set the coins
    bool LastFlowSucceeded() const { return lastFlowSucceeded_; }
    int GetInboxCount() const;  // 0 while the list of friends is being requested
    bool CanInteractWithUser(const std::string& userId, bool interactingWithRequest) const;

    int CooldownSeconds() const override;
    void RequestUiRefresh() override;

    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool requested) override;
    void OnUserInfoUpdateReceived(const vazizo::user_info_update& update) override;

private:
    void OnFlowBegin(Flow flow) override;
    void OnFlowEnd(Flow flow, bool success) override;
    void OnGiftAlreadyConsumed() override;
    void ReleaseCoins();

    FlowEventsHanlder flowEvents_;
    UiRefreshRequestEventsHandler uiRefreshRequestEvents_;
    bool flowIsInProgress_ = false, flowCollects_ = false, lastFlowSucceeded_ = true;
    std::optional<int> heldBalance_;  // the balance that the server has sent during the flow
};
