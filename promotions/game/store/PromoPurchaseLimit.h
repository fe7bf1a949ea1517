#pragma once
// Limits and counts the purchases by each button of a promotion. The first button is 0; they have the order of the
// promotion's popup actions. The counts are in the settings until the promotion ends.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Ref.h"
#include "promotions/game/store/LimitDefinition.h"

class PromoPurchaseLimit {
public:
    using LimitDefinition = ::LimitDefinition;
    using Table = engine::OrderedMap<std::string, engine::OrderedMap<int, LimitDefinition>>;  // by promotion and button

    class PromoPurchaseProgressListener {
    public:
        virtual void OnPromoPurchaseProgress(const std::string& promoId, int actionIndex) = 0;

    protected:
        ~PromoPurchaseProgressListener() = default;
    };
    using Listener = engine::Ref<PromoPurchaseProgressListener>;

    static constexpr const char* pprefsKey_purchasesCounter = "ppk_ppc_";

    void Setup(const Table& limits) { limitDefinitionsByPromoId_ = limits; }
    bool IsPromoPurchaseLimit(std::string_view promoId, int actionIndex) const { return Find(promoId, actionIndex); }
    int GetNumMaxPurchases(std::string_view promoId, int actionIndex) const;  // -1: no limit
    int GetCurrentProgress(std::string_view promoId, int actionIndex) const;
    int GetNumRemainingPurchasesForPromo(std::string_view promoId, int actionIndex) const;
    bool AllPurchasesHaveBeenCompleted(std::string_view promoId) const;  // false without limits

    void Subscribe(Listener listener);  // until it is destroyed
    void Unsubscribe(Listener listener) { std::erase(progressListeners_, listener); }

    void OnPromoPurchaseSuccessful(const std::string& promoId, int actionIndex);
    void OnInitializationEnd();
    void OnPromoSystemReset();
    void OnPromoDeactivated(const std::string& promoId);

private:
    const LimitDefinition* Find(std::string_view promoId, int actionIndex) const;
    void LoadSavedProgresses();
    void SaveProgresses() const;
    void EvaluateFullyCompletedPromo(const std::string& promoId) const;

    Table limitDefinitionsByPromoId_;
    engine::OrderedMap<std::string, engine::OrderedMap<int, int>> purchaseProgressesByPromoId_;
    std::vector<Listener> progressListeners_;
};
