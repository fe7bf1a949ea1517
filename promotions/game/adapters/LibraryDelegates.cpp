#include "promotions/game/adapters/LibraryDelegates.h"

#include <algorithm>

namespace Brum_PromotionSystem {

library::PromotionActionDelegateReturnType LibraryActionDelegate::executeAction(
    const std::string& type, const library::PopupActionParametersVO& parameters, const library::OutcomeEvents&,
    const library::OutcomeEvents&) {
    using enum library::PromotionActionDelegateReturnType;
    std::string parameter = LibraryUtils::ActionParameter(type, parameters);
    auto pressed = std::ranges::find_if(triggeredActions_, [&](const PopupAction& action) {
        return !type.empty() && action.Type() == type && action.Parameter() == parameter;
    });
    if (pressed == triggeredActions_.end()) return PROMOTION_ACTION_RETURN_TYPE_FAILURE;

    PopupAction action = std::move(*pressed);
    triggeredActions_.erase(pressed);
    actionDelegate_.InvokeAction(action);
    ActionResult result = actionDelegate_.GetActionResult();
    return result == ActionResult::Success   ? PROMOTION_ACTION_RETURN_TYPE_SUCCESS
           : result == ActionResult::Delayed ? PROMOTION_ACTION_RETURN_TYPE_DELAYED_RESPONSE
                                             : PROMOTION_ACTION_RETURN_TYPE_FAILURE;
}

}  // namespace Brum_PromotionSystem
