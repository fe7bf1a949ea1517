#pragma once
#include "promotions/engine/config/PromoVO.h"
#include "promotions/engine/interfaces.h"

namespace tessaron::promotionsystem {

class WaitForEventTrigger;

enum class PopupActionReturnType { SUCCESS, FAILURE, DELAYED_RESPONSE, NUM };

inline const char* getTag(PopupActionReturnType type) {
    static constexpr const char* kTags[] = {"SUCCESS", "FAILURE", "DELAYED_RESPONSE", "NUM"};
    return kTags[static_cast<int>(type)];
}

class PopupActionParametersVO : public PromoVO {
public:
    static constexpr const char* TARGET_COIN_SHOP = "coinShop";
    static constexpr const char* TARGET_CASH_SHOP = "cashShop";
    static constexpr const char* TARGET_CUE_SHOP = "cueShop";
    static constexpr const char* TARGET_POWER_SHOP = "powerShop";
    static constexpr const char* TARGET_MINIGAMES_SHOP = "miniGameShop";
    static constexpr const char* TARGET_MATCH_TIERS = "matchTiers";
    static constexpr const char* TARGET_TOURNAMENT_TIERS = "tournamentTiers";

    std::string target;  // of a redirect
    int tier = -1;
    double productId = -1;  // of a transaction that has no `transactionId`
    std::string transactionId;
    std::string appId;
    std::string url, urlAndroid;
    std::string actionToken, promoParamSkinShopTabName;
};

// What a button of an offer's popup does. The host carries it out, and reports the outcome at once or by events.
class PopupActionVO : public PromoVO, public IPromotionAction {
public:
    static constexpr const char* ACTION_REDIRECT = PromotionClientActionType::TYPE_REDIRECT;
    static constexpr const char* ACTION_TRANSACTION = PromotionClientActionType::TYPE_PURCHASE;
    static constexpr const char* ACTION_DISMISS = PromotionClientActionType::TYPE_DISMISS;
    static constexpr const char* ACTION_STORE = PromotionClientActionType::TYPE_STORE;
    static constexpr const char* ACTION_URL = PromotionClientActionType::TYPE_URL;
    static constexpr const char* SUCCESS_TRIGGER_STATE = "successTriggerState";
    static constexpr const char* FAILURE_TRIGGER_STATE = "failureTriggerState";

    std::string type, actionType;
    std::shared_ptr<WaitForEventTrigger> successTrigger;
    std::shared_ptr<WaitForEventTrigger> failureTrigger;  // only names the events; it is never enabled
    std::shared_ptr<PopupActionParametersVO> parameters;
    // Used when the action succeeds at once. When the success is reported later, only the offer's own flags count.
    bool popUpActionDismissesPopup = false, popUpActionDeactivatesOffer = false, popUpActionKillsOffer = false;

    std::function<void(PopupActionVO&)> successDelegateSelector, failureDelegateSelector;  // set by the offer

    const PopupActionParametersVO& Parameters() const;  // the defaults when it has none
    void run(IPromotionActionDelegate* delegate) override;
    void success();
    void failure();
    void reset() override;  // also gives up waiting for an outcome
    Value getState() const override;
    void setState(const Value& state) override;

protected:
    bool handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) override;
};

}  // namespace tessaron::promotionsystem
