// Promotions, and what packs grant.
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"

using namespace engine;
using vazizo::user_info_update;

void ConfigurationManager::ParsePom() {
    if (!HasSection("pomRewards") || !HasSection("pomProductsList")) return;
    auto promoId = [&](const Json& entry) {
        std::string id = ExtractNullableString("promoId", entry);
        return id.empty() ? throw ConfigError("is missing", "promoId") : id;
    };
    VazizoPom::Promos offers;
    ForEachEntry("pomRewards", [&](const Json& entry) {
        VazizoPom::Promo offer;
        offer.promoId = promoId(entry);
        offer.rewardItemId = RequiredInt("rewardProductId", entry);
        offer.numCardsForPrize = RequiredInt("promoBagCardsCount", entry);
        offer.bagCategory = ExtractNullableString("promoBagCategory", entry);
        offer.rewardTable = ExtractNullableString("promoRewardTable", entry);
        offer.rewardPage = ExtractNullableString("promoRewardPage", entry);
        offers.Set(offer.promoId, offer);
    });
    ForEachEntry("pomProductsList", [&](const Json& entry) {
        VazizoPom::Promo* offer = offers.Find(promoId(entry));
        int productId = RequiredInt("productId", entry);
        int quantity = RequiredInt("productNeededQuantity", entry);
        int multiplier = RequiredInt("valueMultiplier", entry);
        if (offer) offer->AddItem(productId, quantity, multiplier);
    });
    if (VazizoPom* manager = VazizoPom::Instance()) manager->Setup(offers);
}

void ConfigurationManager::ParsePromoData() {
    promoDictionary.clear();
    const char* section = HasSection("specialPacks") ? "specialPacks" : "promoData";
    if (HasSection(section))
        ForEachEntry(section, [&](const Json& entry) { AddOnce(promoDictionary, RequiredText("id", entry), entry); });
    if (GameManager* game = GameManager::Instance()) game->CheckPromoActivation();
}

void ConfigurationManager::ParsePromoExtraData() {
    if (!HasSection("promoExtraData")) return;
    PromoExtraData::Table promotions;
    ForEachEntry("promoExtraData", [&](const Json& entry) {
        std::string id = ExtractNullableString("promoId", entry);
        PromoExtraDataInfo info;
        auto read = [&](Key key, bool& flag) { flag = ExtractBoolFromDictionary(key, entry, flag); };
        read("hasBubble", info.hasBubble);
        read("blocksTierPromo", info.blocksTierPromo);
        read("isTimeframePromo", info.isTimeframePromo);
        read("isPomPromo", info.isPomPromo);
        if (!id.empty()) AddOnce(promotions, id, info);
    });
    VazizoPromotions* manager = VazizoPromotions::Instance();
    if (manager && !promotions.empty()) manager->promoExtraData.Setup(promotions);
}

void ConfigurationManager::ParsePromoPurchaseLimit() {
    if (!HasSection("promoPurchaseLimit")) return;
    PromoPurchaseLimit::Table limits;
    ForEachEntry("promoPurchaseLimit", [&](const Json& entry) {
        std::string id = ExtractStringFromDictionary("promoId", entry, "");
        int button = ExtractIntFromDictionary("actionIndex", entry, -1);
        if (id.empty() || button < 0) return;
        limits[id].Set(button, LimitDefinition(ExtractIntFromDictionary("maxPurchasesLimit", entry, 0),
                                               ExtractStringFromDictionary("csvEventsToTriggerAtLimit", entry, "")));
    });
    if (VazizoPromotions* manager = VazizoPromotions::Instance()) manager->promoPurchaseLimit.Setup(limits);
}

// ---- Promotions

const Json& ConfigurationManager::Promotion(Key promoId) const {
    static const Json unknown{};
    const Json* promotion = promoDictionary.Find(promoId);
    return promotion ? *promotion : unknown;
}

int ConfigurationManager::GetPromoLevelMin(Key promoId) const {
    return ExtractIntFromDictionary("levelMin", Promotion(promoId), 2);
}
int ConfigurationManager::GetPromoLevelMax(Key promoId) const {
    return ExtractIntFromDictionary("levelMax", Promotion(promoId), -1);
}
int ConfigurationManager::GetPromoDuration(Key promoId) const {
    return ExtractIntFromDictionary("duration", Promotion(promoId), 86400);
}
int ConfigurationManager::GetPromoDiscountValue(Key promoId) const {
    return ExtractIntFromDictionary("discountValue", Promotion(promoId), 70);
}
std::string ConfigurationManager::GetPromoRewardTriggers(Key promoId) const {
    return promoDictionary.contains(promoId) ? TextOrNothing("rewardTriggers", Promotion(promoId)) : "0,3,6";
}
bool ConfigurationManager::IsPromoActive(Key promoId) const {
    return SwitchOr("isActive", Promotion(promoId), false);
}
std::string ConfigurationManager::GetPromoBundleId(Key promoId) const {
    if (!promoDictionary.contains(promoId)) ReportMissing(Str("promotion '", promoId, "'"));
    return ExtractNullableString("bundleId", Promotion(promoId));
}

bool ConfigurationManager::PomPromosEnabled() const {
    return ParseABTest("pomPromosEnabled", generalDictionary, true);
}

std::vector<Json> ConfigurationManager::ParsePomRewardTable(Key tableName, Key pomId) const {
    std::vector<Json> rewards;
    for (const Json& entry : latestConfiguration[tableName].List())
        if (!pomId.empty() && ExtractNullableString("promoId", entry) == pomId) rewards.push_back(entry);
    return rewards;
}

// ---- Packs

user_info_update ConfigurationManager::getUserInfoUpdate(int id, int amount, user_info_update::type_enum type) {
    user_info_update update;
    update.product_id = id;
    update.delta_amount = update.final_amount = amount;
    update.type = type;
    return update;
}

// A grant of coins, cash or a product. `kind` is the word that packs use for it, or the product's type.
static user_info_update Grant(int productId, int amount, std::string_view kind) {
    using Type = user_info_update::type_enum;
    if (kind == "coins" || kind == "type_coins") return ConfigurationManager::getUserInfoUpdate(0, amount, Type::coins);
    if (kind == "cash" || kind == "type_cash") return ConfigurationManager::getUserInfoUpdate(0, amount, Type::cash);
    return ConfigurationManager::getUserInfoUpdate(productId, amount, Type::product);
}

std::vector<user_info_update> ConfigurationManager::GetBundleProducts(Key packId) const {
    std::vector<user_info_update> grants;
    Json pack = GetExtraProductsData(packId);
    for (char number = '1'; number <= '9'; ++number) {
        std::string idKey = Str("bundleProductID", number), amountKey = Str("bundleProductAmount", number);
        if (!HasKey(idKey, pack) && !HasKey(amountKey, pack)) continue;
        std::string id = GetExtraProductsData(packId, idKey);
        int productId = 0, amount = 0;
        bool isProduct = id == "coins" || id == "cash" || Parse(id, productId);
        if (isProduct && Parse(GetExtraProductsData(packId, amountKey), amount))
            grants.push_back(Grant(productId, amount, id));
        else
            ReportMissing(Str("product ", number, " with its amount in the pack '", packId, "'"));
    }
    return grants;
}

// The pack's products, then the pack itself.
std::vector<user_info_update> ConfigurationManager::GetPromoPackItem(const std::string& purchaseId) const {
    std::vector<user_info_update> grants;
    std::shared_ptr<ProductData> product = GetProductInfo(purchaseId);
    if (!product) return ReportMissing("product '" + purchaseId + "'"), grants;
    bool isPack = IsPackPurchase(purchaseId);
    if (isPack) grants = GetBundleProducts(purchaseId);
    grants.push_back(Grant(product->productId, product->amount, isPack ? product->productType : ""));

    // Cards for a ball that the player doesn't own also grant the ball.
    BallsManager* balls = BallsManager::Get();
    for (size_t i = grants.size(); balls && i-- > 0;) {
        int id = grants[i].product_id;
        if (balls->IsBallQuantityId(id) && !balls->GetBallByQuantityId(id)->IsOwned())
            grants.push_back(Grant(balls->GetBallByQuantityId(id)->BallData->id, 1, ""));
    }
    return grants;
}

int ConfigurationManager::GetNumberPromoEquipOwned(Key promotionId) const {
    PlayerData* player = PlayerData::Instance();
    int owned = 0;
    for (int number = player ? GetPromoBundleNumber(promotionId) : 0; number > 0; --number) {
        int productId;
        if (Parse(GetExtraProductsData(promotionId, Str("bundleProductID", number)), productId))
            owned += player->OwnProduct(productId);
    }
    return owned;
}
