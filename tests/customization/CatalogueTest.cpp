// The catalogue: what it makes of the configuration, its lists, and how it dresses bots.
#include <set>

#include "customization/catalogue/FilterData.h"
#include "customization/figure/CharacterCustomizationUIManager.h"
#include "tests/customization/SmallCatalogue.h"

namespace {

using Catalogue = SmallCatalogue;
using Rarity = CustomizationItemRarity;

std::vector<int> IdsOf(const CustomizationItems& items) {
    std::vector<int> ids;
    for (const CustomizationItemData* item : items) ids.push_back(item->id);
    return ids;
}

TEST_F(Catalogue, ReadsDefaultsAndChancesAndSurvivesUnknownIds) {
    Type(1).botEquipChance = "3:0.2;5:0.6";
    Type(2, Criteria::Single, 99).neededItemsIds = {17, 99};
    Item(17, 1);
    Item(18, 1);
    Item(1, 7).defaultItemIdConfiguration = "ManStriker:17,Female:18,Bogus:17";
    ItemWithoutLook(2, 1).defaultItemIdConfiguration = "17";
    Build();
    const CustomizationItemData* earlier = catalogue.GetCustomizationItem(1);
    Build();

    const CustomizationItemData& item = *catalogue.GetCustomizationItem("item1");
    EXPECT_EQ(earlier->ToString(), "1(item1)");
    EXPECT_FALSE(item.type);
    EXPECT_EQ(item.GetDefaultItem(Kind::WomanGoalkeeper)->id, 18);
    EXPECT_EQ(item.GetDefaultItem(Kind::ManStriker)->id, 17);
    EXPECT_FALSE(item.GetDefaultItem());
    EXPECT_EQ(catalogue.GetCustomizationItem(2)->GetDefaultItem()->id, 17);
    EXPECT_TRUE(catalogue.IsExternalCustomizationItemReady(1));
    EXPECT_FALSE(catalogue.IsExternalCustomizationItemReady(2));

    const CustomizationItemType &first = *catalogue.GetCustomizationItemType(1),
                                &second = *catalogue.GetCustomizationItemType("type2");
    EXPECT_EQ(IdsOf(first.itemsWithThisType), (Ids{17, 18, 2}));
    EXPECT_EQ(first.botEquipChance, 0);
    EXPECT_EQ(*first.botEquipChanceByLevel.Find(5), 0.6f);
    EXPECT_EQ(second.botEquipChance, 0.5f);
    EXPECT_FALSE(second.neededItems.at(1) || second.unequipFallback);
}

TEST_F(Catalogue, SortsAndSearches) {
    Type(1);
    groups.Set(0, std::make_shared<CustomizationItemGroupJsonData>())->groupTag = "hairs";
    Item(120, 1).sortingOrderInUi = 5;
    Item(12, 1).rarity = Rarity::vip;
    Item(112, 1).alwaysOnTop = true;
    Item(70, 1).rarity = Rarity::vip;
    Item(5, 1).availableForCharacters = Kind::Female;
    ItemWithoutLook(6, 1);
    Build();
    auto found = [&](const char* search, bool owned = false) {
        return IdsOf(
            catalogue.GetFilteredItems(Kind::ManStriker, EquipmentUIGroups::hairs, owned, true, false, search));
    };
    EXPECT_EQ(found(""), (Ids{112, 70, 12, 120}));
    EXPECT_EQ(found("012"), (Ids{12, 120}));
    EXPECT_EQ(found(" ITEM1 "), (Ids{112, 12, 120}));
    EXPECT_EQ(found("", true), Ids());
    EXPECT_EQ(IdsOf(catalogue.GetFilteredItems(Kind::All, "type1", Rarity::common, false, false, true)),
              (Ids{120, 112, 5, 6}));
}

TEST_F(Catalogue, BotsFollowTheirRule) {
    for (int type : {1, 2, 3}) {
        Type(type).botEquipChance = "1";
        types.Get(type)->botFullRandomChance = 0;
        Item(10 * type, type).associationTagsString = "red";
        Item(10 * type + 1, type).associationTagsString = "blue";
        Item(10 * type + 2, type).rarity = Rarity::vip;
    }
    Type(4).botEquipChance = "1";
    Item(40, 4).rarity = Rarity::premium;  // no rule below allows it, but choosing must still end
    Item(15, 1).officialKitTag = Item(25, 2).officialKitTag = "club";
    auto level = [&](int number) -> CustomizationBotConfiguration& {
        CustomizationBotConfiguration& rule = Rule(number);
        rule.fromLevel = number, rule.toLevel = number + 1;
        rule.excludedTypeTags = {number == 1 ? "none" : "type4"};
        return rule;
    };
    level(1);
    level(2).vipPercentage = 100;
    level(3).forcedItemsConfigurations = {{12}};
    rules.Get(3)->excludedItemsConfigurations = {{20, 30}};
    level(4).officialKitChance = 1;
    rules.Get(4)->possibleOfficialKitsHashes = {CustomizationHash("club")};
    Build();

    using Outfits = std::set<std::set<int>>;
    const Outfits expected[] = {
        {{10, 20, 30}, {11, 21, 31}}, {{12, 22, 32}}, {{12, 21, 31}}, {{15, 25, 30}, {15, 25, 31}}};
    for (int number = 1; number <= 4; ++number) {
        Outfits drawn;
        for (int bot = 0; bot < 40; ++bot) {
            const Ids outfit = catalogue.GenerateRandomEquipmentSet(Kind::ManStriker, number, false);
            drawn.emplace(outfit.begin(), outfit.end());
        }
        EXPECT_EQ(drawn, expected[number - 1]) << "level " << number;
    }
    EXPECT_EQ(catalogue.GenerateRandomEquipmentSetCSV(Kind::None, 1, false), "empty");
}

TEST_F(Catalogue, NamesLoseSignsAndDigitsButNumbersStay) {
    std::vector<std::string> writing{"Ace_10!€ شیرین山", "10"};  // the fonts don't have the last letter
    catalogue.FilterStringsForWriting(writing);
    EXPECT_EQ(writing, (std::vector<std::string>{"Ace شیرین", "10"}));
}

TEST_F(Catalogue, ThePageRemembersItsTabs) {
    auto& page = *CharacterCustomizationUIManager::GetOrCreate();
    page.SetLastSelectedUIGroup(EquipmentUICategories::addon, EquipmentUIGroups::badges);
    EXPECT_EQ(page.GetLastSelectedUIGroup(EquipmentUICategories::addon), EquipmentUIGroups::badges);
    EXPECT_EQ(page.GetLastSelectedUIGroup(EquipmentUICategories::outfit), EquipmentUIGroups::shirts);
}

TEST(FilterData, TheOldestChoiceMakesRoom) {
    FilterData bucket(2, 1);
    bucket.AddIds({4, 5, 6});
    int dropped = -1;
    for (int id : {4, 5, 6}) EXPECT_TRUE(bucket.SelectItem(id, dropped));
    EXPECT_EQ(dropped, 4);
    EXPECT_FALSE(bucket.SelectItem(7, dropped) || bucket.SelectItem(4));
    EXPECT_TRUE(bucket.DeselectItem(5) && bucket.DeselectItem(4));
    EXPECT_EQ(bucket.selectedIds, std::vector{6});
}

}  // namespace
