#include "customization/catalogue/BotOutfit.h"

#include "app/GameUtils.h"
#include "app/settings/GameSettings.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "customization/Lists.h"
#include "engine/base/Random.h"

using engine::Random;

static constexpr float kChanceOfOneMore = 0.7f;  // times the previous item's chance
static constexpr float kLeastChance = 0.15f;

template <class T>
static T AnyOf(const std::vector<T>& list) {
    return list.empty() ? T() : list[Random::Shared().Range(0, static_cast<int>(list.size()))];
}

static void RemoveItems(CustomizationItems& items, const std::vector<int>& ids) {
    std::erase_if(items, [&](const CustomizationItemData* item) { return IsAmong(ids, item->id); });
}

BotOutfit::BotOutfit(const CharacterCustomizationManager& catalogue, const CustomizationBotConfiguration& rule,
                     CharacterFilterFlag characters, bool canLoadPackagesFromDisk)
    : catalogue_(catalogue), rule_(rule), characters_(characters), canLoadPackagesFromDisk_(canLoadPackagesFromDisk) {}

std::vector<int> BotOutfit::Draw() {
    forced_ = AnyOf(rule_.forcedItemsConfigurations);
    excluded_ = AnyOf(rule_.excludedItemsConfigurations);
    DrawOfficialKit();

    std::vector<const CustomizationItemType*> types;
    for (int id : catalogue_.GetCustomizationItemTypeIds()) {
        const CustomizationItemType* type = catalogue_.GetCustomizationItemType(id);
        if (rule_.CanEquipType(*type) && GoesWithKit(*type)) types.push_back(type);
    }
    GameUtils::Shuffle(types);

    while (!types.empty()) {
        const CustomizationItemType& type = *types.front();
        types.erase(types.begin());
        if (!DrawType(type)) continue;
        std::erase_if(types, [&](const CustomizationItemType* later) { return type.Excludes(later); });
        for (const auto& [typeId, change] : type.chanceTempChanges) chanceChanges_[typeId] += change;
    }
    return outfit_;
}

bool BotOutfit::IsAtHand(const CustomizationItemData& item, CharacterFilterFlag characters,
                         bool canLoadPackagesFromDisk) {
    return item.modelInCache && (canLoadPackagesFromDisk || item.model) && item.IsAvailableFor(characters);
}

bool BotOutfit::IsUsable(const CustomizationItemData& item) const {
    return IsAtHand(item, characters_, canLoadPackagesFromDisk_) && (item.ownedByDefault || !rule_.useOnlyDefaults);
}

// --- A club's kit: all of it, or nothing

std::vector<int> BotOutfit::FilterOfficialKitHashesByGameSettings(std::vector<int> candidateHashes) const {
    std::erase_if(candidateHashes, [&](int hash) {
        const CustomizationItems* pieces = catalogue_.GetCustomizationItemsOfOfficialKit(hash);
        return !pieces || !GameSettings::IsOfficialKitEnabled(pieces->front()->officialKitTag);
    });
    return candidateHashes;
}

void BotOutfit::DrawOfficialKit() {
    if (rule_.officialKitChance <= 0 || rule_.possibleOfficialKitsHashes.empty()) return;
    if (Random::Shared().Value() >= rule_.officialKitChance) return;
    const std::vector<int> kits = FilterOfficialKitHashesByGameSettings(rule_.possibleOfficialKitsHashes);
    if (kits.empty()) return;
    const CustomizationItems& pieces = *catalogue_.GetCustomizationItemsOfOfficialKit(AnyOf(kits));
    if (!std::ranges::all_of(pieces, [&](const CustomizationItemData* piece) { return IsUsable(*piece); })) return;
    for (const CustomizationItemData* piece : pieces) {
        outfit_.push_back(piece->id);
        if (piece->type) kitTypes_.push_back(piece->type);
    }
}

bool BotOutfit::GoesWithKit(const CustomizationItemType& type) const {
    for (const CustomizationItemType* kitType : kitTypes_)
        if (kitType == &type || type.Excludes(kitType)) return false;
    return kitTypes_.empty() || !IsForced(type.excludedItems, outfit_);
}

// --- Items of one type

CustomizationItems& BotOutfit::Candidates::Of(Rarity rarity) {
    return rarity == Rarity::vip ? vip : rarity == Rarity::premium ? premium : common;
}

BotOutfit::Candidates BotOutfit::CandidatesOf(const CustomizationItemType& type) const {
    Candidates candidates;
    for (const CustomizationItemData* item : type.itemsWithThisType) {
        const bool clashesWithKit = !kitTypes_.empty() && item->unavailableIfOfficialKitEquipped;
        if (IsUsable(*item) && !item->HasOfficialKit() && !clashesWithKit) candidates.Of(item->rarity).push_back(item);
    }
    for (Rarity rarity : {Rarity::common, Rarity::premium, Rarity::vip}) {
        if (!candidates.forced && IsForced(candidates.Of(rarity), forced_)) candidates.forced = rarity;
        RemoveItems(candidates.Of(rarity), excluded_);
    }
    return candidates;
}

float BotOutfit::ChanceOf(const CustomizationItemType& type, bool isForced) const {
    const float* byRule = type.botEquipChanceByLevel.Find(rule_.id);
    const float chance = isForced ? 1 : byRule ? *byRule : type.botEquipChance;
    const float* change = chanceChanges_.Find(type.id);
    return change ? engine::Clamp01(chance + *change) : chance;
}

// Whether ChooseList can return a list for at least one drawn number.
bool BotOutfit::CanChoose(const Candidates& candidates) const {
    const float vip = rule_.GetVipProbability(), premium = rule_.GetPremiumProbability();
    return !candidates.common.empty() || (!candidates.vip.empty() && vip > 0) ||
           (!candidates.premium.empty() && vip + premium > 0);
}

CustomizationItems* BotOutfit::ChooseList(Candidates& candidates) const {
    auto& [common, premium, vip, forced] = candidates;
    const float drawn = Random::Shared().Value() * 100;
    const float vipShare = rule_.GetVipProbability(), premiumShare = rule_.GetPremiumProbability();
    const bool onlyVipIsLeft = vipShare > 0 && premium.empty() && common.empty();
    if (!vip.empty() && (forced == Rarity::vip || drawn < vipShare || onlyVipIsLeft)) return &vip;
    if (forced == Rarity::vip) forced.reset();
    const bool noCommonIsLeft = premiumShare > 0 && common.empty();
    if (!premium.empty() && (forced == Rarity::premium || drawn < vipShare + premiumShare || noCommonIsLeft))
        return &premium;
    forced.reset();
    return common.empty() ? nullptr : &common;
}

bool BotOutfit::DrawType(const CustomizationItemType& type) {
    Candidates candidates = CandidatesOf(type);
    float chance = ChanceOf(type, candidates.forced.has_value());
    const float fullRandomChance =
        rule_.overrideFullRandomChance >= 0 ? rule_.overrideFullRandomChance : type.botFullRandomChance;
    bool isWorn = false;
    while (!candidates.IsEmpty() && Random::Shared().Value() <= chance) {
        if (isWorn && type.comboCriteria != CustomizationItemTypeComboCriteria::Multiple) break;
        CustomizationItems* list = ChooseList(candidates);
        if (!list && !CanChoose(candidates)) break;
        while (!list && type.botEquipChance >= 1) list = ChooseList(candidates);
        if (!list) continue;

        const CustomizationItemData* item =
            ExtractBestFitRandomCID(*list, style_, forced_, excluded_, fullRandomChance);
        outfit_.push_back(item->id);
        item->AddTagHashes(style_);
        isWorn = true;
        chance = chance * kChanceOfOneMore < kLeastChance ? 0 : chance * kChanceOfOneMore;
    }
    return isWorn;
}

// --- One item

bool BotOutfit::IsForced(const CustomizationItems& list, const std::vector<int>& forcedItems) {
    return std::ranges::any_of(list, [&](const auto* item) { return item && IsAmong(forcedItems, item->id); });
}

int BotOutfit::GetRandomItemWithWeight(const CustomizationItems& list) {
    if (list.empty()) return -1;
    float total = 0;
    for (const CustomizationItemData* item : list) total += item->botEquipChanceMultiplier;
    const float drawn = Random::Shared().Range(0.0f, total);
    float sum = 0;
    for (size_t i = 0; i < list.size(); ++i)
        if ((sum += list[i]->botEquipChanceMultiplier) >= drawn) return static_cast<int>(i);
    return static_cast<int>(list.size()) - 1;
}

static CustomizationItems BestMatching(CustomizationItems items, const std::vector<int>& tagHashes) {
    int best = 0;
    for (const CustomizationItemData* item : items) best = std::max(best, item->GetScore(tagHashes));
    std::erase_if(items, [&](const CustomizationItemData* item) { return item->GetLastScore() < best; });
    return items;
}

const CustomizationItemData* BotOutfit::ExtractBestFitRandomCID(CustomizationItems& cids,
                                                                const std::vector<int>& tagHashes,
                                                                const std::vector<int>& forcedItems,
                                                                const std::vector<int>& excludedItems,
                                                                float fullRandomChance) {
    auto take = [&](const CustomizationItemData* item) {
        std::erase(cids, item);
        return item;
    };
    for (const CustomizationItemData* item : cids)
        if (IsAmong(forcedItems, item->id)) return take(item);
    RemoveItems(cids, excludedItems);
    const CustomizationItems choice =
        fullRandomChance > Random::Shared().Value() ? cids : BestMatching(cids, tagHashes);
    const int index = GetRandomItemWithWeight(choice);
    return index < 0 ? nullptr : take(choice[index]);
}
