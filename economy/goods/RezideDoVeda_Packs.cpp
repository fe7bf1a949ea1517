// Packs: purchases of several goods, which may have to wait for the designs of their items.
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "engine/scene/Time.h"
#include "events/SpecialEventsManager.h"
#include "promotions/game/packs/PromoManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/UIRoot.h"

using namespace engine;

namespace {

using Update = vazizo::user_info_update;
using UpdateType = Update::type_enum;

constexpr double kLongestWaitForDesigns = 30;  // seconds
constexpr int kStrikerSlot = 2, kKeeperSlot = 3;

const CustomizationItemData* ItemOf(const Update& update) {
    const auto* catalogue = CharacterCustomizationManager::Get();
    return update.type == UpdateType::product && catalogue ? catalogue->GetCustomizationItem(update.product_id)
                                                           : nullptr;
}

// Items of official kits are granted at once, and their designs only requested. Other items wait for their designs.
bool MustWaitForDesigns(const std::string& purchaseId, const RezideDoVeda::Updates& updates) {
    auto* catalogue = CharacterCustomizationManager::Get();
    const OfficialKitsManager* kits = OfficialKitsManager::Get();
    bool isKit = kits && kits->GetOfficialKitDescriptionByPurchaseId(purchaseId);
    bool mustWait = false;
    for (const Update& update : updates) {
        const CustomizationItemData* item = ItemOf(update);
        if (!item || catalogue->IsExternalCustomizationItemReady(update.product_id)) continue;
        if (isKit || item->HasOfficialKit())
            catalogue->RequestLoadPackage(update.product_id);
        else
            mustWait = true;
    }
    return mustWait;
}

void RequestDesigns(AssetBundleDownloadsManager& downloads, const RezideDoVeda::Updates& updates) {
    std::vector<std::string> packages;
    for (const Update& update : updates)
        if (const CustomizationItemData* item = ItemOf(update)) packages.push_back(item->package);
    downloads.SetRequestsPriority({}, packages, true);
    downloads.SetRequestsLoadInRam(packages, true);
}

// If the configuration doesn't know the product, only its id is set.
ProductData ProductOf(const Update& update) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto product = configuration ? configuration->GetProductInfo(update.product_id) : nullptr;
    return product ? *product : ProductData{.productId = update.product_id};
}

void SetBalances(const RezideDoVeda::Updates& updates) {
    for (const Update& update : updates) {
        UpdateType type = update.type;
        if (type == UpdateType::product) {
            std::string kind = ProductOf(update).productType;
            if (kind.starts_with("type_coins")) type = UpdateType::coins;
            if (kind.starts_with("type_cash")) type = UpdateType::cash;
        }
        RezideDoVeda::UpdateUserWallet(type, 0, update.final_amount);
    }
}

void GrantProduct(PlayerData& player, const Update& update) {
    ProductData product = ProductOf(update);
    int id = product.productId;
    if (product.productType.starts_with("type_daily_spin"))
        player.UpdateDailySpinOwned(update.delta_amount);
    else if (product.productType.starts_with("type_golden_shot"))
        player.UpdateLuckyShotOwned(update.delta_amount);
    else if (product.productType.starts_with("type_bag"))
        player.UpdateBagsOwned(id, update.delta_amount);
    else if (PlayerData::ProductIsPomItem(id) || PlayerData::ProductIsPromotion(id) ||
             PlayerData::ProductIsSpecialEventItem(id))
        player.UpdateProduct(ToText(id), update.type, update.final_amount);
    else if (PlayerData::ProductIsSkillQuantity(id))
        player.UpdateProduct(ToText(id), update.type, update.delta_amount);
}

// These two return whether it was equipped.
bool GrantItem(PlayerData& player, const Update& update, bool equip) {
    const CustomizationItemData* item = ItemOf(update);
    if (!item) return false;
    player.UpdateProduct(ToText(update.product_id), update.type, update.final_amount);
    auto* equipment = PlayerCustomizationDataManager::Get();
    if (!equip || !equipment) return false;
    bool isForKeepers = item->availableForCharacters == CharacterFilterFlag::Goalkeeper;
    equipment->Equip(isForKeepers ? kKeeperSlot : kStrikerSlot, update.product_id);
    return true;
}

bool GrantBallCards(PlayerData& player, const Update& update, bool equip) {
    BallsManager* balls = BallsManager::Get();
    if (!balls || !balls->IsBallQuantityId(update.product_id)) return false;
    player.UpdateProduct(ToText(update.product_id), update.type, update.delta_amount);
    auto ball = balls->GetBallByQuantityId(update.product_id);
    UIOpenBagPage::SendBallCollectedAchievementEvent(ball);
    if (equip) balls->onEquipBall(ball);
    return equip;
}

void GrantGoods(const RezideDoVeda::Updates& updates, bool equip) {
    PlayerData* player = PlayerData::Instance();
    if (!player) return;
    bool hasEquipped = false;
    for (const Update& update : updates) {
        if (update.type != UpdateType::product) continue;
        GrantProduct(*player, update);
        hasEquipped |= GrantItem(*player, update, equip);
        hasEquipped |= GrantBallCards(*player, update, equip);
    }
    if (auto* outfit = PlayerCustomizationDataHolder::Get(); outfit && hasEquipped) outfit->SendPlayerDataToServer();
}

void ShowPackFeedback(const std::string& purchaseId, const RezideDoVeda::Updates& updates) {
    if (UIRoot* root = UIRoot::Instance()) root->ShowAcquisitionPackFeedback(purchaseId, updates, {});
}

void GrantPack(const std::string& purchaseId, const RezideDoVeda::Updates& updates, bool isRestored) {
    GrantGoods(updates, !isRestored);
    PromoManager::HideActivePromoPanel();
    if (!isRestored && RezideDoVeda::MainItemIsPomPurchase(purchaseId))
        RezideDoVeda::ShowPomPurchaseFeedbackPopup(purchaseId, updates);
    else if (!isRestored)
        ShowPackFeedback(purchaseId, updates);

    if (GameManager* game = GameManager::Instance()) {
        game->SavePromoPurchased(purchaseId);
        game->CheckPromoActivation();
    }
    if (FooterManager* footer = FooterManager::Instance()) footer->RequestUpdate();
}

}  // namespace

void RezideDoVeda::FinalizePackPurchase(Id productId, Updates product_updates, bool isNativeRestore) {
    if (ConfigurationManager* configuration = ConfigurationManager::Instance())
        configuration->EnsureOfficialKitItemsGranted(productId, product_updates, true);
    SetBalances(product_updates);  // not after the wait, when they would be out of date

    UIRoot* root = UIRoot::Instance();
    auto* downloads = CustomizationDownloadsManager::Get();
    if (isNativeRestore || !MustWaitForDesigns(productId, product_updates) || !downloads) {
        if (root && waitingPacks_.empty()) root->RemoveWaitingPanel();
        return GrantPack(productId, product_updates, isNativeRestore);
    }

    if (waitingPacks_.empty()) {
        downloads->Subscribe(this);
        downloads->SetUpdateListenersImmediately(true);
    }
    waitingPacks_.push_back({productId, product_updates, Time::SinceStartup() + kLongestWaitForDesigns});
    if (root) root->ShowWaitingPanel(Translate("feedback_purchase_wait"));
    RequestDesigns(*downloads, product_updates);
}

void RezideDoVeda::assetBundleDownloadsManagerListener_OnFinalizePackPurchaseRequested() {
    while (!waitingPacks_.empty()) {
        WaitingPack pack = waitingPacks_.front();
        if (Time::SinceStartup() < pack.deadline && MustWaitForDesigns(pack.productId, pack.updates)) return;
        waitingPacks_.pop_front();
        if (waitingPacks_.empty()) {
            StopListening();
            if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingPanel();
        }
        GrantPack(pack.productId, pack.updates, false);
    }
}

void RezideDoVeda::StopListening() {
    auto* downloads = CustomizationDownloadsManager::Get();
    if (!downloads) return;
    downloads->SetUpdateListenersImmediately(false);
    downloads->Unsubscribe(this);
}

void RezideDoVeda::OnFrame() {
    if (!waitingPacks_.empty() && Time::SinceStartup() >= waitingPacks_.front().deadline)
        assetBundleDownloadsManagerListener_OnFinalizePackPurchaseRequested();
}

void RezideDoVeda::OnEnd() {
    if (!waitingPacks_.empty()) StopListening();
}

void RezideDoVeda::ShowPomPurchaseFeedbackPopup(Id productId, const Updates& product_updates) {
    static constexpr int kPicture = 2;  // index of the money's picture

    const SpecialEventsManager* events = SpecialEventsManager::Get();
    bool isEventOn = events && events->HasActiveEvent();
    bool hasCoins = false, hasCash = false, hasMore = false;
    int amount = 0;
    for (const Update& update : product_updates) {
        if (update.type == UpdateType::product && PlayerData::ProductIsPomItem(update.product_id)) continue;
        if (!isEventOn && PlayerData::ProductIsSpecialEventItem(update.product_id)) continue;
        (update.type == UpdateType::coins ? hasCoins : update.type == UpdateType::cash ? hasCash : hasMore) = true;
        amount = update.delta_amount;
    }

    if (hasMore || (hasCoins && hasCash)) return ShowPackFeedback(productId, product_updates);
    if (UIRoot* root = UIRoot::Instance())
        root->ShowAcquisitionFeedback(Translate("purchase_completed_title"), Translate("purchase_completed_descr"),
                                      amount, hasCash, kPicture, false, false);
}
