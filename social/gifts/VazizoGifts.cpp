#include "social/gifts/VazizoGifts.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/GiftActions.h"
#include "ui/UIRoot.h"

DESCRIBE(VazizoGifts) {
    METHODS(GetInboxCount, FlowIsInProgress, SetServerPropertyGiftSuggestionsState);
}

VazizoGifts* VazizoGifts::Instance() {
    return static_cast<VazizoGifts*>(engine::instanceOf<GiftsManager>->Get());
}

void VazizoGifts::OnStart() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Subscribe(this);
}

void VazizoGifts::OnEnd() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Unsubscribe(this);
    GiftFlow::Shutdown();
}

int VazizoGifts::GetInboxCount() const {
    if (gifts::FriendsAreAwaited()) return 0;
    return static_cast<int>(GetAllReceivedGifts().size() + GetAllFulfillableGiftRequests().size() +
                            GetAllFulfillableGiftSuggestedRequests().size());
}

bool VazizoGifts::CanInteractWithUser(const std::string& userId, bool interactingWithRequest) const {
    return interactingWithRequest ? CanSendGiftRequestToUser(userId) : CanSendGiftToUser(userId);
}

int VazizoGifts::CooldownSeconds() const {
    constexpr int kDay = 86400;
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetGeneralParameter("giftCooldown", kDay) : kDay;
}

void VazizoGifts::RequestUiRefresh() {
    uiRefreshRequestEvents_.Notify(&UiRefreshRequestListener::OnUiRefreshRequested);
}

void VazizoGifts::OnFlowBegin(Flow flow) {
    flowIsInProgress_ = true;
    flowCollects_ = IsACollectingFlow(flow);
    UserInfoUpdateHelper::AddListener(this);
    flowEvents_.Notify(&FlowEventsListener::OnGiftFlowBegin, flow);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnGiftActionBegin();
}

void VazizoGifts::OnFlowEnd(Flow flow, bool success) {
    lastFlowSucceeded_ = success;
    ReleaseCoins();
    flowEvents_.Notify(&FlowEventsListener::OnGiftFlowEnd, flow, success);
    RequestUiRefresh();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnGiftActionEnd();
}

void VazizoGifts::OnGiftAlreadyConsumed() {
    UIRoot::Instance()->ShowFeedbackMessage(Translate("gifting_already_collected_message_label"),
                                            Translate("gifting_already_collected_message"), 0.58f);
}

void VazizoGifts::OnConnectionLost(bool /*requested*/) {
    ReleaseCoins();
}

// The balances after several gifts may come in any order, so the highest counts.
void VazizoGifts::OnUserInfoUpdateReceived(const vazizo::user_info_update& update) {
    if (!gifts::TellsCoinBalance(update)) return;
    heldBalance_ = std::max(update.final_amount, flowCollects_ ? heldBalance_.value_or(0) : 0);
}

// Sets the balance here too: coins may have come for another reason than a gift, or after the step that waited for
// them.
void VazizoGifts::ReleaseCoins() {
    flowIsInProgress_ = false;
    UserInfoUpdateHelper::RemoveListener(this);
    if (const std::optional<int> balance = std::exchange(heldBalance_, {})) gifts::SetCoinBalance(*balance);
}
