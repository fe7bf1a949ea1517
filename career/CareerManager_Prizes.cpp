// What stages and chapters give, and how that is shown.
#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/bags/BagData.h"
#include "economy/goods/ProductData.h"
#include "engine/base/Log.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "ui/shell/UIData.h"

using namespace engine;

namespace {

using PrizeType = vazizo::user_info_update::type_enum;

std::shared_ptr<Skill> PrizeSkill(int productId) {
    const SkillsManager* skills = SkillsManager::Get();
    return skills ? skills->GetSkill(productId) : nullptr;
}

// "type_bag" and the like; empty for what the configuration doesn't know.
std::string PrizeProductType(int productId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto product = configuration ? configuration->GetProductInfo(productId) : nullptr;
    return product ? product->productType : "";
}

UIData::Picture PrizeSkillSprite(int productId) {
    auto skill = PrizeSkill(productId);
    return skill && UIData::Get() ? UIData::Get()->GetSkillIcon(skill->skillData->Icon) : nullptr;
}

UIData::Picture PrizeBagSprite(int productId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto bag = configuration ? configuration->GetBagInfo(productId) : nullptr;
    return bag && UIData::Get() ? UIData::Get()->GetBagSprite(bag->category) : nullptr;
}

UIData::Picture PrizeMoneySprite(bool isCash) {
    static constexpr size_t kHeap = 5;
    const UIData* pictures = UIData::Get();
    if (!pictures) return nullptr;
    const auto& heaps = isCash ? pictures->hardCurrencyIcons : pictures->softCurrencyIcons;
    return kHeap < heaps.size() ? heaps[kHeap] : nullptr;
}

bool IsMoneyPrize(const vazizo::user_info_update& prize) {
    return prize.type == PrizeType::coins || prize.type == PrizeType::cash;
}

}  // namespace

void CareerManager::CareerRewardReceived(const vazizo::career_reward& reward) {
    careerReward_ = reward;
    if (!reward.prize.empty() && IsMoneyPrize(reward.prize[0]))
        prizeMoney_ =
            std::make_shared<HeldMoney>(reward.prize[0].type == PrizeType::cash, reward.prize[0].delta_amount);
}

CareerPrizeData CareerManager::GetCareerPrizeData(const std::string& id) const {
    if (const CareerPrizeData* prize = prizesData_.Find(id)) return *prize;
    Log::Warning("Couldn't find career prize " + id);
    return {.purchaseType = "coins"};
}

UIData::Picture CareerManager::GetPrizeSprite(const CareerPrizeData& prize) {
    if (prize.purchaseType == "bag") return PrizeBagSprite(prize.purchaseID);
    if (prize.purchaseType != "skill") return nullptr;
    if (!PrizeSkill(prize.purchaseID)) Log::Error("THIS DUNK REWARD IS NOT A SKILL!");
    return PrizeSkillSprite(prize.purchaseID);
}

UIData::Picture CareerManager::GetPrizeSprite(const vazizo::user_info_update* update) {
    if (!update || IsMoneyPrize(*update)) return PrizeMoneySprite(!update || update->type == PrizeType::cash);
    if (update->type != PrizeType::product) return nullptr;
    if (PlayerData::ProductIsSkill(update->product_id)) return PrizeSkillSprite(update->product_id);
    return PrizeProductType(update->product_id) == "type_bag" ? PrizeBagSprite(update->product_id) : nullptr;
}

std::string CareerManager::GetPrizeInfoAmountText(const CareerPrizeData& prize, int amount) {
    PrizeType type = prize.purchaseType == "coins"  ? PrizeType::coins
                     : prize.purchaseType == "cash" ? PrizeType::cash
                                                    : PrizeType::product;
    vazizo::user_info_update update{.type = type, .delta_amount = amount, .product_id = prize.purchaseID};
    return GetPrizeInfoAmountText(&update);
}

std::string CareerManager::GetPrizeInfoAmountText(const vazizo::user_info_update* update) {
    if (!update) return "x 0";
    if (IsMoneyPrize(*update)) return Vosk::Core::StringUtils::FormatGroupSeparator(update->delta_amount);
    if (update->type != PrizeType::product) return "";
    if (PlayerData::ProductIsSkill(update->product_id)) {
        auto skill = PrizeSkill(update->product_id);
        return skill ? Str("+", skill->Level * update->delta_amount, "% ", Translate(skill->skillData->TitleTag)) : "";
    }
    std::string kind = PrizeProductType(update->product_id);
    return kind == "type_bag" || kind == "type_daily_spin" ? Str("x", update->delta_amount) : "";
}

void CareerManager::AssignRewardPrize(const vazizo::user_info_update& update) {
    PlayerData* player = PlayerData::Instance();
    if (!player) return;
    if (update.type == PrizeType::cash) player->AddHardCurrency(update.delta_amount);
    if (update.type == PrizeType::coins) player->AddSoftCurrency(update.delta_amount);
    if (update.type != PrizeType::product) return;

    int id = update.product_id;
    if (PlayerData::ProductIsSkill(id)) {
        if (PrizeSkill(id)) player->UpdateProduct(ToText(id), update.type, update.delta_amount);
    } else if (PrizeProductType(id) == "type_bag") {
        player->UpdateBagsOwned(id, update.delta_amount);
    } else if (PrizeProductType(id) == "type_daily_spin") {
        player->UpdateProduct(ToText(id), update.type, 1);
    }
}
