// What the player owns: items, bags, and the levels and cards of balls and skills, which their managers keep.
#include <algorithm>

#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "protocol/session_state.h"

using namespace engine;

// The ball with this id, or whose cards have it; nullptr if unknown. BallsManager would return another ball instead.
static std::shared_ptr<BallObj> KnownBall(int productId) {
    const BallsManager* balls = BallsManager::Get();
    if (!balls) return nullptr;
    auto ball =
        PlayerData::ProductIsBall(productId) ? balls->GetBall(productId) : balls->GetBallByQuantityId(productId);
    return ball && (ball->ID == productId || ball->BallData->QuantityId == productId) ? ball : nullptr;
}

// ---- Products at the start of a session

void PlayerData::initializeForOffline() {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return;
    if (SkillsManager* skills = SkillsManager::GetOrCreate()) skills->Initialize(configuration->getSkillList());
    configuration->InitializeBallmanager();
}

static bool IsKeptAsOwned(int id) {
    const CareerManager* career = CareerManager::Instance();
    return PlayerData::ProductIsCustomizationItem(id) || PlayerData::ProductIsPomItem(id) ||
           PlayerData::ProductIsCupItem(id) || PlayerData::ProductIsPromotion(id) ||
           PlayerData::ProductIsSpecialEventTicket(id) || PlayerData::ProductIsVipPass(id) ||
           (career && career->IsEndlessInfiniteMatchesProductId(id));
}

static int LastQuantityOf(int id, const std::vector<vazizo::product_info>& products) {
    auto found =
        std::find_if(products.rbegin(), products.rend(), [&](const auto& product) { return product.id == id; });
    return found == products.rend() ? 0 : found->quantity;
}

void PlayerData::InitializeAllProducts(const vazizo::session_state& session) {
    initializeForOffline();
    productsOwned.clear();
    bagsOwned.clear();
    dailySpinOwned = premiumLuckyShotOwned = 0;
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    SkillsManager* skills = SkillsManager::Get();
    for (const vazizo::product_info& product : session.products) {
        int id = product.id, quantity = product.quantity;
        if (ProductIsSkill(id)) {  // its quantity is its level; its cards are a product of their own
            if (auto skill = skills ? skills->GetSkill(id) : nullptr)
                skills->UpdateSkillQuantity(id, LastQuantityOf(skill->skillData->QuantityId, session.products),
                                            std::clamp(quantity, 1, std::max(1, skill->skillData->MaxLevel())));
            continue;
        }
        if (ProductIsBall(id)) {  // likewise
            if (auto ball = KnownBall(id))
                BallsManager::Get()->UpdateBallQuantity(id, quantity,
                                                        LastQuantityOf(ball->BallData->QuantityId, session.products));
            continue;
        }
        if (IsKeptAsOwned(id) && !OwnProduct(id)) productsOwned.Set(id, {id, quantity});
        if (ProductIsDailySpin(id)) dailySpinOwned = quantity;
        if (ProductIsPremiumLuckyShot(id)) premiumLuckyShotOwned = quantity;
        auto described = configuration ? configuration->GetProductInfo(id) : nullptr;
        if (described && described->productType == "type_bag") bagsOwned.Set(id, {id, quantity});
    }
}

// ---- Changes

static void AddBallCards(const std::shared_ptr<BallObj>& ball, int cards) {
    if (ball) BallsManager::Get()->UpdateBallQuantityByQuantityId(ball->BallData->QuantityId, ball->Quantity + cards);
}

static void AddSkillCards(int quantityId, int cards) {
    SkillsManager* skills = SkillsManager::Get();
    auto skill = skills ? skills->GetSkillByQuantityId(quantityId) : nullptr;
    if (skill) skills->UpdateSkillQuantityByQuantityId(quantityId, skill->Quantity + cards);
}

void PlayerData::UpdateProduct(std::string_view productId, UpdateType type, int finalAmount) {
    switch (type) {
        case UpdateType::coins:
        case UpdateType::cash:
            if (finalAmount >= 1) TakeBalance(type == UpdateType::cash, finalAmount);
            break;
        case UpdateType::xp:
            userData.xp = finalAmount;
            Tell("SetupUserPanel", {});
            break;
        case UpdateType::level:
            userData.SetLevel(finalAmount);
            Tell("SetupUserPanel", {});
            break;
        case UpdateType::product:
            TakeProduct(productId, finalAmount);
            break;
        default:
            break;
    }
}

void PlayerData::TakeProduct(std::string_view productId, int finalAmount) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (configuration && configuration->IsPackPurchase(productId)) return;
    if (auto product = configuration ? configuration->GetProductInfo(std::string(productId)) : nullptr) {
        if (ProductIsSpecialEventTicket(product->productId)) return;
        if (ProductInfo* owned = productsOwned.Find(product->productId))
            owned->quantity = finalAmount;
        else
            productsOwned.Set(product->productId, {.id = product->productId, .quantity = 1, .isNew = true});
        return;
    }
    int id;
    if (!Parse(productId, id)) return;
    if (ProductIsSkillQuantity(id))
        AddSkillCards(id, finalAmount);
    else if (ProductIsBallQuantity(id))
        AddBallCards(KnownBall(id), finalAmount);
    else if (!OwnProduct(id))
        productsOwned.Set(id, {.id = id, .quantity = 1, .isNew = true});
    else if (ProductIsPomItem(id) || ProductIsCupItem(id) || ProductIsPromotion(id) || ProductIsSpecialEventItem(id))
        IncreaseProductQuantity(id, 1);
}

void PlayerData::OnNewItemReceived(int productId, int quantity, bool skipCurrencies) {
    if (ProductIsBallQuantity(productId) || ProductIsBall(productId)) {
        auto ball = KnownBall(productId);
        AddBallCards(ball, quantity);
        UIOpenBagPage::SendBallCollectedAchievementEvent(ball);
    } else if (ProductIsSkillQuantity(productId)) {
        AddSkillCards(productId, quantity);
    } else if (ProductIsCustomizationItem(productId)) {
        UpdateProduct(ToText(productId), UpdateType::product, quantity);
    } else if (ProductIsBag(productId)) {
        UpdateBagsOwned(productId, 1);
    } else if (!skipCurrencies) {
        if (ProductIsSoftCurrency(productId)) AddSoftCurrency(quantity);
        if (ProductIsHardCurrency(productId)) AddHardCurrency(quantity);
    }
}

void PlayerData::IncreaseProductQuantity(int productId, int increase) {
    if (ProductInfo* owned = productsOwned.Find(productId)) owned->quantity += increase;
}

void PlayerData::UpdateBagsOwned(int id, int quantity) {
    if (ProductInfo* owned = bagsOwned.Find(id))
        owned->quantity += quantity;
    else
        bagsOwned.Set(id, {id, quantity});
}

void PlayerData::UpdateBags(const std::vector<vazizo::product_info>& bags) {
    OrderedMap<int, ProductInfo> left;
    for (auto [id, owned] : bagsOwned) {
        bool isListed = false;
        for (const vazizo::product_info& bag : bags) {
            if (bag.id != id) continue;
            isListed = true;
            owned.quantity = bag.quantity;
        }
        if (isListed) left.Set(id, owned);
    }
    bagsOwned = std::move(left);
}

void PlayerData::UpdateDailySpinOwned(int quantity) {
    dailySpinOwned = std::max(0, dailySpinOwned + quantity);
}
void PlayerData::UpdateLuckyShotOwned(int quantity) {
    premiumLuckyShotOwned = std::max(0, premiumLuckyShotOwned + quantity);
}

int PlayerData::GetPurchaseHistory(int productId) const {
    const int* count = userData.purchaseHistory.Find(productId);
    return count ? *count : 0;
}

vazizo::tier_info PlayerData::GetTierInfo(int tierIndex) const {
    for (const vazizo::tier_info& tier : tiersInfo)
        if (tier.id == tierIndex) return tier;
    return {.id = tierIndex, .population = 30};
}
