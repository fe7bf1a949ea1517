#include "promotions/game/PromoActionDelegate.h"

#include <algorithm>

namespace Brum_PromotionSystem {

void PromoActionDelegate::LoadSavedActions() {
    pendingActions_ = listener_->LoadSavedActions();
}

void PromoActionDelegate::InvokeAction(const PopupAction& action) {
    // A snapshot: the action's product may depend on the player, whom the purchase changes.
    PopupAction pressed = action.Snapshot();
    lastActionResult_ = PerformAction(pressed);
    if (pressed.Type() == ActionTypes::Transaction && lastActionResult_ == ActionResult::Delayed) {
        listener_->SaveAction(pressed);
        // If the result of an earlier press never came, that press must not be counted together with this one.
        std::erase_if(pendingActions_, [&](const PopupAction& earlier) { return earlier.Id() == pressed.Id(); });
        pendingActions_.push_back(std::move(pressed));
    } else {
        listener_->TriggerActionEvents(pressed, lastActionResult_ != ActionResult::Failure);
    }
}

void PromoActionDelegate::OnPurchaseFinished(const std::string& productId, bool success) {
    auto goesOn = [&](const PopupAction& action) {
        return action.Type() != ActionTypes::Transaction || action.Parameter() != productId;
    };
    auto first = std::stable_partition(pendingActions_.begin(), pendingActions_.end(), goesOn);
    std::vector<PopupAction> finished(first, pendingActions_.end());
    pendingActions_.erase(first, pendingActions_.end());

    for (const PopupAction& action : finished) {
        OnPromoPurchaseFinished(action, productId, success);
        listener_->TriggerActionEvents(action, success);
        listener_->DeleteAction(action);
    }
}

}  // namespace Brum_PromotionSystem
