#pragma once
#include "promotions/game/PromoDefinition.h"

namespace Brum_PromotionSystem {

class PromoActionDelegateListener {
public:
    virtual ~PromoActionDelegateListener() = default;
    virtual void TriggerActionEvents(const PopupAction& action, bool success) = 0;
    virtual std::vector<PopupAction> LoadSavedActions() = 0;
    virtual void SaveAction(const PopupAction& action) = 0;
    virtual void DeleteAction(const PopupAction& action) = 0;
};

// Carries out the actions of popups, and remembers a purchase until its result comes, even if that is in a later run.
class PromoActionDelegate {
public:
    virtual ~PromoActionDelegate() = default;

    void SetListener(PromoActionDelegateListener* listener) { listener_ = listener; }  // call it first
    void LoadSavedActions();
    void ForgetPendingActions() { pendingActions_.clear(); }
    void InvokeAction(const PopupAction& action);
    ActionResult GetActionResult() const { return lastActionResult_; }
    void OnPurchaseFinished(const std::string& productId, bool success);

protected:
    virtual ActionResult PerformAction(const PopupAction& action) = 0;  // Delayed: OnPurchaseFinished will follow
    virtual void OnPromoPurchaseFinished(const PopupAction& action, const std::string& productId, bool success) = 0;

private:
    PromoActionDelegateListener* listener_ = nullptr;
    ActionResult lastActionResult_ = ActionResult::Failure;
    std::vector<PopupAction> pendingActions_;
};

}  // namespace Brum_PromotionSystem
