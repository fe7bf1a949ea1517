#pragma once
// The names of the events in the game that offers can wait for:
//     RaisePromotionEvent(VazizoPromoEventIds::EVENT_PLAYER_LEVEL_UP_NUMBER, "7");
#include <string_view>

struct TierData;

// Sends the event to all promotion systems, if there are any. In its name, `value` replaces "$".
void RaisePromotionEvent(std::string_view name, std::string_view value = {});
// Raises the event for any match and, with a tier, also for the tier, for its kind of match, and for both together.
void RaiseMatchPromotionEvents(std::string_view name, const TierData* tier);
void RaiseMatchEndPromotionEvents(bool won, const TierData& tier);
void RaiseLevelUpPromotionEvents(int level);  // restarts the systems first: offers may depend on the level

struct VazizoPromoEventIds {
    using Name = const char*;

    // Of one offer; "$" is its id in capitals
    static constexpr Name EVENT_SPECIFIC_ACTIVATE_PROMO = "$_START_EVENT";
    static constexpr Name EVENT_SPECIFIC_KILL_PROMO = "$_KILL_EVENT";
    static constexpr Name EVENT_SPECIFIC_ALL_PURCHASES_COMPLETED = "$_ALL_PURCHASES_COMPLETED";

    // Purchases; "$" is the purchase id
    static constexpr Name EVENT_GENERIC_IN_APP_PURCHASE = "IN_APP_PURCHASE";
    static constexpr Name EVENT_SPECIFIC_IN_APP_PURCHASE = "IN_APP_PURCHASE_$";
    static constexpr Name EVENT_GENERIC_VIRTUAL_CURRENCY_PURCHASE = "VIRTUAL_CURRENCY_PURCHASE";
    static constexpr Name EVENT_SPECIFIC_VIRTUAL_CURRENCY_PURCHASE = "VIRTUAL_CURRENCY_PURCHASE_$";
    static constexpr Name EVENT_IS_PAYING_USER = "IS_PAYING_USER";
    static constexpr Name EVENT_IS_NONPAYING_USER = "IS_NONPAYING_USER";

    // The login
    static constexpr Name EVENT_SESSION_STARTED = "SESSION_STARTED";
    static constexpr Name EVENT_USER_LOGGED_IN = "USER_LOGGED_IN";
    static constexpr Name EVENT_USER_LOGGED_IN_AS_GUEST = "USER_LOGGED_IN_AS_GUEST";
    static constexpr Name EVENT_USER_LOGGED_IN_AS_FACEBOOK = "USER_LOGGED_IN_AS_FACEBOOK";
    static constexpr Name EVENT_USER_LOGGED_IN_IN_COUNTRY_CODE_X = "USER_LOGGED_IN_IN_COUNTRY_$";

    // Screens; "$" is the area of the shop, or BAGS or SPIN
    static constexpr Name EVENT_GENERIC_ENTER_SHOP = "ENTER_SHOP";
    static constexpr Name EVENT_SPECIFIC_ENTER_SHOP = "ENTER_SHOP_$";
    static constexpr Name EVENT_GENERIC_LEAVE_SHOP = "LEAVE_SHOP";
    static constexpr Name EVENT_SPECIFIC_LEAVE_SHOP = "LEAVE_SHOP_$";
    static constexpr Name EVENT_ENTER_CUSTOMIZE = "ENTER_CUSTOMIZE";
    static constexpr Name EVENT_LEAVE_CUSTOMIZE = "LEAVE_CUSTOMIZE";
    static constexpr Name EVENT_ENTER_FREE_CASH = "ENTER_FREE_CASH";
    static constexpr Name EVENT_LEAVE_FREE_CASH = "LEAVE_FREE_CASH";
    static constexpr Name EVENT_ENTER_PLAY_WITH_FRIENDS = "ENTER_PLAY_WITH_FRIENDS";
    static constexpr Name EVENT_LEAVE_PLAY_WITH_FRIENDS = "LEAVE_PLAY_WITH_FRIENDS";
    static constexpr Name EVENT_ENTER_LEADERBOARDS = "ENTER_LEADERBOARDS";
    static constexpr Name EVENT_LEAVE_LEADERBOARDS = "LEAVE_LEADERBOARDS";
    static constexpr Name EVENT_GENERIC_ENTER_MINIGAME = "ENTER_MINIGAME";
    static constexpr Name EVENT_SPECIFIC_ENTER_MINIGAME = "ENTER_MINIGAME_$";
    static constexpr Name EVENT_GENERIC_LEAVE_MINIGAME = "LEAVE_MINIGAME";
    static constexpr Name EVENT_SPECIFIC_LEAVE_MINIGAME = "LEAVE_MINIGAME_$";
    static constexpr Name EVENT_TIER_SELECTOR = "TIER_SELECTOR";
    static constexpr Name EVENT_TIER_SELECTOR_AD = "TIER_SELECTOR_AD";
    static constexpr Name EVENT_TIER_SELECTOR_SH = "TIER_SELECTOR_SH";

    // Matches; "$" is the id of the tier. AD are free kicks, SH races
    static constexpr Name EVENT_GENERIC_MATCH_STARTING = "MATCH_STARTING";
    static constexpr Name EVENT_GENERIC_MATCH_STARTED = "MATCH_STARTED";
    static constexpr Name EVENT_SPECIFIC_MATCH_STARTED = "MATCH_STARTED_$";
    static constexpr Name EVENT_GENERIC_AD_MATCH_STARTED = "AD_MATCH_STARTED";
    static constexpr Name EVENT_SPECIFIC_AD_MATCH_STARTED = "AD_MATCH_STARTED_$";
    static constexpr Name EVENT_GENERIC_SH_MATCH_STARTED = "SH_MATCH_STARTED";
    static constexpr Name EVENT_SPECIFIC_SH_MATCH_STARTED = "SH_MATCH_STARTED_$";
    static constexpr Name EVENT_GENERIC_MATCH_FINISHED = "MATCH_FINISHED";
    static constexpr Name EVENT_SPECIFIC_MATCH_FINISHED = "MATCH_FINISHED_$";
    static constexpr Name EVENT_GENERIC_AD_MATCH_FINISHED = "AD_MATCH_FINISHED";
    static constexpr Name EVENT_SPECIFIC_AD_MATCH_FINISHED = "AD_MATCH_FINISHED_$";
    static constexpr Name EVENT_GENERIC_SH_MATCH_FINISHED = "SH_MATCH_FINISHED";
    static constexpr Name EVENT_SPECIFIC_SH_MATCH_FINISHED = "SH_MATCH_FINISHED_$";
    static constexpr Name EVENT_GENERIC_MATCH_WON = "MATCH_WON";
    static constexpr Name EVENT_SPECIFIC_MATCH_WON = "MATCH_WON_$";
    static constexpr Name EVENT_GENERIC_AD_MATCH_WON = "AD_MATCH_WON";
    static constexpr Name EVENT_SPECIFIC_AD_MATCH_WON = "AD_MATCH_WON_$";
    static constexpr Name EVENT_GENERIC_SH_MATCH_WON = "SH_MATCH_WON";
    static constexpr Name EVENT_SPECIFIC_SH_MATCH_WON = "SH_MATCH_WON_$";
    static constexpr Name EVENT_GENERIC_MATCH_LOST = "MATCH_LOST";
    static constexpr Name EVENT_SPECIFIC_MATCH_LOST = "MATCH_LOST_$";
    static constexpr Name EVENT_GENERIC_AD_MATCH_LOST = "AD_MATCH_LOST";
    static constexpr Name EVENT_SPECIFIC_AD_MATCH_LOST = "AD_MATCH_LOST_$";
    static constexpr Name EVENT_GENERIC_SH_MATCH_LOST = "SH_MATCH_LOST";
    static constexpr Name EVENT_SPECIFIC_SH_MATCH_LOST = "SH_MATCH_LOST_$";

    // A new level, which is "$"
    static constexpr Name EVENT_PLAYER_LEVEL_UP = "PLAYER_LEVEL_UP";
    static constexpr Name EVENT_PLAYER_LEVEL_UP_NUMBER = "PLAYER_LEVEL_UP_$";
    static constexpr Name EVENT_PLAYER_EVEN_LEVEL_UP = "PLAYER_EVEN_LEVEL_UP";
    static constexpr Name EVENT_PLAYER_ODD_LEVEL_UP = "PLAYER_ODD_LEVEL_UP";

    // The game raises none of these; offers may
    static constexpr Name EVENT_SPECIFIC_WAKEUP_PROMO = "$_WAKEUP_EVENT";
    static constexpr Name EVENT_SPECIFIC_RESET_BADGE_END_TRIGGER = "$_BADGE_RESET_EVENT";
    static constexpr Name EVENT_TUTORIAL_FINISHED = "TUTORIAL_FINISHED";
    static constexpr Name EVENT_TUTORIAL_AD_FINISHED = "TUTORIAL_AD_FINISHED";
    static constexpr Name EVENT_TUTORIAL_SH_FINISHED = "TUTORIAL_SH_FINISHED";
    static constexpr Name EVENT_GENERIC_CLIENT_VERSION_UPDATED = "CLIENT_VERSION_UPDATED";
    static constexpr Name EVENT_SPECIFIC_CLIENT_VERSION_UPDATED = "CLIENT_VERSION_UPDATED_$";
    static constexpr Name EVENT_GET_BACK_TO_TIER = "BACK_TO_TIER_$";
    static constexpr Name EVENT_GENERIC_ACHIEVEMENT_DONE = "ACHIEVEMENT_DONE";
    static constexpr Name EVENT_SPECIFIC_ACHIEVEMENT_DONE = "ACHIEVEMENT_DONE_$";
};
