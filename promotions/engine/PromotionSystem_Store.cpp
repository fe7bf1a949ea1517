// What the active offers do to the store.
#include <algorithm>

#include "core/collections/DictionaryExtensions.h"
#include "promotions/engine/offers/StoreChangeVO.h"
#include "promotions/engine/PromotionSystem.h"

namespace tessaron::promotionsystem {

void PromotionSystem::activateStoreChanges(PromotionOffer*, const Objects<StoreChangeVO>& storeChanges) {
    if (!initialized_) return;
    for (const auto& change : storeChanges) addStoreChange(*change);
}

void PromotionSystem::deactivateStoreChanges(PromotionOffer*, const Objects<StoreChangeVO>& storeChanges) {
    for (const auto& change : storeChanges) removeStoreChange(*change);
}

void PromotionSystem::addStoreChange(const StoreChangeVO& storeChange) {
    auto& states = storeChangesProductActivationState_;
    if (!storeChange.activateProduct.empty()) states[storeChange.activateProduct].push_back(true);
    if (!storeChange.deactivateProduct.empty()) states[storeChange.deactivateProduct].push_back(false);
    if (storeChange.Replaces())
        storeChangesReplacedProducts_[storeChange.ReplacementProductToDeactivate()].push_back(
            storeChange.ReplacementProductToActivate());
}

void PromotionSystem::removeStoreChange(const StoreChangeVO& storeChange) {
    DictionaryExtensions::RemoveElement(storeChangesProductActivationState_, storeChange.activateProduct, true);
    DictionaryExtensions::RemoveElement(storeChangesProductActivationState_, storeChange.deactivateProduct, false);
    DictionaryExtensions::RemoveElement(storeChangesReplacedProducts_, storeChange.ReplacementProductToDeactivate(),
                                        storeChange.ReplacementProductToActivate());
}

void PromotionSystem::removeAllStoreChanges() {
    storeChangesProductActivationState_.clear();
    storeChangesReplacedProducts_.clear();
}

std::string PromotionSystem::getProductReplacement(const std::string& product) const {
    const TextList* stack = storeChangesReplacedProducts_.Find(product);
    return stack ? stack->back() : "";
}

std::string PromotionSystem::getReplacedProduct(const std::string& replacement) const {
    for (const auto& [product, stack] : storeChangesReplacedProducts_)
        if (std::ranges::count(stack, replacement)) return product;
    return "";
}

ByName<std::string> PromotionSystem::getProductReplacements() const {
    ByName<std::string> current;
    for (const auto& [product, stack] : storeChangesReplacedProducts_) current.Set(product, stack.back());
    return current;
}

bool PromotionSystem::isProductActivated(const std::string& product) const {
    const auto* stack = storeChangesProductActivationState_.Find(product);
    return stack && stack->back();
}

bool PromotionSystem::isProductDeactivated(const std::string& product) const {
    const auto* stack = storeChangesProductActivationState_.Find(product);
    return stack && !stack->back();
}

TextList PromotionSystem::ProductsThatAre(bool activated) const {
    TextList products;
    for (const auto& [product, stack] : storeChangesProductActivationState_)
        if (stack.back() == activated) products.push_back(product);
    return products;
}

}  // namespace tessaron::promotionsystem
