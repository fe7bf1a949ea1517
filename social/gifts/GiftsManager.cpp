#include "social/gifts/GiftsManager.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/PerRun.h"
#include "protocol/gifting_exchange.h"
#include "protocol/session_state.h"
#include "services/platform/FacebookManager.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/GiftSuggestions.h"
#include "social/gifts/OnGiftAction.h"
#include "ui/UIRoot.h"

static auto IsGiftOf(const std::string& userId) {
    return [&userId](const GiftData& gift) { return gift.CoreDetails.Id == userId; };
}

static bool IsCompleteGift(const GiftData& gift) {
    return gift.IsValid() && gift.Amount != 0;
}

// Calls `take` for each record in order, and removes those for which it returns true. Returns whether any was removed.
template <class Take>
static bool HandOverGifts(std::vector<GiftData>& list, Take take) {
    const size_t before = list.size();
    for (GiftData& gift : std::exchange(list, {}))
        if (!take(gift)) list.push_back(std::move(gift));
    return list.size() < before;
}

GiftsManager::GiftsManager() = default;
GiftsManager::~GiftsManager() = default;

void GiftsManager::OnCreate() {
    *engine::instanceOf<GiftsManager> = this;
    suggestions_ = std::make_unique<GiftSuggestions>(*this);
    GiftFlow::DefineCustomAction(GiftFlow::ACTION_UPDATE_GIFTS_COOLDOWNS,
                                 [this](const GenericParameters& parameters) { UpdateCooldownsAction(parameters); });
    GiftFlow::DefineCustomAction(GiftFlow::ACTION_RELOAD_GIFT_SUGGESTIONS,
                                 [this](const GenericParameters&) { TryReloadGiftSuggestions(); });
    GiftFlow::DefineCustomAction(GiftFlow::ACTION_EVALUATE_INCOMPLETE_ITEMS,
                                 [this](const GenericParameters&) { EvaluateIncompleteItems(); });
    GiftFlow::Initialize();
}

// ---- Queries

bool GiftsManager::CanSendGiftToUser(const std::string& userId) const {
    return gifts::Now() >= giftsCooldownTimeRecords_.GetRecordForKey(userId);
}

bool GiftsManager::CanSendGiftRequestToUser(const std::string& userId) const {
    return gifts::Now() >= giftRequestsCooldownTimeRecords_.GetRecordForKey(userId);
}

GiftsManager::Gifts GiftsManager::GetAllReceivedGifts() const {
    Gifts all = freeGifts_;
    for (const auto& [userId, gift] : giftsByUserId_) all.push_back(gift);
    return all;
}

GiftsManager::Gifts GiftsManager::GetAllFulfillableGiftRequests() const {
    Gifts all;
    for (const auto& [userId, request] : giftRequestsByUserId_)
        if (CanSendGiftRequestToUser(userId)) all.push_back(request);
    return all;
}

GiftsManager::Gifts GiftsManager::GetAllFulfillableGiftSuggestedRequests() const {
    return suggestions_->GetAllFulfillableGiftSuggestedRequests();
}

GiftsManager::UserIds GiftsManager::GetAllIdsOfGiftsToReturn() const {
    UserIds ids;
    for (const auto& [userId, gift] : giftsByUserId_)
        if (CanSendGiftToUser(userId)) ids.push_back(userId);
    return ids;
}

bool GiftsManager::UserIsContainedInAnyGiftsCollection(const std::string& userId) const {
    return giftsByUserId_.contains(userId) || giftRequestsByUserId_.contains(userId);
}

bool GiftsManager::IsGiftSuggestionEnabled() const {
    return suggestionsServerPropIsEnabled_ &&
           ConfigurationManager::Instance()->GetSocialParameter("fkGiftEnable", false);
}

bool GiftsManager::IsACollectingFlow(Flow flow) {
    return flow == Flow::AcceptGift || flow == Flow::AcceptGiftAndReturn || flow == Flow::AcceptAll;
}

bool GiftsManager::IsValidRequest(const GiftData& request) const {
    return request.IsValid() && CanSendGiftToUser(request.CoreDetails.Id);
}

const GiftData* GiftsManager::GetGiftSentByUser(const std::string& userId, uint32_t amount) const {
    const auto free = std::ranges::find_if(freeGifts_, [&](const GiftData& gift) {
        return gift.CoreDetails.Id == userId && (amount == 0 || gift.Amount == amount);
    });
    return free != freeGifts_.end() ? &*free : giftsByUserId_.Find(userId);
}

GiftData* GiftsManager::GetIncompleteWithUserId(const std::string& userId) {
    for (Gifts* list : {&incompleteGifts_, &incompleteGiftRequests_})
        if (const auto found = std::ranges::find_if(*list, IsGiftOf(userId)); found != list->end()) return &*found;
    return nullptr;
}

// ---- Flows

// Starts a flow, and returns the function that ends it. This function removes the consumed entries, also entries that
// the server says were consumed before.
GiftFlow::Completion GiftsManager::Begin(Flow flow, GiftFlow::AcceptAllData consumed, std::function<void()> onSuccess) {
    failedIds_.clear();
    OnFlowBegin(flow);
    return [this, flow, consumed = std::move(consumed), onSuccess = std::move(onSuccess)](GiftFlow::Outcome outcome) {
        const bool success = outcome == GiftFlow::Outcome::Success;
        if (success && onSuccess) onSuccess();
        auto isGone = [&](const GiftData& entry) {
            return outcome != GiftFlow::Outcome::Interrupted && !std::ranges::count(failedIds_, entry.CoreDetails.Id);
        };
        for (const GiftData& gift : consumed.giftsToConsume)
            if (isGone(gift)) RemoveGift(gift);
        for (const GiftData& request : consumed.giftRequestsToConsume)
            if (isGone(request)) RemoveGiftRequest(request);
        if (flow == Flow::AcceptGift && outcome == GiftFlow::Outcome::Refused) OnGiftAlreadyConsumed();
        OnFlowEnd(flow, success);
    };
}

void GiftsManager::AcceptGift(const std::string& senderId, uint32_t amount) {
    const GiftData* found = GetGiftSentByUser(senderId, amount);
    if (!found) return;
    const GiftData gift = *found;
    GiftFlow::AcceptGift(gift, Begin(Flow::AcceptGift, {.giftsToConsume = {gift}}, [this, gift] {
                             if (!gift.IsFreeGift) StartCooldowns(giftsCooldownTimeRecords_, {gift.CoreDetails.Id});
                         }));
}

void GiftsManager::AcceptGiftAndReturn(const std::string& senderId) {
    const GiftData* found = GetGiftSentByUser(senderId);
    if (!found) return;
    const GiftData gift = *found;
    GiftFlow::AcceptGiftAndReturn(gift, Begin(Flow::AcceptGiftAndReturn, {.giftsToConsume = {gift}}));
}

void GiftsManager::AcceptGiftRequest(const std::string& requesterId) {
    const GiftData* found = giftRequestsByUserId_.Find(requesterId);
    if (!found) return;
    const GiftData request = *found;
    GiftFlow::AcceptGiftRequest(request, Begin(Flow::AcceptGiftRequest, {.giftRequestsToConsume = {request}}));
}

void GiftsManager::AcceptGiftRequestSuggestion(const std::string& userId) {
    if (!suggestions_->GetGiftRequestSuggestionByUser(userId)) return;
    auto onSuccess = [this, userId] {
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnSendingSuggestedGifts(1);
        suggestions_->EvaluateNextGenerationDate();
        suggestions_->DeleteSuggestionDataForUser(userId);
    };
    GiftFlow::SendGifts({userId}, Begin(Flow::AcceptGiftRequestSuggestion, {}, onSuccess));
}

void GiftsManager::SendGifts(const UserIds& userIds) {
    GiftFlow::SendGifts(userIds, Begin(Flow::SendGifts));
}

void GiftsManager::RequestGifts(const UserIds& userIds) {
    GiftFlow::RequestGifts(userIds, Begin(Flow::RequestGifts));
}

void GiftsManager::AcceptAll() {
    const GiftFlow::AcceptAllData data = CreateAcceptAllData();
    const int suggested = static_cast<int>(GetAllFulfillableGiftSuggestedRequests().size());
    auto onSuccess = [this, suggested] {
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnSendingSuggestedGifts(suggested);
        if (suggested > 0) suggestions_->EvaluateNextGenerationDate();
        suggestions_->DeleteAllSuggestionsData();
    };
    GiftFlow::AcceptAll(data, Begin(Flow::AcceptAll, data, onSuccess));
}

GiftFlow::AcceptAllData GiftsManager::CreateAcceptAllData() const {
    GiftFlow::AcceptAllData data{GetAllReceivedGifts(), GetAllFulfillableGiftRequests(), GetAllIdsOfGiftsToReturn()};
    UserIds& recipients = data.userIdsToSendGiftsTo;
    for (const Gifts& requests : {data.giftRequestsToConsume, GetAllFulfillableGiftSuggestedRequests()})
        for (const GiftData& request : requests)
            if (!std::ranges::count(recipients, request.CoreDetails.Id)) recipients.push_back(request.CoreDetails.Id);
    return data;
}

void GiftsManager::StartCooldowns(TimeRecords& records, const UserIds& userIds) const {
    records.UpdateRecords(userIds, gifts::Now() + CooldownSeconds());
    records.PersistRecords();
}

void GiftsManager::UpdateCooldownsAction(const GenericParameters& parameters) {
    StartCooldowns(giftsCooldownTimeRecords_,
                   parameters.TryGetParamterValue(GiftFlow::PARAM_GIFTS_RECIPIENT_USER_IDS_LIST, UserIds{}));
    StartCooldowns(giftRequestsCooldownTimeRecords_,
                   parameters.TryGetParamterValue(GiftFlow::PARAM_GIFTS_REQUESTS_RECIPIENT_USER_IDS_LIST, UserIds{}));
}

void GiftsManager::TryReloadGiftSuggestions() {
    if (UIRoot::Instance()->sendGiftsPanel.IsActive()) return;
    suggestions_->LoadSuggestions();
    RequestUiRefresh();
}

// ---- Received gifts and requests

static void LoadGiftCooldowns(TimeRecords& records, const std::vector<vazizo::gifting_exchange>& sent) {
    for (const vazizo::gifting_exchange& exchange : sent)
        records.UpdateRecord(GiftData::Create(exchange).CoreDetails.Id, gifts::Now() + exchange.ttl_next);
    records.PersistRecords();
}

void GiftsManager::OnSessionStateReceived(const vazizo::session_state& data, bool isSuccessiveLoginWithNewUser) {
    Clear();
    OnGiftAction::OnSessionStarted();
    if (isSuccessiveLoginWithNewUser) {
        giftsCooldownTimeRecords_.Clear();
        giftRequestsCooldownTimeRecords_.Clear();
        suggestions_->OnSuccessiveLoginWithNewUser();
    }
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    for (const vazizo::gifting_exchange& exchange : data.last_received_gifts) {
        const GiftData gift = GiftData::Create(exchange);
        if (gift.CoreDetails.Id == configuration.GetFreeGiftUserId())
            freeGifts_.push_back(GiftData::CreateFree(exchange, configuration.GetFreeGiftDisplayName()));
        else
            AddGift(gift);
    }
    for (const vazizo::gifting_exchange& exchange : data.last_received_gift_requests)
        AddGiftRequest(GiftData::Create(exchange));
    LoadGiftCooldowns(giftsCooldownTimeRecords_, data.last_sent_gifts);
    LoadGiftCooldowns(giftRequestsCooldownTimeRecords_, data.last_sent_gift_requests);
}

// Gifts from the social network only add details to those from the server: coins come from the server alone.
void GiftsManager::OnPendingApprequestsResponse(const std::vector<FacebookGiftObject>& appGifts,
                                                const std::vector<FacebookGiftObject>& appGiftRequests) {
    engine::OrderedMap<std::string, CoreUserDetails> friendsByFacebookId;
    for (const FriendData& each : FriendData::GetAllFriends())
        if (!friendsByFacebookId.contains(each.StatusDetails.FacebookId))
            friendsByFacebookId.Set(each.StatusDetails.FacebookId, each.CoreDetails);

    for (const FacebookGiftObject& appGift : appGifts) {
        const CoreUserDetails* sender = friendsByFacebookId.Find(appGift.FromUserId);
        if (!sender) continue;
        GiftData* gift = giftsByUserId_.Find(sender->Id);
        if (!gift) gift = GetIncompleteWithUserId(sender->Id);
        if (gift) gift->UpdateWithAppRequestData(appGift);
    }
    UpdateIncompleteGifts();
    for (const FacebookGiftObject& appRequest : appGiftRequests)
        if (const CoreUserDetails* sender = friendsByFacebookId.Find(appRequest.FromUserId))
            AddGiftRequest(GiftData::Create(*sender, appRequest));
    EvaluateIncompleteItems();
    suggestions_->StartGiftSuggestions();
    RequestUiRefresh();
}

void GiftsManager::OnNewGiftReceived(const vazizo::gift_action& action) {
    AddGift(GiftData::CreateOnNewGiftReceived(action));
    RequestUiRefresh();
}

void GiftsManager::OnNewGiftRequestReceived(const vazizo::gift_action& action) {
    AddGiftRequest(GiftData::CreateOnNewGiftRequestReceived(action));
    RequestUiRefresh();
}

// ---- Lists of gifts and requests

void GiftsManager::AddGift(const GiftData& gift) {
    if (!IsCompleteGift(gift)) return incompleteGifts_.push_back(gift);
    const std::string& sender = gift.CoreDetails.Id;
    giftRequestsByUserId_.erase(sender);
    giftsByUserId_.Set(sender, gift);
    suggestions_->TryRemoveFromSuggestionsList(sender);
}

void GiftsManager::AddGiftRequest(const GiftData& request) {
    if (!IsValidRequest(request)) return incompleteGiftRequests_.push_back(request);
    const std::string& requester = request.CoreDetails.Id;
    if (giftsByUserId_.contains(requester)) return;
    giftRequestsByUserId_.Set(requester, request);
    suggestions_->TryRemoveFromSuggestionsList(requester);
}

// Free gifts all have the same sender, so the amount tells them apart.
void GiftsManager::RemoveGift(const GiftData& gift) {
    if (!gift.IsFreeGift)
        giftsByUserId_.erase(gift.CoreDetails.Id);
    else if (const auto found = std::ranges::find(freeGifts_, gift.Amount, &GiftData::Amount);
             found != freeGifts_.end())
        freeGifts_.erase(found);
}

// Fulfilling the request has started a cooldown, which has moved it to the incomplete ones.
void GiftsManager::RemoveGiftRequest(const GiftData& request) {
    giftRequestsByUserId_.erase(request.CoreDetails.Id);
    std::erase_if(incompleteGiftRequests_, IsGiftOf(request.CoreDetails.Id));
}

void GiftsManager::Clear() {
    ClearGiftsData();
    ClearIncompleteGiftsLists();
}

void GiftsManager::ClearGiftsData() {
    freeGifts_.clear();
    giftsByUserId_.clear();
    giftRequestsByUserId_.clear();
    suggestions_->ClearSuggestionsList();
}

void GiftsManager::ClearIncompleteGiftsLists() {
    incompleteGifts_.clear();
    incompleteGiftRequests_.clear();
}

void GiftsManager::UpdateIncompleteGifts() {
    UpdateGiftDataListWithFriendData(incompleteGifts_);
    UpdateGiftDataListWithFriendData(incompleteGiftRequests_);
}

void GiftsManager::UpdateGiftDataListWithFriendData(Gifts& list) {
    for (GiftData& gift : list)
        if (const std::optional<FriendData> known = FriendData::GetFriendById(gift.CoreDetails.Id))
            gift.UpdateWithFriendData(*known);
}

void GiftsManager::EvaluateIncompleteItems() {
    bool moved = PromoteCompletedGifts();
    moved |= PromoteCompletedRequests();
    moved |= DemoteStaleRequests();
    if (moved) RequestUiRefresh();
}

bool GiftsManager::PromoteCompletedGifts() {
    return HandOverGifts(incompleteGifts_, [&](const GiftData& gift) {
        if (!IsCompleteGift(gift) || giftsByUserId_.contains(gift.CoreDetails.Id)) return false;
        AddGift(gift);
        return true;
    });
}

bool GiftsManager::PromoteCompletedRequests() {
    return HandOverGifts(incompleteGiftRequests_, [&](const GiftData& request) {
        if (!IsValidRequest(request) || UserIsContainedInAnyGiftsCollection(request.CoreDetails.Id)) return false;
        AddGiftRequest(request);
        return true;
    });
}

bool GiftsManager::DemoteStaleRequests() {
    const GiftsByUser requests = giftRequestsByUserId_;
    for (const auto& [userId, request] : requests) {
        if (IsValidRequest(request)) continue;
        incompleteGiftRequests_.push_back(request);
        giftRequestsByUserId_.erase(userId);
    }
    return giftRequestsByUserId_.size() < requests.size();
}
