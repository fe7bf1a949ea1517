#include "promotions/game/offers/VazizoPomPromo.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"

int VazizoPomPromoItem::NumOwnedItems() const {
    const PlayerData::ProductInfo* owned = PlayerData::Instance()->GetProductInfo(itemId);
    return owned ? owned->quantity : 0;
}

std::string VazizoPomPromoItem::ProductId() const {
    return VazizoPromotions::Instance()->GetTransactionProductIdForPromo(VazizoPom::POM_PROMO_SYSTEM_ID, promoId,
                                                                         buttonIndex);
}

bool VazizoPomPromo::IsUnlocked() const {
    return PlayerData::Instance()->OwnProduct(rewardItemId);
}

bool VazizoPomPromo::OwnsAllItems() const {
    return std::ranges::all_of(items, &VazizoPomPromoItem::OwnsAllRequired);
}

const VazizoPomPromoItem* VazizoPomPromo::GetPromoItem(int index) const {
    return index >= 0 && index < GetItemsCount() ? &items[static_cast<size_t>(index)] : nullptr;
}

int VazizoPomPromo::GetNumOwnedItems(int index) const {
    return GetPromoItem(index) ? GetPromoItem(index)->NumOwnedItems() : 0;
}

int VazizoPomPromo::GetNumRequiredItems(int index) const {
    return GetPromoItem(index) ? GetPromoItem(index)->numRequiredItems : 0;
}

std::string VazizoPomPromo::GetPurchaseProductIdForItem(int index) const {
    return GetPromoItem(index) ? GetPromoItem(index)->ProductId() : "";
}
