// What characters can wear, how bots are dressed, and official kits.
#include "app/AssetBundleDownloadsManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "customization/catalogue/CustomizationItemTypeJsonData.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "net/ServerConnection.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class KitDownloads : public AssetBundleDownloadsManager {
public:
    void LoadRequest(const std::vector<std::string>& packageNames) override { requested = packageNames; }
    void SetNoNewRequests() override { requested.clear(); }
    std::vector<std::string> requested;
};
DESCRIBE_AS("OfficialKitsDownloadsManager", KitDownloads, AssetBundleDownloadsManager) {}

class Customization : public SectionsTest {};

}  // namespace

TEST_F(Customization, ItemsTakeFromTheirTemplatesWhatTheyLeaveOut) {
    Read(R"({"customizationItemTemplates": [
        {"templateName": "shirt", "type": 4, "rarity": "premium", "defaultItemCfg": "100", "characterMask": "Male",
         "foundInBags": "YES", "sortingOrderUI": "7", "bundlePackage": "shirts"},
        {"templateName": "shirt", "type": 5, "rarity": "common"}],
             "customizationList": [{"id": 9, "rarity": "unread"}],
             "customizationListGender": [
        {"id": 1, "tag": "a", "templateName": "shirt", "rarity": "vip", "characterMask": "ALL"},
        {"id": 2, "tag": "b", "templateName": "shirt", "type": 0, "foundInBags": "no", "sortingOrderUI": 0},
        {"id": 3, "templateName": "unknown", "rarity": "vip", "foundInBags": "yes",
         "characterMask": "ManStriker, WomanStriker"},
        {"id": 3, "rarity": "common"}],
             "customizationBadgesList": [{"id": 4, "rarity": "common", "characterMask": "ALL", "default": "YES"}]})");
    ParseCustomizationList();
    std::string items;
    for (const auto& [id, item] : customItemDict)
        items += Str(id, item->tag, " ", item->typeId, " ", NameOf(item->rarity), " ", item->characterMask, " ",
                     item->sortingOrderInUi, item->foundInBags ? " in bags" : "", item->ownedByDefault ? " owned" : "",
                     " ", item->package, "\n");
    EXPECT_EQ(items, R"(1a 4 vip 3 7 in bags shirts
2b 0 premium 3 0 shirts
3none 0 vip 5 0 
4none 0 common 15 0 owned 
)");

    for (const char* unusable : {R"({"id": 1})", R"({"id": 1, "rarity": "VIP"})", R"({"rarity": "vip"})",
                                 R"({"id": 1, "rarity": "vip", "characterMask": "manStriker"})",
                                 R"({"id": 1, "rarity": "vip", "sortingOrderUI": "x"})"}) {
        Read(Str(R"({"customizationList": [)", unusable, "]}"));
        EXPECT_THROW(ParseCustomizationList(), ConfigError) << unusable;
    }
}

TEST_F(Customization, RulesForBots) {
    Read(R"({"customizationList": [],
             "customizationItemType": [{"id": 1, "comboCriteria": "Single", "neededItemsIds": 12}],
             "customizationItemGroup": [{"id": 1, "defaultItemId": "12"}, {"id": 2}],
             "customizationBotConfig": [
        {"id": 1, "toLevel": 5, "premiumPercentage": 30, "vipBallPercentage": 2, "forcedItems": "12,13/14",
         "activeSlotsPercentages": "40 : \"1,2\"; 60: \"3\"", "possibleOfficialKits": "red"},
        {"id": 2, "minClientVersion": 1}, {"id": 3, "officialKitChance": 0.5, "possibleOfficialKits": "red,,blue"}],
             "customizationPlayerConfig": [{"id": 4, "toLevel": 9}]})");
    ParseCustomizationList();
    EXPECT_EQ(customItemTypeDict.Get(1)->neededItemsIds, std::vector{12});
    EXPECT_EQ(cusomItemGroupDict.Get(1)->defaultItemId, 12);
    EXPECT_EQ(cusomItemGroupDict.Get(2)->defaultItemId, std::nullopt);

    ASSERT_EQ(botConfigurationData.size(), 3u);
    const CustomizationBotConfiguration& rule = *botConfigurationData.Get(1);
    EXPECT_EQ(rule.premiumBallPercentage, 30);
    EXPECT_EQ(rule.vipBallPercentage, 2);
    EXPECT_EQ(rule.forcedItemsConfigurations, (std::vector<std::vector<int>>{{12, 13}, {14}}));
    EXPECT_EQ(rule.excludedItemsConfigurations, std::vector<std::vector<int>>(1));
    EXPECT_EQ(rule.excludedTypeTags, std::vector<std::string>{"none"});
    ASSERT_EQ(rule.activeSlotsPercentages.size(), 2u);
    EXPECT_EQ(rule.activeSlotsPercentages[0].percentage, 40);
    EXPECT_EQ(rule.activeSlotsPercentages[1].value, "3");
    EXPECT_TRUE(rule.possibleOfficialKitsHashes.empty());
    EXPECT_EQ(botConfigurationData.Get(3)->possibleOfficialKitsHashes.size(), 2u);
    EXPECT_EQ(botConfigurationData.Get(4)->toLevel, 1);
}

TEST_F(Customization, OfficialKits) {
    auto* packages = World::Create("Packages")->AddComponent<KitDownloads>();
    Read(R"({"officialKits": [{"id": 7, "officialKitName": "red", "package": "reds", "purchaseId": "red_kit",
                              "itemIds": "11,12,11,13"},
                             {"id": 8, "package": "reds", "maxClientVersion": 0}, {"id": 7, "package": "none"}],
             "officialKitsOrdering": [{"countryCode": "default", "officialKitNames": "red, blue"}]})");
    ParseOfficialKits();
    EXPECT_EQ(packages->requested, std::vector<std::string>{"reds"});
    EXPECT_EQ(OfficialKitsManager::Get()->GetOfficialKitDescription(7)->name, "red");
    EXPECT_EQ(OfficialKitsManager::Get()->GetOfficialKitDescription(8), nullptr);

    // A pack grants the whole kit.
    World::Create("Connection")->AddComponent<ServerConnection>();
    auto* player = World::Create("Player")->AddComponent<PlayerData>();
    using Type = vazizo::user_info_update::type_enum;
    for (bool grantToPlayer : {false, true}) {
        std::vector<vazizo::user_info_update> updates = {getUserInfoUpdate(12, 0, Type::product),
                                                         getUserInfoUpdate(11, 5, Type::coins)};
        EnsureOfficialKitItemsGranted("red_kit", updates, grantToPlayer);
        ASSERT_EQ(updates.size(), 4u);
        EXPECT_EQ(updates[0].final_amount, 1);
        EXPECT_EQ(updates[2].product_id, 11);
        EXPECT_EQ(updates[3].product_id, 13);
        EXPECT_EQ(player->productsOwned.size(), grantToPlayer ? 2u : 0u);
        EnsureOfficialKitItemsGranted("another", updates, grantToPlayer);
        EXPECT_EQ(updates.size(), 4u);
    }

    GameSettings::Current().officialKitsShopEnabled = false;
    ParseOfficialKits();
    EXPECT_TRUE(packages->requested.empty());
}
