#include "social/gifts/OnGiftAction.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/scene/PerRun.h"
#include "net/IConnectionStateListener.h"
#include "net/ServerConnection.h"
#include "protocol/gift_action.h"
#include "protocol/gift_action_result.h"
#include "protocol/gifting_exchange_party.h"
#include "protocol/req.h"
#include "social/gifts/VazizoGifts.h"

using vazizo::gift_action_type;

namespace {

class GiftActionConnectionStateListener final : public IConnectionStateListener {
    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool /*requested*/) override { OnGiftAction::ClearListeners(); }
};

GiftActionConnectionStateListener giftConnectionListener;
engine::PerRun<bool> giftConnectionListenerIsSubscribed;
engine::PerRun<std::vector<OnGiftAction::GiftActionResponseListener*>> giftActionListeners;

vazizo::gift_action GiftActionWith(gift_action_type type, const CoreUserDetails& other, uint32_t amount = 0) {
    return {.type = type,
            .other_party = vazizo::gifting_exchange_party{.user_id = other.Id, .display_name = other.DisplayName},
            .amount = amount};
}

std::optional<OnGiftAction::GiftActionResponse> GiftResponseOf(gift_action_type type) {
    using enum OnGiftAction::GiftActionResponse;
    switch (type) {
        case gift_action_type::send_gift:
            return SendGift;
        case gift_action_type::send_gift_request:
            return SendGiftRequest;
        case gift_action_type::consume_gift:
            return ConsumeGift;
        case gift_action_type::consume_gift_request:
            return ConsumeGiftRequest;
        default:
            return std::nullopt;
    }
}

}  // namespace

void OnGiftAction::SendGift(const std::string& recipientId) {
    Send(GiftActionWith(gift_action_type::send_gift, {recipientId, ""}));
}

void OnGiftAction::SendGiftRequest(const std::string& recipientId) {
    Send(GiftActionWith(gift_action_type::send_gift_request, {recipientId, ""}));
}

void OnGiftAction::ConsumeGift(const GiftData& gift) {
    Send(GiftActionWith(gift_action_type::consume_gift, gift.CoreDetails, gift.Amount));
}

void OnGiftAction::ConsumeGiftRquest(const GiftData& request) {
    Send(GiftActionWith(gift_action_type::consume_gift_request, request.CoreDetails));
}

void OnGiftAction::Send(const vazizo::gift_action& action) {
    ServerConnection::Instance()->SendRequest(
        {.type = vazizo::req::type_enum::gift_action_request, .gift_action_request_data = action}, false, false);
}

void OnGiftAction::AddListener(GiftActionResponseListener* listener) {
    if (!std::ranges::count(*giftActionListeners, listener)) giftActionListeners->push_back(listener);
}

void OnGiftAction::RemoveListener(GiftActionResponseListener* listener) {
    std::erase(*giftActionListeners, listener);
}

void OnGiftAction::ClearListeners() {
    giftActionListeners->clear();
}

void OnGiftAction::OnSessionStarted() {
    ClearListeners();
    if (!std::exchange(*giftConnectionListenerIsSubscribed, true))
        ServerConnection::Instance()->Subscribe(&giftConnectionListener);
}

void OnGiftAction::OnGiftActionRequestReceived(const vazizo::gift_action& action) {
    VazizoGifts* gifts = VazizoGifts::Instance();
    if (!gifts) return;
    if (action.type == gift_action_type::send_gift) gifts->OnNewGiftReceived(action);
    if (action.type == gift_action_type::send_gift_request) gifts->OnNewGiftRequestReceived(action);
}

void OnGiftAction::OnGiftActionResponseReceived(const vazizo::gift_action_result& result) {
    const std::optional<GiftActionResponse> response = GiftResponseOf(result.type);
    if (!response) return;
    using Status = vazizo::gift_action_result::status_type;
    VazizoGifts* gifts = VazizoGifts::Instance();
    const bool consumes =
        result.type == gift_action_type::consume_gift || result.type == gift_action_type::consume_gift_request;
    if (gifts && consumes && result.status == Status::internal_error && result.other_party)
        gifts->OnConsumeFailed(result.other_party->user_id.value_or(""));
    const bool success = result.status == Status::success;
    for (GiftActionResponseListener* listener : std::vector(*giftActionListeners))
        listener->OnGiftActionReceivedEvent(
            *response, success ? GiftActionResponseResult::Success : GiftActionResponseResult::Failure);
}
