#include "economy/deals/RididizaDailyDealsManager.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/bags/BagData.h"
#include "economy/bags/OpenBagSetupData.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DailyDealConfigDataData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "localbackend/OfflineBackendService.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "net/ServerConnection.h"
#include "protocol/shop_deal_card.h"
#include "protocol/shop_deal_status.h"
#include "protocol/user_info_update.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

using ProductKind = FakeProductData::FakeProductType;
using ProductFilter = FakeProductData::FakeProductFilter;

DESCRIBE(RididizaDailyDealsManager, DailyDealsManager) {}

RididizaDailyDealsManager* RididizaDailyDealsManager::GetInstance() {
    return dynamic_cast<RididizaDailyDealsManager*>(Get());
}

// --- Deals from the server

static DailyOfferData OfferOf(const vazizo::shop_deal_card& card) {
    using Box = vazizo::shop_deal_card::box_enum;
    DailyOfferData offer{.prizes = card.costs,
                         .currencies = card.currencies,
                         .remaining = card.remaining,
                         .max_buyable = card.max_buyable,
                         .quantity = ToInt(0.0 + card.max_buyable - card.remaining),
                         .offerID = card.id.value_or("")};
    const std::string currency = card.currencies.size() == 1 ? card.currencies[0] : "cash";
    offer.IsInappPurchase = currency.find("cash") == currency.npos && currency.find("coin") == currency.npos;
    if (offer.IsInappPurchase) offer.InappPurchaseId = currency;
    if (offer.offerID != RididizaDailyDealsManager::BallDealId) {
        if (card.box_type == Box::small) offer.OfferType = DailyDealType::MEDIUM;
        if (card.box_type == Box::big) offer.OfferType = DailyDealType::BIG;
    }
    if (const auto look = ConfigurationManager::Instance()->GetDailyDealDataById(offer.offerID)) {
        offer.titleTag = Trim(look->TitleId);  // the table has a blank for "none"
        offer.descriptionTag = Trim(look->TextId);
        offer.discounts = look->OldCost;
    }
    for (size_t i = 0; i < std::min(card.items.size(), card.quantities.size()); ++i)
        offer.items.push_back({card.items[i], card.quantities[i], offer.descriptionTag});
    return offer;
}

void RididizaDailyDealsManager::ReceivedDataFromServer(const vazizo::shop_deal_status* status) {
    EndWait();
    if (!status || !ConfigurationManager::Instance()->IsNewShopEnabled()) return DropOffers();
    DailyOffers deals{.seconds_remaining = static_cast<float>(status->seconds_remaining),
                      .generation_timestamp = status->creation_timestamp};
    for (const vazizo::shop_deal_card& card : status->cards)
        if (card.id != "none") deals.offers.push_back(OfferOf(card));
    SetupDeals(deals);
}

bool RididizaDailyDealsManager::AreOffersAvaiableAndBuyable() const {
    return AreSpecialOffersAvailable() && std::ranges::any_of(offers_, [](const Offer& offer) {
               return offer->offerData.offerID != BallDealId && offer->GetCanBeBought();
           });
}

// --- Requesting a purchase

void RididizaDailyDealsManager::OnWaitingDealConfirmed(int productId) {
    const Offer offer = GetWaitingDeal();
    if (offer && std::ranges::count(offer->offerData.items, productId, &OfferItemData::productId) > 0)
        TryBuyDeal(waitingForConfirmDeal_);
    else
        Log::Error(Str("OnWaitingDealConfirmed failed for product ", productId));
}

bool RididizaDailyDealsManager::TryBuyDeal(const std::string& offerID) {
    const Offer offer = GetCurrentOfferById(offerID);
    if (!DailyDealsManager::TryBuyDeal(offerID) || !offer || !offer->GetCanBeBought() || waitingForResponse_)
        return false;
    if (offer->offerData.IsInappPurchase) return RezideDoVeda::Instance()->Purchase(offer->offerData.InappPurchaseId);
    const CurrencyType currency = shop::CurrencyOf(offer->GetCurrency());
    if (!PlayerData::Instance()->CanAfford(currency, offer->GetPrice())) {
        GameManager::OpenShopFor(currency);
        return false;
    }
    purchases_[offerID] = *offer;
    UIRoot::Instance()->ShowInputBlockingPanel();
    waitingTime_ = 0;
    waitingForResponse_ = true;
    return BuyDealCardRequest(offerID);
}

bool RididizaDailyDealsManager::BuyDealCardRequest(const std::string& offerID) {
    if (!DailyDealsManager::BuyDealCardRequest(offerID)) return false;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnStartingDealPurchase(offerID);
    ServerConnection::Instance()->PurchaseProduct(offerID, 1, true);
    return true;
}

void RididizaDailyDealsManager::OnFrame() {
    constexpr float kPatience = 3;  // seconds; a later answer still counts
    DailyDealsManager::OnFrame();
    if (waitingForResponse_ && (waitingTime_ += Time::Delta()) >= kPatience) OnPurchaseFailed();
}

void RididizaDailyDealsManager::EndWait() {
    waitingForResponse_ = false;
    if (UIRoot* root = UIRoot::Instance()) root->RemoveInputBlockingPanel();
}

// --- The answer to a purchase

// Also true for a deal that was replaced after its purchase was requested.
bool RididizaDailyDealsManager::IsDailyDeal(const std::string& purchaseId) const {
    return purchases_.contains(purchaseId) || GetCurrentOfferById(purchaseId);
}

void RididizaDailyDealsManager::OnPurchaseFailed() {
    EndWait();
    if (UIRoot* root = UIRoot::Instance()) root->ShowFeedbackNegativeMessage("purchase_negative");
}

void RididizaDailyDealsManager::ProcessResult(const std::string& offerID,
                                              const std::vector<vazizo::user_info_update>& updates) {
    receivedRandomItems_.clear();
    expectedItems_ = purchases_[offerID].offerData.items;
    for (const vazizo::user_info_update& update : updates) {
        const int id = update.product_id;
        if (id == 0 && update.type != PlayerData::UpdateType::product) continue;  // the payment, not item 0
        if (PlayerData::ProductIsBallQuantity(id))
            TakeBallCards(update);
        else if (PlayerData::ProductIsSkillQuantity(id))
            TakeSkillCards(update);
        else if (PlayerData::ProductIsCustomizationItem(id))
            TakeItem(update);
        else if (PlayerData::ProductIsBag(id))
            TakeBag(id);
        else if (PlayerData::ProductIsSoftCurrency(id))
            PlayerData::Instance()->AddSoftCurrency(update.delta_amount);
        else if (PlayerData::ProductIsHardCurrency(id))
            PlayerData::Instance()->AddHardCurrency(update.delta_amount);
    }
    RequestAllDealUpdate();
}

template <class Rarity>
static ProductFilter FilterOf(Rarity rarity) {
    return rarity == Rarity::common    ? ProductFilter::common
           : rarity == Rarity::premium ? ProductFilter::premium
           : rarity == Rarity::vip     ? ProductFilter::vip
                                       : ProductFilter::none;
}

void RididizaDailyDealsManager::TakeBallCards(const vazizo::user_info_update& update) {
    BallsManager& balls = *BallsManager::Get();
    const auto ball = balls.GetBallByQuantityId(update.product_id);
    balls.UpdateBallQuantityByQuantityId(update.product_id, ball->Quantity + update.delta_amount);
    UIOpenBagPage::SendBallCollectedAchievementEvent(ball);
    if (ProductIsExpected(ball->ID))
        balls.onEquipBall(ball);
    else
        AddRandomItem({update.product_id, ProductKind::ball, FilterOf(ball->BallData->category)});
}

void RididizaDailyDealsManager::TakeSkillCards(const vazizo::user_info_update& update) {
    SkillsManager& skills = *SkillsManager::Get();
    const auto skill = skills.GetSkillByQuantityId(update.product_id);
    if (!skill) return;
    skills.UpdateSkillQuantityByQuantityId(update.product_id, skill->Quantity + update.delta_amount);
    if (!ProductIsExpected(skill->ID)) AddRandomItem({update.product_id, ProductKind::skill, ProductFilter::none});
}

void RididizaDailyDealsManager::TakeItem(const vazizo::user_info_update& update) {
    const int id = update.product_id;
    PlayerData::Instance()->UpdateProduct(Str(id), PlayerData::UpdateType::product, update.final_amount);
    const CustomizationItemData* item = CharacterCustomizationManager::Get()->GetCustomizationItem(id);
    if (!item) return;
    if (!ProductIsExpected(id)) return AddRandomItem({id, ProductKind::item, FilterOf(item->rarity)});
    PlayerCustomizationDataManager::Get()->BestFitEquipUnequip(item, PlayerCustomizationDataManager::EquipAction::Equip,
                                                               {item->availableForCharacters});
}

void RididizaDailyDealsManager::TakeBag(int productId) {
    PlayerData::Instance()->UpdateBagsOwned(productId, 1);
    *UIOpenBagPage::FromDailyDeal = true;
    if (const auto bag = ConfigurationManager::Instance()->GetBagInfo(productId)) {
        *UIShopPopup::SelectedBagCategory = bag->category;
        UIOpenBagPage::SetOpenMultipleBagMode(
            OpenBagSetupData(BagCategoryExtensions::ToCriteriaCategory(bag->category)));
    }
    if (UIShopScrollerPage* page = shop::FrontPage()) page->OnBagBought();
}

bool RididizaDailyDealsManager::ProductIsExpected(int productId) {
    const auto item = std::ranges::find(expectedItems_, productId, &OfferItemData::productId);
    if (item == expectedItems_.end()) return false;
    expectedItems_.erase(item);
    return true;
}

int RididizaDailyDealsManager::GetReceivedItemFromRandom(const FakeProductData& kind) {
    // If the rarity is open, any product of the same type matches.
    auto found = std::ranges::find(receivedRandomItems_, kind);
    if (found == receivedRandomItems_.end() && kind.filter == ProductFilter::none)
        found = std::ranges::find(receivedRandomItems_, kind.type, &FakeProductData::type);
    if (found == receivedRandomItems_.end()) return -1;
    const int id = found->id;
    receivedRandomItems_.erase(found);
    return id;
}

bool RididizaDailyDealsManager::BoughtResult(const std::string& purchaseId) {
    EndWait();
    OnDealBought.Invoke(purchaseId);
    DailyDealsManager::BoughtResult(purchaseId);
    DailyOffer& offer = purchases_[purchaseId];
    if (*ServerConnection::UseOfflineBackend)
        OfflineBackendService::SynchronizeCurrencyBalances();  // the backend has taken the price already
    else if (offer.GetCurrency() == "cash")
        PlayerData::Instance()->SpendHardCurrency(offer.GetPrice());
    else
        PlayerData::Instance()->SpendSoftCurrency(offer.GetPrice());
    ++offer.boughtInThisSession;  // a second purchase, requested before this answer, costs the next price
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    return true;
}
