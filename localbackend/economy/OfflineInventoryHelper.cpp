#include "localbackend/economy/OfflineInventoryHelper.h"

#include <set>

#include "app/PlayerData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "localbackend/economy/OfflineBagRewardHelper.h"
#include "localbackend/economy/OfflineBallSkillInventoryHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineLog.h"
#include "protocol/bag_response.h"

void OfflineInventoryHelper::ApplyProductGrant(OfflineBackendState& state, int productId, int quantity) {
    if (quantity <= 0) return;
    if (productId == OfflineBagRewardHelper::HardCurrencyProductId)
        state.AddCash(quantity);
    else if (productId == OfflineBagRewardHelper::SoftCurrencyProductId)
        state.AddCoins(quantity);
    else if (!OfflineBallSkillInventoryHelper::TryApplyProductGrant(state, productId, quantity))
        state.AddProductQuantity(productId, quantity);
}

void OfflineInventoryHelper::ApplyItemsWon(OfflineBackendState& state, OfflineBagRewardItems& items) {
    ResolveCustomizationDuplicates(state, items);
    for (const OfflineBagRewardItem& item : items) ApplyProductGrant(state, item.productId, item.quantity);
}

// ---- Duplicates

static auto CatalogueCosmetic(int productId) {
    CharacterCustomizationManager* catalogue = CharacterCustomizationManager::Get();
    return catalogue ? catalogue->GetCustomizationItem(productId) : nullptr;
}

static bool OwnsCosmetic(const OfflineBackendState& state, int productId) {
    const PlayerData* player = PlayerData::Instance();
    auto cosmetic = CatalogueCosmetic(productId);
    return state.GetProductQuantity(productId) > 0 || (player && player->OwnProduct(productId)) ||
           (cosmetic && cosmetic->ownedByDefault);
}

static OfflineBagRewardItem MoneyForDuplicate(int productId) {
    auto cosmetic = CatalogueCosmetic(productId);
    int rarity = cosmetic ? static_cast<int>(cosmetic->rarity) : 0;
    if (rarity < 0 || rarity > 2) rarity = 0;
    int cash = OfflineInventoryHelper::DuplicateCashByRarity[rarity];
    int amount = cash > 0 ? cash : OfflineInventoryHelper::DuplicateCoinsByRarity[rarity];
    bool isShown = OfflineInventoryHelper::CanShowDuplicateCosmetic(productId);
    OfflineLog::Info("Bag duplicate: cosmetic ", productId, " → ", amount, cash > 0 ? " cash" : " coins",
                     isShown ? " (duplicate flash)" : " (plain currency, icon missing)");
    return OfflineBagRewardItem::Create(
        cash > 0 ? OfflineBagRewardHelper::HardCurrencyProductId : OfflineBagRewardHelper::SoftCurrencyProductId,
        amount, isShown ? productId : 0);
}

void OfflineInventoryHelper::ResolveCustomizationDuplicates(const OfflineBackendState& state,
                                                            OfflineBagRewardItems& items) {
    std::set<int> seen;
    for (OfflineBagRewardItem& item : items) {
        if (item.duplicateId != 0 || !PlayerData::ProductIsCustomizationItem(item.productId)) continue;
        if (OwnsCosmetic(state, item.productId) || !seen.insert(item.productId).second)
            item = MoneyForDuplicate(item.productId);
    }
}

bool OfflineInventoryHelper::CanShowDuplicateCosmetic(int productId) {
    auto cosmetic = CatalogueCosmetic(productId);
    return cosmetic && cosmetic->model;
}

// ---- Replies

std::vector<vazizo::item_won> OfflineInventoryHelper::ToItemsWon(const OfflineBagRewardItems& items) {
    std::vector<vazizo::item_won> won;
    for (const auto& [productId, quantity, duplicateId] : items)
        won.push_back({.items_id = productId, .quantity = quantity, .duplicate_id = static_cast<int>(duplicateId)});
    return won;
}

void OfflineInventoryHelper::AppendOwnedBagProducts(vazizo::bag_response& response, const OfflineBackendState& state) {
    response.products.clear();
    for (int id = OfflineBagRewardHelper::kFirstShopBagId; id <= OfflineBagRewardHelper::kLastShopBagId; ++id)
        if (int quantity = state.GetProductQuantity(id); quantity > 0)
            response.products.push_back({.id = id, .quantity = quantity});
}
