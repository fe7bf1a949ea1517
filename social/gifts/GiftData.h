#pragma once
// A gift of coins, a request for one, or a friend whom the game suggests for one.
#include <cstdint>
#include <string>

#include "protocol/forward.h"
#include "social/gifts/CoreUserDetails.h"

struct FacebookGiftObject;
struct FriendData;

struct GiftData {
    CoreUserDetails CoreDetails{};  // of the other player
    std::string FacebookId{};       // his, where it is known
    uint32_t Amount = 0;            // coins
    bool IsFreeGift = false;        // from the game's own account
    bool IsSuggestedGift = false;

    static GiftData CreateFree(const vazizo::gifting_exchange& exchange, const std::string& displayName);
    static GiftData Create(const vazizo::gifting_exchange& exchange);
    static GiftData Create(const CoreUserDetails& details, const FacebookGiftObject& appRequest);
    static GiftData CreateSuggestion(const FriendData& friendData);
    static GiftData CreateOnNewGiftReceived(const vazizo::gift_action& action);
    static GiftData CreateOnNewGiftRequestReceived(const vazizo::gift_action& action);

    bool IsValid() const { return IsFreeGift ? IsValidFreeGift() : HasIdAndName(); }
    bool IsValidFreeGift() const { return Amount != 0 && HasIdAndName(); }

    void UpdateWithAppRequestData(const FacebookGiftObject& appRequest);  // keeps a name that it has
    void UpdateWithFriendData(const FriendData& friendData);
    std::string ToString() const;

private:
    bool HasIdAndName() const { return !CoreDetails.Id.empty() && !CoreDetails.DisplayName.empty(); }
};
