#include "promotions/game/store/PromoPurchaseLimit.h"

#include <algorithm>

#include "engine/base/Json.h"
#include "engine/storage/Settings.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "promotions/game/VazizoPromotions.h"

using namespace engine;

const LimitDefinition* PromoPurchaseLimit::Find(std::string_view promoId, int actionIndex) const {
    const auto* limits = limitDefinitionsByPromoId_.Find(promoId);
    return limits ? limits->Find(actionIndex) : nullptr;
}

int PromoPurchaseLimit::GetNumMaxPurchases(std::string_view promoId, int actionIndex) const {
    const LimitDefinition* limit = Find(promoId, actionIndex);
    return limit ? limit->NumMaxPurchases : -1;
}

int PromoPurchaseLimit::GetCurrentProgress(std::string_view promoId, int actionIndex) const {
    const auto* counts = purchaseProgressesByPromoId_.Find(promoId);
    const int* count = counts ? counts->Find(actionIndex) : nullptr;
    return count ? *count : 0;
}

int PromoPurchaseLimit::GetNumRemainingPurchasesForPromo(std::string_view promoId, int actionIndex) const {
    return GetNumMaxPurchases(promoId, actionIndex) - GetCurrentProgress(promoId, actionIndex);
}

bool PromoPurchaseLimit::AllPurchasesHaveBeenCompleted(std::string_view promoId) const {
    const auto* limits = limitDefinitionsByPromoId_.Find(promoId);
    return limits && std::ranges::all_of(*limits, [&](const auto& limit) {
               return GetNumRemainingPurchasesForPromo(promoId, limit.first) <= 0;
           });
}

void PromoPurchaseLimit::Subscribe(Listener listener) {
    std::erase(progressListeners_, nullptr);
    if (std::find(progressListeners_.begin(), progressListeners_.end(), listener) == progressListeners_.end())
        progressListeners_.push_back(listener);
}

// ---- Counting

void PromoPurchaseLimit::OnPromoPurchaseSuccessful(const std::string& promoId, int actionIndex) {
    if (!IsPromoPurchaseLimit(promoId, actionIndex)) return;
    const LimitDefinition limit = *Find(promoId, actionIndex);
    if (++purchaseProgressesByPromoId_[promoId][actionIndex] >= limit.NumMaxPurchases)
        for (const std::string& event : limit.EventsToTriggerAtLimit) RaisePromotionEvent(event, "$");
    SaveProgresses();
    for (const Listener& listener : std::vector(progressListeners_.rbegin(), progressListeners_.rend()))
        if (listener) listener->OnPromoPurchaseProgress(promoId, actionIndex);
    EvaluateFullyCompletedPromo(promoId);
}

void PromoPurchaseLimit::EvaluateFullyCompletedPromo(const std::string& promoId) const {
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    if (promotions && AllPurchasesHaveBeenCompleted(promoId)) promotions->OnAllPurchasesCompleted(promoId);
}

void PromoPurchaseLimit::OnInitializationEnd() {
    LoadSavedProgresses();
    for (const auto& [promoId, counts] : decltype(purchaseProgressesByPromoId_)(purchaseProgressesByPromoId_))
        EvaluateFullyCompletedPromo(promoId);
}

void PromoPurchaseLimit::OnPromoSystemReset() {
    purchaseProgressesByPromoId_.clear();
    Settings::Shared().Delete(pprefsKey_purchasesCounter);
    Settings::Shared().Save();
}

// An offer may end while the systems start, before the counts have been read.
void PromoPurchaseLimit::OnPromoDeactivated(const std::string& promoId) {
    LoadSavedProgresses();
    if (purchaseProgressesByPromoId_.erase(promoId)) SaveProgresses();
}

// ---- Stored in the settings: {"PROMO": {"0": 2, "1": 1}}

void PromoPurchaseLimit::SaveProgresses() const {
    JsonObject all;
    for (const auto& [promoId, counts] : purchaseProgressesByPromoId_) {
        JsonObject buttons;
        for (const auto& [button, count] : counts) buttons.Set(ToText(button), count);
        all.Set(promoId, buttons);
    }
    Settings::Shared().SetText(pprefsKey_purchasesCounter, Json(all).WriteCompact());
    Settings::Shared().Save();
}

void PromoPurchaseLimit::LoadSavedProgresses() {
    constexpr int64_t kMostPurchases = 1'000'000'000;
    purchaseProgressesByPromoId_.clear();
    const std::string text = Settings::Shared().GetText(pprefsKey_purchasesCounter);
    if (text.empty()) return;
    Json all;
    if (!ParseJson(text, all) || !all.IsObject()) return OnPromoSystemReset();
    for (const auto& [promoId, buttons] : all.Object())
        for (const auto& [name, count] : buttons.Object())
            if (int button; Parse(name, button) && count.Integer(-1) >= 0 && count.Integer() <= kMostPurchases)
                purchaseProgressesByPromoId_[promoId][button] = static_cast<int>(count.Integer());
}
