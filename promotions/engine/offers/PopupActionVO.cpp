#include "promotions/engine/offers/PopupActionVO.h"

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/SavedState.h"
#include "promotions/engine/triggers/PromotionMultiEventVO.h"
#include "promotions/engine/triggers/WaitForEventTrigger.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kModelPackage, PopupActionParametersVO, PromoVO, target, tier, productId, transactionId, appId, url,
             urlAndroid, actionToken, promoParamSkinShopTabName);
VALUE_OBJECT(kModelPackage, PopupActionVO, PromoVO, type, actionType, successTrigger, failureTrigger, parameters,
             popUpActionDismissesPopup, popUpActionDeactivatesOffer, popUpActionKillsOffer);

static OutcomeEvents EventsOf(const WaitForEventTrigger* trigger) {
    const PromotionMultiEventVO* condition = trigger ? trigger->ActivationEvent() : nullptr;
    return condition ? OutcomeEvents{*condition->events, condition->activateOnFirstEvent} : OutcomeEvents();
}

// Once the offer listens to the triggers, resolve() must not replace them.
bool PopupActionVO::handleSpecialTypes(const std::string& fieldName, const Value&) {
    return successDelegateSelector && (fieldName == "successTrigger" || fieldName == "failureTrigger");
}

const PopupActionParametersVO& PopupActionVO::Parameters() const {
    static const PopupActionParametersVO none;
    return parameters ? *parameters : none;
}

void PopupActionVO::run(IPromotionActionDelegate* delegate) {
    if (!delegate) throw PromoError("Cannot continue without appropriate delegate defined");
    if (successTrigger) {
        successTrigger->reset();
        successTrigger->SetEnabled(true);
        promoSystem_->markDirty();  // the outcome may come in a later run
    }
    std::shared_ptr<PopupActionParametersVO> kept = parameters;  // the host may resolve the action and so replace them
    switch (delegate->executeAction(actionType, Parameters(), EventsOf(successTrigger.get()),
                                    EventsOf(failureTrigger.get()))) {
        case PROMOTION_ACTION_RETURN_TYPE_SUCCESS:
            return success();
        case PROMOTION_ACTION_RETURN_TYPE_FAILURE:
            return failure();
        case PROMOTION_ACTION_RETURN_TYPE_DELAYED_RESPONSE:
            return;
        default:
            throw PromoError("Return type unknown");
    }
}

void PopupActionVO::success() {
    reset();
    if (successDelegateSelector) successDelegateSelector(*this);
}

void PopupActionVO::failure() {
    reset();
    if (failureDelegateSelector) failureDelegateSelector(*this);
}

void PopupActionVO::reset() {
    for (WaitForEventTrigger* trigger : {successTrigger.get(), failureTrigger.get()}) {
        if (!trigger) continue;
        trigger->reset();
        trigger->SetEnabled(false);
    }
}

Value PopupActionVO::getState() const {
    ValueMap state;
    if (successTrigger) state.Set(SUCCESS_TRIGGER_STATE, successTrigger->getState());
    if (failureTrigger) state.Set(FAILURE_TRIGGER_STATE, failureTrigger->getState());
    return state;
}

void PopupActionVO::setState(const Value& state) {
    SavedState::Require(state);
    const Value &ofSuccess = state[SUCCESS_TRIGGER_STATE], &ofFailure = state[FAILURE_TRIGGER_STATE];
    if (successTrigger && !ofSuccess.IsNull()) successTrigger->setState(ofSuccess);
    if (failureTrigger && !ofFailure.IsNull()) failureTrigger->setState(ofFailure);
}

}  // namespace tessaron::promotionsystem
