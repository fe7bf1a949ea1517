#include "social/gifts/GiftFlow.h"

#include "config/ConfigurationManager.h"
#include "engine/base/Random.h"
#include "engine/scene/PerRun.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/GiftActions.h"

namespace {

struct GiftChains {
    engine::OrderedMap<std::string, CustomChainedAction::Action> customActionsByName;
    ChainedActionExecutor acceptGifts, acceptGiftsAndReturn, acceptGiftRequests, sendGifts, requestGifts, acceptAll;
};
engine::PerRun<GiftChains> giftChains;

template <const char* const& name>
struct NamedGiftStep : CustomChainedAction {
    NamedGiftStep() : CustomChainedAction(GiftFlow::GetCustomAction(name)) {}
};

template <class... Steps>
ChainedActionExecutor GiftChainOf() {
    ChainedActionExecutor chain;
    (chain.Add(std::make_shared<Steps>()), ...);
    return chain;
}

// The recipients under that name, and the social network's ids of those who are friends.
GenericParameters BagForRecipients(const char* name, const gifts::UserIds& userIds) {
    gifts::UserIds facebookIds;
    for (const std::string& userId : userIds)
        if (const std::optional<FriendData> known = FriendData::GetFriendById(userId))
            facebookIds.push_back(known->StatusDetails.FacebookId);
    GenericParameters bag;
    bag.AddParameter(name, userIds);
    bag.AddParameter(GiftFlow::PARAM_RECIPIENT_FACEBOOK_IDS_LIST, facebookIds);
    return bag;
}

}  // namespace

void GiftFlow::DefineCustomAction(const std::string& name, CustomChainedAction::Action action) {
    giftChains->customActionsByName.Set(name, std::move(action));
}

CustomChainedAction::Action GiftFlow::GetCustomAction(const std::string& name) {
    const CustomChainedAction::Action* action = giftChains->customActionsByName.Find(name);
    return action ? *action : [](const GenericParameters&) {};
}

void GiftFlow::Initialize() {
    using Send = ServerSendGiftsAction;
    using Consume = ServerConsumeGiftsAction;
    using ConsumeRequests = ServerConsumeGiftRequestsAction;
    using Cool = NamedGiftStep<ACTION_UPDATE_GIFTS_COOLDOWNS>;
    using Reload = NamedGiftStep<ACTION_RELOAD_GIFT_SUGGESTIONS>;
    using Evaluate = NamedGiftStep<ACTION_EVALUATE_INCOMPLETE_ITEMS>;
    using Tell = FacebookSendGiftsAction;
    GiftChains& chains = *giftChains;
    chains.acceptGifts = GiftChainOf<Consume>();
    chains.acceptGiftsAndReturn = GiftChainOf<Send, Consume, Cool, Reload, Evaluate, Tell>();
    chains.acceptGiftRequests = GiftChainOf<Send, ConsumeRequests, Cool, Reload, Evaluate, Tell>();
    chains.sendGifts = GiftChainOf<Send, Cool, Reload, Evaluate, Tell>();
    chains.requestGifts =
        GiftChainOf<ServerSendGiftRequestsAction, Cool, Reload, Evaluate, FacebookSendGiftRequestsAction>();
    chains.acceptAll = GiftChainOf<Send, ConsumeRequests, Consume, Cool, Evaluate, Tell>();
}

void GiftFlow::Shutdown() {
    *giftChains = {};
}

void GiftFlow::AcceptGift(const GiftData& gift, Completion completion) {
    GenericParameters bag;
    bag.AddParameter(PARAM_GIFTS_TO_CONSUME, std::vector{gift});
    SafeExecute(giftChains->acceptGifts, std::move(bag), std::move(completion));
}

void GiftFlow::AcceptGiftAndReturn(const GiftData& gift, Completion completion) {
    GenericParameters bag = BagForRecipients(PARAM_GIFTS_RECIPIENT_USER_IDS_LIST, {gift.CoreDetails.Id});
    bag.AddParameter(PARAM_GIFTS_TO_CONSUME, std::vector{gift});
    SafeExecute(giftChains->acceptGiftsAndReturn, std::move(bag), std::move(completion));
}

void GiftFlow::AcceptGiftRequest(const GiftData& request, Completion completion) {
    GenericParameters bag = BagForRecipients(PARAM_GIFTS_RECIPIENT_USER_IDS_LIST, {request.CoreDetails.Id});
    bag.AddParameter(PARAM_GIFT_REQUESTS_TO_CONSUME, std::vector{request});
    SafeExecute(giftChains->acceptGiftRequests, std::move(bag), std::move(completion));
}

void GiftFlow::SendGifts(const gifts::UserIds& userIds, Completion completion) {
    SafeExecute(giftChains->sendGifts, BagForRecipients(PARAM_GIFTS_RECIPIENT_USER_IDS_LIST, userIds),
                std::move(completion));
}

void GiftFlow::RequestGifts(const gifts::UserIds& userIds, Completion completion) {
    SafeExecute(giftChains->requestGifts, BagForRecipients(PARAM_GIFTS_REQUESTS_RECIPIENT_USER_IDS_LIST, userIds),
                std::move(completion));
}

void GiftFlow::AcceptAll(const AcceptAllData& data, Completion completion) {
    GenericParameters bag = BagForRecipients(PARAM_GIFTS_RECIPIENT_USER_IDS_LIST, data.userIdsToSendGiftsTo);
    bag.AddParameter(PARAM_GIFTS_TO_CONSUME, data.giftsToConsume);
    bag.AddParameter(PARAM_GIFT_REQUESTS_TO_CONSUME, data.giftRequestsToConsume);
    SafeExecute(giftChains->acceptAll, std::move(bag), std::move(completion));
}

void GiftFlow::SafeExecute(ChainedActionExecutor& executor, GenericParameters parameters, Completion completion) {
    LimitFacebookRecipientsToMaxAllowed(parameters);
    executor.Execute(std::move(parameters), [completion = std::move(completion)](const GenericParameters& bag) {
        if (!completion) return;
        if (bag.TryGetParamterValue(PARAM_INTERRUPTED, false)) return completion(Outcome::Interrupted);
        completion(bag.TryGetParamterValue(PARAM_SUCCESS, true) ? Outcome::Success : Outcome::Refused);
    });
}

void GiftFlow::LimitFacebookRecipientsToMaxAllowed(GenericParameters& parameters) {
    const int limit = std::max(0, ConfigurationManager::Instance()->GetGeneralParameter("inviteFriendsLimit", 50));
    gifts::UserIds ids = parameters.TryGetParamterValue(PARAM_RECIPIENT_FACEBOOK_IDS_LIST, gifts::UserIds{});
    while (std::ssize(ids) > limit)
        ids.erase(ids.begin() + engine::Random::Shared().Range(0, static_cast<int>(ids.size())));
    parameters.AddParameter(PARAM_RECIPIENT_FACEBOOK_IDS_LIST, std::move(ids));
}
