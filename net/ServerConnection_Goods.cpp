// Replies that bring goods. The server has already granted and saved them; here they are added to the profile and shown
// on the screen that waits for them.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "app/UserPlayerPrefsHandler.h"
#include "config/ConfigurationManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/BagRewardBadgeFilter.h"
#include "economy/bags/BagsProduct.h"
#include "economy/bags/SpinAndWinBagReward.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/sections/UIShopDailyOffersSection.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "economy/wheel/UIWheelPanel.h"
#include "events/SpecialEventsManager.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/bag_response.h"
#include "protocol/collect_free_coins_result.h"
#include "protocol/item_won.h"
#include "protocol/open_timed_bag_for_product_response.h"
#include "protocol/open_timed_bag_for_slot_response.h"
#include "protocol/prize_item.h"
#include "protocol/purchase_other_result.h"
#include "protocol/purchase_product_result.h"
#include "protocol/spin_result.h"
#include "protocol/video_progressive.h"
#include "screens/match/results/UIRewardPickerPage.h"
#include "services/ads/ZazivoDuradAri.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIRoot.h"

using vazizo::item_won;
using vazizo::user_info_update;

namespace {

using UpdateType = user_info_update::type_enum;

bool IsMoney(int productId) {
    return PlayerData::ProductIsSoftCurrency(productId) || PlayerData::ProductIsHardCurrency(productId);
}

void GiveProduct(int id, int quantity) {
    net::Player().UpdateProduct(engine::ToText(id), UpdateType::product, quantity);
}

// Marks the item as new in the locker room, unless the player wears it already.
void GiveAndMarkAsNew(int id, int quantity) {
    GiveProduct(id, quantity);
    const PlayerData::ProductInfo* owned = net::Player().GetProductInfo(id);
    if (!PlayerData::ProductIsCustomizationItem(id) || !owned || !owned->isNew) return;
    const auto* worn = PlayerCustomizationDataManager::Get();
    if (worn && (worn->IsEquipped(CharacterFilterFlag::Striker, id, false) ||
                 worn->IsEquipped(CharacterFilterFlag::Goalkeeper, id, false)))
        return;
    if (UserPlayerPrefsHandler* prefs = UserPlayerPrefsHandler::Get()) {
        prefs->AddNewItem(id);
        prefs->UpdateItemsList();
    }
}

std::vector<BagsProduct> CardsOf(const std::vector<item_won>& items) {
    std::vector<BagsProduct> cards;
    for (const item_won& item : items) cards.push_back(BagsProduct::From(item));
    return cards;
}

void TellProgressiveOffer(const std::vector<item_won>& items) {
    if (VazizoPom* offers = VazizoPom::Instance()) offers->OnPrizesReceived(items);
}

struct WheelPrize {
    std::string name;
    SpinAndWinBagReward bag;
};

WheelPrize TakeWheelPrize(const vazizo::spin_result& data, const user_info_update& update) {
    WheelPrize prize{std::string(engine::NameOf(update.type)), {}};
    const ConfigurationManager& configuration = net::Configuration();
    if (update.type == UpdateType::timed_bag) {
        const auto bag = configuration.GetTimedBagInfo(static_cast<int>(data.timed_bag_id));
        prize.bag = SpinAndWinBagReward::WithCards(bag ? bag->Category : BagCategory::common, data.items_won);
        if (prize.bag.bagCategory == BagCategory::timedCommon) prize.name = "timed_bag_common";
        if (prize.bag.bagCategory == BagCategory::timedPremium) prize.name = "timed_bag_premium";
        if (prize.bag.bagCategory == BagCategory::timedVip) prize.name = "timed_bag_vip";
    } else if (update.type == UpdateType::product) {
        net::Player().UpdateBagsOwned(update.product_id, update.delta_amount);
        if (auto product = configuration.GetProductInfo(update.product_id)) prize.name = product->id;
        if (auto bag = configuration.GetBagInfo(update.product_id)) prize.bag.bagCategory = bag->category;
    } else {
        net::Player().UpdateProduct("", update.type, update.final_amount);
    }
    return prize;
}

// Players who are logged in with the social network get the popup only for its series of rewarded videos.
bool WantsFreeCashPopup() {
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (!network || !network->IsLoggedIn()) return true;
    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    if (!videos || !videos->ShouldShowVideoButtonForProgressiveRewards()) return false;
    const vazizo::video_progressive* ladder = videos->ProgressiveVideoAdsCurrent();
    return ladder && std::ssize(ladder->prize_list) >= videos->ProgressiveVideoAdsProgress();
}

// A payment may leave a balance of 0. Otherwise 0 means that no balance was sent, and UpdateProduct ignores it.
void TakeGoodOrPayment(const std::string& productId, const user_info_update& update) {
    const bool isMoney = update.type == UpdateType::coins || update.type == UpdateType::cash;
    if (isMoney && update.delta_amount < 0)
        RezideDoVeda::UpdateUserWallet(update.type, update.delta_amount, update.final_amount);
    else
        net::Player().UpdateProduct(productId, update.type, update.final_amount);
}

void TakeCardDeal(const std::vector<user_info_update>& updates) {
    for (const user_info_update& update : updates) {
        if (update.type != UpdateType::product) {
            TakeGoodOrPayment(engine::ToText(update.product_id), update);
            continue;
        }
        GiveProduct(update.product_id, update.delta_amount);
        if (const BallsManager* balls = BallsManager::Get())
            UIOpenBagPage::SendBallCollectedAchievementEvent(balls->GetBallByQuantityId(update.product_id));
    }
}

}  // namespace

// ==== The wheel

void ServerConnection::SpinResponse(const vazizo::spin_result& data) {
    auto* wheel = net::ComponentOf<UIWheelPanel>(net::Menus().wheelPanel.Object());
    if (data.result == vazizo::spin_result::result_enum::success && data.prize) {
        const user_info_update& update = *data.prize;
        WheelPrize prize = TakeWheelPrize(data, update);
        freeSpinDataReceiveTime = net::DeviceTime();
        freeSpinSecsUntilNext = static_cast<float>(data.secs_until_next_free_bonus_spin);
        if (auto* analytics = VazizoAnalyticsEvents::Instance())
            analytics->OnSpinAndWinPrize(data.is_gold, prize.name, update.delta_amount);
        *GameManager::FreeSpinAvailable = freeSpinSecsUntilNext <= 0;
        if (wheel)
            wheel->OnSpinResult(prize.name, update.delta_amount, !data.is_gold, update.type == UpdateType::timed_bag,
                                prize.bag);
    } else if (wheel) {
        wheel->OnSpinResultFail();
    }
    net::Player().dailySpinOwned = static_cast<int>(data.spins_left);
    net::TellScreens("UpdateInterface");
}

// ==== Bags

void ServerConnection::ReceiveBagResponse(const vazizo::bag_response& data) {
    std::vector<BagsProduct> cards = BagRewardBadgeFilter::FilterBagsProducts(CardsOf(data.items_won));
    for (const BagsProduct& card : cards) GiveAndMarkAsNew(card.id, card.quantity);
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnSportBagsOpened(engine::NameOf(*UIShopPopup::SelectedBagCategory), cards);
    if (auto* picker = net::ActivePage<UIRewardPickerPage>())
        picker->OnBagDataResponse();
    else if (UIOpenBagPage* page = net::Menus().OpenBagMenu)
        page->ReceivedItems(cards);
    net::Player().UpdateBags(data.products);
    TellProgressiveOffer(data.items_won);
}

void ServerConnection::ReceivedOpenReadyTimedBagResponse(const vazizo::open_timed_bag_for_slot_response& data) {
    UIOpenBagPage* page = UIRoot::Instance() ? net::Menus().OpenBagMenu.Get() : nullptr;
    if (data.result != vazizo::open_timed_bag_for_slot_response::result_enum::success || !page) return;
    std::vector<BagsProduct> cards = BagRewardBadgeFilter::FilterBagsProducts(CardsOf(data.items_won));
    for (const BagsProduct& card : cards)
        if (!IsMoney(card.id)) GiveAndMarkAsNew(card.id, card.quantity);
    page->ReceivedItems(cards);
    if (TimedBagManager* bags = TimedBagManager::Get()) bags->RemoveBagInSlot(bags->currentSelectedBag);
}

void ServerConnection::ReceivedOpenWaitingTimedBagResponse(const vazizo::open_timed_bag_for_product_response& data) {
    net::Menus().RemoveWaitingPanel();
    TimedBagManager* bags = TimedBagManager::Get();
    if (data.result != vazizo::open_timed_bag_for_product_response::result_enum::success || !bags ||
        !bags->currentSelectedBag)
        return;
    if (bags->currentSelectedBag->state == TimedBagState::waiting) {
        net::Player().SpendHardCurrency(bags->CurrentOpeningPrice());
        bags->stopTimer();
    } else {
        net::Player().SpendHardCurrency(bags->currentSelectedBag->data->MaxPriceToOpen());
    }
    bags->openBag();
}

// Money among the prizes is only shown here: an update of its own changes the balance.
void ServerConnection::OnSpecialEventReward(const vazizo::bag_response& data) {
    std::vector<BagsProduct> cards = CardsOf(data.items_won);
    for (const BagsProduct& card : cards) {
        if (IsMoney(card.id))
            *GameManager::receivedSpecialEventReward = true;
        else
            GiveAndMarkAsNew(card.id, card.quantity);
    }
    // The results page then shows the cash from before the match, which the match has not changed.
    net::Player().userData.prevHardCurrency = net::Player().userData.hardCurrency;
    std::vector<user_info_update> vipGoods;
    for (const item_won& item : data.vip_items_won) {
        user_info_update& update = vipGoods.emplace_back();
        update.product_id = item.items_id;
        update.delta_amount = item.quantity;
        update.type = PlayerData::ProductIsHardCurrency(item.items_id)   ? UpdateType::cash
                      : PlayerData::ProductIsSoftCurrency(item.items_id) ? UpdateType::coins
                                                                         : UpdateType::product;
        if (update.type == UpdateType::product) GiveAndMarkAsNew(item.items_id, item.quantity);
    }
    if (SpecialEventsManager* events = SpecialEventsManager::Get()) {
        events->SetCupReward(cards);
        events->SetVipReward(vipGoods);
    }
    TellProgressiveOffer(data.items_won);
}

// ==== Free coins

// True if the granted prize will be shown in a popup.
static engine::PerRun<bool> showsFreeCoins;

void ServerConnection::SendFreeCoinsRequest(bool showPopup) {
    freeCoinsBonusDataReceiveTime = -1;
    *showsFreeCoins = showPopup;
    Ask(net::Request(net::Kind::collect_free_coins_request));
}

void ServerConnection::ReceiveFreeCoinsResponse(const vazizo::collect_free_coins_result& data) {
    if (!data.result || !data.next_bonus) return;
    UserInfoUpdated(*data.result);
    freeCoinsBonusData = data.next_bonus;
    freeCoinsBonusDataReceiveTime = net::DeviceTime();
    net::TellScreens("UpdateInterface");

    UIRoot& menus = net::Menus();
    const int amount = data.result->delta_amount;
    const bool isInShop = menus.ShopScrollerPage.IsActive();
    if (amount < 1) {
        if (isInShop) menus.ShopScrollerPage.Object()->Broadcast("OnFreeCoinsClaimRejected");
        return;
    }
    constexpr int kCoinsPicture = 5;
    if (std::exchange(*showsFreeCoins, false))
        menus.ShowAcquisitionFeedback(Translate("freecoins_reward_title"), Translate("freecoins_reward_descr"), amount,
                                      false, kCoinsPicture, false, false);
    if (isInShop) {
        if (auto sections = net::DailyOffersSections(); !sections.empty()) sections.front()->OnFreeCoinsResponse();
    } else {
        if (!WantsFreeCashPopup()) return;
        menus.ShowFreeCashPopup(false);
    }
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnFreeCoinsCollectResponseReceived(amount, isInShop ? "ShopPopup" : "FreeCashPopup");
}

// ==== Purchases with coins or cash

void ServerConnection::PurchaseProductResponse(const vazizo::purchase_product_result& data) {
    const std::string purchaseId = data.purchase_id.value_or("");
    const std::vector<user_info_update>& updates = data.product_updates;
    const bool succeeded = data.result == vazizo::purchase_product_result::result_enum::success;
    VazizoAnalyticsEvents* analytics = succeeded ? VazizoAnalyticsEvents::Instance() : nullptr;

    if (auto* dailyDeals = RididizaDailyDealsManager::GetInstance();
        dailyDeals && dailyDeals->IsDailyDeal(purchaseId)) {
        if (!succeeded) return dailyDeals->OnPurchaseFailed();
        if (analytics) analytics->TryFixUpDealPurchaseOnSuccess(updates);
        dailyDeals->ProcessResult(purchaseId, updates);
        dailyDeals->BoughtResult(purchaseId);
    } else {
        if (DealsManager* cardDeals = DealsManager::Instance(); cardDeals && cardDeals->IsDealBought(data)) {
            TakeCardDeal(updates);
            cardDeals->BoughtResult(data);
        } else {
            for (const user_info_update& update : updates) TakeGoodOrPayment(purchaseId, update);
        }
        net::Game().OnPurchaseProductResponse(data, updates);
        if (auto* promotions = VazizoPromotions::Instance()) promotions->OnPurchaseFinished(purchaseId, succeeded);
    }
    if (analytics) analytics->OnVirtualPurchaseEventId(data.virtual_purchase_event_id, updates);
}

void ServerConnection::PurchaseOtherResponse(vazizo::purchase_other_result data) {
    int id = 0;
    if (!engine::Parse(data.purchase_id.value_or(""), id)) return;
    SkillsManager* skills = SkillsManager::Get();
    if (PlayerData::ProductIsSkill(id) && skills) {
        skills->OnUpgradeSkillResults(data);
    } else if (PlayerData::ProductIsSkillQuantity(id) && skills) {
        std::shared_ptr<Skill> skill = skills->GetSkillByQuantityId(id);
        if (!skill) return;
        data.purchase_id = engine::ToText(skill->ID);
        skills->OnUpgradeSkillResults(data);
    } else if (BallsManager* balls = BallsManager::Get(); balls && PlayerData::ProductIsBall(id)) {
        balls->OnUpgradeBallResults(data);
    }
}
