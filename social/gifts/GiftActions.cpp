#include "social/gifts/GiftActions.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"
#include "social/gifts/GiftFlow.h"
#include "social/gifts/VazizoGifts.h"
#include "social/network/ZireriZadoruzi.h"

bool gifts::TellsCoinBalance(const vazizo::user_info_update& update) {
    return update.type == vazizo::user_info_update::type_enum::coins &&
           update.origin != vazizo::user_info_update::origin_enum::ads_reward;
}

void gifts::SetCoinBalance(int coins) {
    PlayerData& player = *PlayerData::Instance();
    player.userData.softCurrency = player.WithoutHeld(false, std::max(coins, 0));
}

// ---- The server

SendMessagesToServerAction::~SendMessagesToServerAction() {
    if (actionCallback_) StopListening();
}

void SendMessagesToServerAction::RunAction(GenericParameters parameters, Continuation callback) {
    OnGiftAction::AddListener(this);
    ServerConnection::Instance()->Subscribe(this);
    actionParameters_ = std::move(parameters);
    actionCallback_ = std::move(callback);
    OnActionStart();

    const int count = numMessagesToSend_ = GetNumMessagesToSend();
    userInfoUpdateData_ = {.NumEventsToExpect = ShouldWaitForUserInfoUpdates() ? count : 0};
    if (ShouldWaitForUserInfoUpdates()) UserInfoUpdateHelper::AddListener(this);
    timeout_.emplace("SendMessagesToServer", *VazizoGifts::Instance(), *this,
                     ConfigurationManager::Instance()->GetGeneralParameter("giftsServerMessagesTimeoutSeconds", 5.0f));
    timeout_->StartTimeOut();

    if (count == 0) return Finish();
    for (int i = 0; i < count && actionCallback_; i++) SendMessageToServer(i);
}

void SendMessagesToServerAction::OnGiftActionReceivedEvent(Response response,
                                                           OnGiftAction::GiftActionResponseResult result) {
    if (response != GiftActionResponseToListenTo()) return;
    if (result == OnGiftAction::GiftActionResponseResult::Failure) {
        actionParameters_.AddParameter(GiftFlow::PARAM_SUCCESS, false);
        userInfoUpdateData_.NumEventsToExpect--;
    }
    numMessagesToSend_--;
    FinishIfAnswered();
}

void SendMessagesToServerAction::OnUserInfoUpdateReceived(const vazizo::user_info_update& update) {
    if (!gifts::TellsCoinBalance(update)) return;
    std::optional<int>& highest = userInfoUpdateData_.HighestReceivedSoftCurrencyWallet;
    highest = std::max(highest.value_or(0), update.final_amount);
    userInfoUpdateData_.NumEventsToExpect--;
    FinishIfAnswered();
}

void SendMessagesToServerAction::FinishIfAnswered() {
    if (numMessagesToSend_ > 0 || userInfoUpdateData_.NumEventsToExpect > 0) return;
    if (const std::optional<int> coins = userInfoUpdateData_.HighestReceivedSoftCurrencyWallet)
        gifts::SetCoinBalance(*coins);
    Finish();
}

void SendMessagesToServerAction::OnConnectionLost(bool /*requested*/) {
    Interrupt();
}

// After a time-out, only a new session shows which of the messages the server has handled.
void SendMessagesToServerAction::OnTimeOut(const std::string& /*id*/) {
    Interrupt();
    if (!*ServerConnection::UseOfflineBackend) ServerConnection::Instance()->OnThreadEnded();
}

void SendMessagesToServerAction::Interrupt() {
    actionParameters_.AddParameter(GiftFlow::PARAM_SUCCESS, false);
    actionParameters_.AddParameter(GiftFlow::PARAM_INTERRUPTED, true);
    Abort();
    Finish();
}

void SendMessagesToServerAction::Finish() {
    StopListening();
    SafeCall(std::exchange(actionCallback_, {}), std::exchange(actionParameters_, {}));
}

void SendMessagesToServerAction::StopListening() {
    timeout_.reset();
    OnGiftAction::RemoveListener(this);
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Unsubscribe(this);
    UserInfoUpdateHelper::RemoveListener(this);
}

void ServerSendGiftsAction::OnActionStart() {
    recipientIds_ = ReadList<std::string>(GiftFlow::PARAM_GIFTS_RECIPIENT_USER_IDS_LIST);
    const int count = GetNumMessagesToSend();
    AchievementsManager::Instance()->AchievementEvent("gift", {{"count", count}, {"isSent", true}});
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->giftingData.OnSendingGifts(count);
}

void ServerSendGiftRequestsAction::OnActionStart() {
    recipientIds_ = ReadList<std::string>(GiftFlow::PARAM_GIFTS_REQUESTS_RECIPIENT_USER_IDS_LIST);
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->giftingData.OnRequestingGifts(GetNumMessagesToSend());
}

void ServerConsumeGiftsAction::OnActionStart() {
    giftsList_ = ReadList<GiftData>(GiftFlow::PARAM_GIFTS_TO_CONSUME);
}

void ServerConsumeGiftsAction::SendMessageToServer(int index) {
    const GiftData& gift = giftsList_[index];
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnAcceptingGift(gift.IsFreeGift, gift.Amount);
    OnGiftAction::ConsumeGift(gift);
}

void ServerConsumeGiftRequestsAction::OnActionStart() {
    giftsList_ = ReadList<GiftData>(GiftFlow::PARAM_GIFT_REQUESTS_TO_CONSUME);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnAcceptingRequests(GetNumMessagesToSend());
}

// ---- The social network

static engine::Routine CallAfterPatience(std::function<void()> callback) {
    constexpr float kPatienceSeconds = 10;
    co_await engine::Seconds(kPatienceSeconds);
    callback();
}

// Calls `goOn` once the network has answered, or after kPatienceSeconds.
static void SendGiftAppRequest(decltype(&FacebookManager::SendGiftFriends) send, const char* textKey,
                               const GenericParameters& bag, const ChainedAction::Continuation& goOn) {
    const gifts::UserIds ids = bag.TryGetParamterValue(GiftFlow::PARAM_RECIPIENT_FACEBOOK_IDS_LIST, gifts::UserIds{});
    ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (ids.empty() || !network) return goOn(bag);
    ServerConnection::Instance()->DisableConnectionTimeout();  // the network's dialog may stay open for long
    auto finish = [bag, goOn, hasFinished = std::make_shared<bool>(false)](auto&&...) {
        if (std::exchange(*hasFinished, true)) return;
        ServerConnection::Instance()->EnableConnectionTimeout();
        goOn(bag);
    };
    VazizoGifts::Instance()->StartRoutine(CallAfterPatience(finish));
    (network->*send)(Translate("gifting_fb_title"), Translate(textKey), ZireriZadoruzi::GiftObjectId(), ids, finish);
}

void FacebookSendGiftsAction::RunAction(GenericParameters parameters, Continuation callback) {
    SendGiftAppRequest(&FacebookManager::SendGiftFriends, "gifting_fb_send_message", parameters, callback);
}

void FacebookSendGiftRequestsAction::RunAction(GenericParameters parameters, Continuation callback) {
    SendGiftAppRequest(&FacebookManager::SendRequestGiftFriends, "gifting_fb_request_message", parameters, callback);
}
