#include "social/gifts/GiftData.h"

#include "engine/base/Text.h"
#include "protocol/gift_action.h"
#include "protocol/gifting_exchange.h"
#include "protocol/gifting_exchange_party.h"
#include "services/platform/FacebookManager.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/types.h"

static CoreUserDetails DetailsOfParty(const vazizo::Nested<vazizo::gifting_exchange_party>& party) {
    return party ? CoreUserDetails{party->user_id.value_or(""), party->display_name} : CoreUserDetails{};
}

GiftData GiftData::CreateFree(const vazizo::gifting_exchange& exchange, const std::string& displayName) {
    GiftData gift = Create(exchange);
    gift.CoreDetails.DisplayName = displayName;
    gift.IsFreeGift = true;
    return gift;
}

GiftData GiftData::Create(const vazizo::gifting_exchange& exchange) {
    return {.CoreDetails = DetailsOfParty(exchange.other_party), .Amount = exchange.amount};
}

GiftData GiftData::Create(const CoreUserDetails& details, const FacebookGiftObject& appRequest) {
    return {.CoreDetails = details, .FacebookId = appRequest.FromUserId};
}

GiftData GiftData::CreateSuggestion(const FriendData& friendData) {
    return {.CoreDetails = friendData.CoreDetails,
            .FacebookId = friendData.StatusDetails.FacebookId,
            .IsSuggestedGift = true};
}

GiftData GiftData::CreateOnNewGiftReceived(const vazizo::gift_action& action) {
    GiftData gift{.CoreDetails = DetailsOfParty(action.other_party), .Amount = action.amount};
    if (const std::optional<FriendData> sender = FriendData::GetFriendById(gift.CoreDetails.Id)) {
        gift.CoreDetails.DisplayName = sender->CoreDetails.DisplayName;
        gift.FacebookId = sender->StatusDetails.FacebookId;
    }
    return gift;
}

GiftData GiftData::CreateOnNewGiftRequestReceived(const vazizo::gift_action& action) {
    return CreateOnNewGiftReceived(action);
}

void GiftData::UpdateWithAppRequestData(const FacebookGiftObject& appRequest) {
    FacebookId = appRequest.FromUserId;
    if (CoreDetails.DisplayName.empty()) CoreDetails.DisplayName = appRequest.FromUserName;
}

void GiftData::UpdateWithFriendData(const FriendData& friendData) {
    if (!friendData.StatusDetails.FacebookId.empty()) FacebookId = friendData.StatusDetails.FacebookId;
    if (!friendData.CoreDetails.DisplayName.empty()) CoreDetails.DisplayName = friendData.CoreDetails.DisplayName;
}

std::string GiftData::ToString() const {
    using gifts::FlagText;
    return engine::Str("\"CoreDetails: ", CoreDetails.ToString(), ", FacebookId: ", FacebookId, ", Amount: ", Amount,
                       ", IsFreeGift: ", FlagText(IsFreeGift), ", IsValid: ", FlagText(IsValid()),
                       ", IsValidFreeGift: ", FlagText(IsValidFreeGift()), "\"");
}
