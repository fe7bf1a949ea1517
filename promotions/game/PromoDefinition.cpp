#include "promotions/game/PromoDefinition.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace Brum_PromotionSystem {

PopupAction::PopupAction(std::string promoId, std::string actionId, StringGetter typeGetter,
                         StringGetter parameterGetter)
    : actionId_(std::move(actionId)),
      promoId_(std::move(promoId)),
      type_(std::move(typeGetter)),
      parameter_(std::move(parameterGetter)) {}

PopupAction PopupAction::Fixed(std::string promoId, std::string actionId, std::string type, std::string parameter,
                               TextList successEvents, TextList failureEvents) {
    auto always = [](auto& value) { return [kept = std::move(value)] { return kept; }; };
    PopupAction action(std::move(promoId), std::move(actionId), always(type), always(parameter));
    action.SetSuccessEventsGetter(always(successEvents));
    action.SetFailureEventsGetter(always(failureEvents));
    return action;
}

PopupAction PopupAction::Snapshot() const {
    return Fixed(promoId_, actionId_, Type(), Parameter(), SuccessEvents(), FailureEvents());
}

PromoDefinition::PromoDefinition(std::string promoId, const std::string& bundleId)
    : promoId_(std::move(promoId)), bundleId_(engine::Lower(bundleId)) {}

const PromoDefinition& PromoDefinition::NullObjectPromoDefinition() {
    static const PromoDefinition none("", "");
    return none;
}

PopupAction PromoDefinition::GetPopupAction(int actionIndex) const {
    std::string id = actionIndex <= 0 ? promoId_ + "_action" : engine::Str(promoId_, "_action_", actionIndex);
    auto found = std::ranges::find(popupActions_, id, &PopupAction::Id);
    return found == popupActions_.end() ? PopupAction::NullAction() : *found;
}

std::vector<PopupAction> PromoDefinition::GetOrderedActions() const {
    std::vector<PopupAction> ordered;
    for (int i = 0; i < std::ssize(popupActions_); ++i) ordered.push_back(GetPopupAction(i));
    return ordered;
}

void PromoDefinition::SetBadgeProperties(int priority, float cycleCooldown, bool hasVisibleTimer) {
    badge_.emplace(priority, cycleCooldown, hasVisibleTimer);
}

void PromoDefinition::SetPopupAction(const std::string& actionId, StringGetter actionTypeGetter,
                                     StringGetter actionParameterGetter, StringListGetter successEventsGetter,
                                     StringListGetter failureEventsGetter) {
    if (std::ranges::count(popupActions_, actionId, &PopupAction::Id)) return;
    PopupAction& action =
        popupActions_.emplace_back(promoId_, actionId, std::move(actionTypeGetter), std::move(actionParameterGetter));
    action.SetSuccessEventsGetter(std::move(successEventsGetter));
    action.SetFailureEventsGetter(std::move(failureEventsGetter));
}

void PromoDefinition::SetProductsThatKill(TextList products, bool needsAll) {
    productsThatKill_ = std::move(products);
    needsAllProductsToKill_ = needsAll;
}

PromoAction PromoActionFactory::From(const PopupAction* action, int index) {
    using enum PromoAction::ActionType;
    if (!action) return {"", index, "", Unknown};
    std::string text = action->Type();
    auto type = text == ActionTypes::Transaction ? Transaction
                : text == ActionTypes::Dismiss   ? Dismiss
                : text == ActionTypes::Redirect  ? Redirect
                : text == ActionTypes::Store     ? Store
                : text == ActionTypes::Url       ? Url
                                                 : Unknown;
    return {action->PromoId(), index, action->Parameter(), type};
}

std::string ActionParametersHelper::CreateUrlParameter(const std::string& iosUrl, const std::string& androidUrl) {
    return iosUrl + "#" + androidUrl;
}

std::string ActionParametersHelper::GetUrlAtIndex(const std::string& parameter, size_t index) {
    TextList parts = engine::Split(parameter, '#');
    return parts.size() == 2 ? parts[index] : "";
}

}  // namespace Brum_PromotionSystem
