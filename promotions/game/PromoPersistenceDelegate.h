#pragma once
#include "promotions/game/PromoDefinition.h"

namespace Brum_PromotionSystem {

// Keeps one promotion system's state and its pending purchases from one run to the next.
class PromoPersistenceDelegate {
public:
    virtual ~PromoPersistenceDelegate() = default;

    void SaveState(const std::string& stateStr) { PersistState(stateStr); }
    std::string LoadState() { return RetrieveSavedState(); }
    void SaveAction(const PopupAction& promoAction) { PersistAction(promoAction); }
    std::vector<PopupAction> LoadSavedActions() { return RetrieveActions(); }
    void DeleteAction(const PopupAction& promoAction) { EraseAction(promoAction); }
    void Reset() { ClearAll(); }

    virtual void PersistState(const std::string& stateStr) = 0;  // empty: delete it
    virtual std::string RetrieveSavedState() = 0;
    // Saved apart from the state: a bought offer must not return when the state is damaged.
    virtual void PersistKilledPromos(const TextList& promoIds) = 0;
    virtual TextList RetrieveKilledPromos() = 0;
    virtual void PersistAction(const PopupAction& promoAction) = 0;
    virtual std::vector<PopupAction> RetrieveActions() = 0;
    virtual void EraseAction(const PopupAction& action) = 0;

    // Systems may share one list of saved actions. A system owns the actions of the promotions that it defines.
    void SetOwnPromos(TextList promoIds) { ownPromos_ = std::move(promoIds); }

protected:
    virtual void ClearAll() = 0;

    bool IsOwnPromo(const std::string& promoId) const {
        for (const std::string& own : ownPromos_)
            if (own == promoId) return true;
        return false;
    }

private:
    TextList ownPromos_;
};

}  // namespace Brum_PromotionSystem
