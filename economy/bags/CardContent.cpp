#include "economy/bags/CardContent.h"

#include <algorithm>

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "economy/bags/EquipToken.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"

CardContent::CardContent(const BagsProduct& product) : card(product) {
    using Type = BagsProductType;
    const bool isDuplicate = card.duplicateId >= 1;
    if ((isDuplicate ? card.GetDuplicateIdType() : card.type) == Type::customization)
        item = CharacterCustomizationManager::Get()->GetCustomizationItem(isDuplicate ? card.duplicateId : card.id);
    if (card.type == Type::skill) skill = SkillsManager::Get()->GetSkillByQuantityId(card.id);
    if (card.type == Type::ball) ball = BallsManager::Get()->GetBallByQuantityId(card.id);
    if (ball && !ball->BallData) ball = nullptr;
    if (card.type == Type::hardCurr || card.type == Type::softCurr)
        money = {card.quantity, card.type == Type::hardCurr};
}

bool CardContent::Fill(EquipToken& token) const {
    token.heldMoney = card.money;
    token.gained = card.quantity;
    if (item) {
        token.InitEquip(item, card);
        return item->model;
    }
    if (ball) {
        token.InitBall(ball);
        return token.ballIsReady;
    }
    if (skill) token.InitSkill(skill);
    if (money) token.InitCurrency(*money);
    return true;
}

void CardContent::CountFromBefore(const std::vector<BagsProduct>& cards) {
    for (const BagsProduct& card : cards) {
        int together = 0;
        for (const BagsProduct& other : cards) together += other.id == card.id ? other.quantity : 0;
        const CardContent content(card);
        if (content.ball) content.ball->PrevQuantity = std::max(0, content.ball->Quantity - together);
        if (content.skill) content.skill->PrevQuantity = std::max(0, content.skill->Quantity - together);
    }
}

std::vector<std::string> CardContent::PackagesToLoad(const std::vector<BagsProduct>& cards) {
    std::vector<std::string> names;
    for (const BagsProduct& card : cards) {
        const CardContent content(card);
        std::string name;
        if (content.item && content.item->modelInCache && !content.item->model) name = content.item->package;
        if (content.ball && !CustomizationDownloadsManager::Get()->GetIsRequestInRam(content.ball->BallData->package))
            name = content.ball->BallData->package;
        if (NamesPackage(name) && std::ranges::count(names, name) == 0) names.push_back(name);
    }
    return names;
}
