#pragma once
// What the player does with gifts runs as a chain of steps: requests to the server, the manager's bookkeeping, and last
// the message on the social network. A chain must have ended before it is started again.
#include <functional>
#include <string>
#include <vector>

#include "services/platform/ChainedAction.h"
#include "social/gifts/GiftData.h"
#include "social/gifts/types.h"

class GiftFlow {
public:
    // Steps that GiftsManager defines
    static constexpr const char* ACTION_UPDATE_GIFTS_COOLDOWNS = "update_gifts_cooldowns";
    static constexpr const char* ACTION_RELOAD_GIFT_SUGGESTIONS = "reload_gift_suggestions";
    static constexpr const char* ACTION_EVALUATE_INCOMPLETE_ITEMS = "evaluate_incomplete_items";
    // Parameters, which each step passes on to the next
    static constexpr const char* PARAM_SUCCESS = "success";  // true when absent
    static constexpr const char* PARAM_INTERRUPTED = "interrupted";
    static constexpr const char* PARAM_GIFTS_TO_CONSUME = "gifts_to_consume";
    static constexpr const char* PARAM_GIFT_REQUESTS_TO_CONSUME = "gift_requests_to_consume";
    static constexpr const char* PARAM_GIFTS_RECIPIENT_USER_IDS_LIST = "gifts_recipient_user_ids_list";
    static constexpr const char* PARAM_GIFTS_REQUESTS_RECIPIENT_USER_IDS_LIST = "gift_requests_recipient_user_ids_list";
    static constexpr const char* PARAM_RECIPIENT_FACEBOOK_IDS_LIST = "recipient_facebook_ids_list";

    enum class Outcome {
        Success,
        Refused,      // the server has said no to a message; the other steps have run
        Interrupted,  // time-out or lost connection; the steps after that were left out
    };
    using Completion = std::function<void(Outcome)>;

    struct AcceptAllData {
        std::vector<GiftData> giftsToConsume, giftRequestsToConsume;
        gifts::UserIds userIdsToSendGiftsTo;
    };

    static void DefineCustomAction(const std::string& name, CustomChainedAction::Action action);
    static CustomChainedAction::Action GetCustomAction(const std::string& name);  // or one that does nothing
    static void Initialize();  // builds the chains from the actions defined so far
    static void Shutdown();    // drops actions and chains; running chains never finish

    static void AcceptGift(const GiftData& gift, Completion completion);
    static void AcceptGiftAndReturn(const GiftData& gift, Completion completion);
    static void AcceptGiftRequest(const GiftData& request, Completion completion);
    static void SendGifts(const gifts::UserIds& userIds, Completion completion);
    static void RequestGifts(const gifts::UserIds& userIds, Completion completion);
    static void AcceptAll(const AcceptAllData& data, Completion completion);

    static void SafeExecute(ChainedActionExecutor& executor, GenericParameters parameters, Completion completion);
    static void LimitFacebookRecipientsToMaxAllowed(GenericParameters& parameters);  // drops some at random
};
