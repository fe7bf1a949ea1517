#pragma once
// The gifts and requests that wait for the player, the cooldowns towards his friends, and the start of every flow.
// All but the cooldowns is rebuilt with each session.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/storage/TimeRecords.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "protocol/forward.h"
#include "social/gifts/GiftData.h"
#include "social/gifts/GiftFlow.h"
#include "social/gifts/types.h"

class GiftSuggestions;

class GiftsManager : public engine::Component {
public:
    using Flow = gifts::Flow;
    using UserIds = gifts::UserIds;
    using Gifts = std::vector<GiftData>;

    GiftsManager();
    ~GiftsManager() override;
    void OnCreate() override;

    bool CanSendGiftToUser(const std::string& userId) const;
    bool CanSendGiftRequestToUser(const std::string& userId) const;
    Gifts GetAllReceivedGifts() const;  // the free ones first
    Gifts GetAllFulfillableGiftRequests() const;
    Gifts GetAllFulfillableGiftSuggestedRequests() const;
    UserIds GetAllIdsOfGiftsToReturn() const;
    bool UserIsContainedInAnyGiftsCollection(const std::string& userId) const;
    bool IsGiftSuggestionEnabled() const;
    static bool IsACollectingFlow(Flow flow);  // it brings coins

    // Each starts a flow. Those that accept one user's entry do nothing if there is none.
    void AcceptGift(const std::string& senderId, uint32_t amount = 0);  // the amount tells free gifts apart
    void AcceptGiftAndReturn(const std::string& senderId);
    void AcceptGiftRequest(const std::string& requesterId);
    void AcceptGiftRequestSuggestion(const std::string& userId);
    void SendGifts(const UserIds& userIds);
    void RequestGifts(const UserIds& userIds);
    void AcceptAll();

    void OnSessionStateReceived(const vazizo::session_state& data, bool isSuccessiveLoginWithNewUser);
    void OnPendingApprequestsResponse(const std::vector<FacebookGiftObject>& appGifts,
                                      const std::vector<FacebookGiftObject>& appGiftRequests);
    void OnNewGiftReceived(const vazizo::gift_action& action);
    void OnNewGiftRequestReceived(const vazizo::gift_action& action);
    void OnConsumeFailed(const std::string& userId) { failedIds_.push_back(userId); }  // it can be tried again
    void SetServerPropertyGiftSuggestionsState(bool isEnabled) { suggestionsServerPropIsEnabled_ = isEnabled; }
    void Clear();
    void UpdateIncompleteGifts();

    virtual int CooldownSeconds() const = 0;
    virtual void RequestUiRefresh() = 0;

protected:
    virtual void OnFlowBegin(Flow flow) = 0;
    virtual void OnFlowEnd(Flow flow, bool success) = 0;
    virtual void OnGiftAlreadyConsumed() = 0;

private:
    using GiftsByUser = engine::OrderedMap<std::string, GiftData>;

    GiftFlow::Completion Begin(Flow flow, GiftFlow::AcceptAllData consumed = {}, std::function<void()> onSuccess = {});
    GiftFlow::AcceptAllData CreateAcceptAllData() const;

    bool IsValidRequest(const GiftData& request) const;
    const GiftData* GetGiftSentByUser(const std::string& userId, uint32_t amount = 0) const;
    GiftData* GetIncompleteWithUserId(const std::string& userId);
    void AddGift(const GiftData& gift);
    void AddGiftRequest(const GiftData& request);
    void RemoveGift(const GiftData& gift);
    void RemoveGiftRequest(const GiftData& request);
    void ClearGiftsData();
    void ClearIncompleteGiftsLists();
    static void UpdateGiftDataListWithFriendData(Gifts& list);

    // The flows' steps
    void UpdateCooldownsAction(const GenericParameters& parameters);
    void TryReloadGiftSuggestions();
    void EvaluateIncompleteItems();
    bool PromoteCompletedGifts();  // these three return whether anything was moved
    bool PromoteCompletedRequests();
    bool DemoteStaleRequests();
    void StartCooldowns(TimeRecords& records, const UserIds& userIds) const;

    Gifts freeGifts_;
    GiftsByUser giftsByUserId_, giftRequestsByUserId_;         // nobody is in both: a gift supersedes a request
    Gifts incompleteGifts_, incompleteGiftRequests_;           // wait for a name, an amount or the end of a cooldown
    UserIds failedIds_;                                        // their entries stay after the flow
    TimeRecords giftsCooldownTimeRecords_{"gifts_cooldowns"};  // the time when the next one may be sent
    TimeRecords giftRequestsCooldownTimeRecords_{"gift_requests_cooldowns"};
    std::unique_ptr<GiftSuggestions> suggestions_;
    bool suggestionsServerPropIsEnabled_ = false;
};
