#include "engine/scene/World.h"
#include "promotions/engine/config/DataAccessSolver.h"
#include "promotions/engine/config/PromotionDataAccessManager.h"
#include "promotions/engine/offers/Assets.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "tests/promotions/engine/Host.h"

namespace tessaron::promotionsystem {
namespace {

template <class T>
std::shared_ptr<T> Built(const std::string& json) {
    return PromoVO::Make<T>(nullptr, Configured(json));
}

TEST(PromoMapping, ConvertsWhatSuitsAFieldAndLeavesTheRest) {
    const std::pair<const char*, int> wholeNumbers[] = {
        {"7", 7},    {"2.5", 2},  {"3.5", 4}, {"'12'", 12}, {"true", 1},        {"null", 0},
        {"'x'", -1}, {"[1]", -1}, {"{}", -1}, {"1e30", -1}, {"5000000000", -1}, {"'@2030-01-01'", -1}};
    for (auto [value, expected] : wholeNumbers)
        EXPECT_EQ(Built<PopupActionParametersVO>(engine::Str("{'tier':", value, "}"))->tier, expected) << value;

    auto text = Built<TextEntryVO>(
        "{'tag':5,'dataType':true,'multiline':'true','ttfFontSize':'1.5','offsetX':3,'anchorX_':1,'ANCHORY':1,"
        "'colorData':'red','textEntries':'one','imageEntries':[{'zOrder':2,'params':{'a':1}},7]}");
    EXPECT_EQ(text->tag + text->dataType, "5true");
    EXPECT_FALSE(text->multiline);
    EXPECT_EQ(std::tuple(text->ttfFontSize, text->offsetX, text->anchorX, text->anchorY), std::tuple(1.5, 3, .5, .5));
    EXPECT_EQ(text->colorData->Hex(), 0);
    EXPECT_TRUE(text->textEntries.empty());
    ASSERT_EQ(text->imageEntries.size(), 2u);
    EXPECT_EQ(text->imageEntries[0]->zOrder, 2);
    EXPECT_EQ(text->imageEntries[0]->params["a"].Integer(), 1);
}

TEST(PromoMapping, ReadsPropertyLists) {
    auto time = [](const char* text) {
        std::optional<Date> date = PropertyList::ToDate(PropertyList::Read(engine::Str("<date>", text, "</date>")));
        return date ? DateUtils::getUnixTimestamp(*date) : kNoTime;
    };
    EXPECT_EQ(time("1970-01-02"), kDay);
    EXPECT_EQ(time("1970-01-01T01:02:03Z"), kHour + 2 * kMinute + 3 * kSecond);
    EXPECT_EQ(time("00:00:05") - time("0001-01-01"), 5 * kSecond);
    EXPECT_EQ(time("2030-02-30"), kNoTime);

    Value record = PropertyList::Read(
        "<dict><key>a</key><integer>1</integer><key>a</key><integer>2</integer><key>b</key><integer>2.5</integer>"
        "<key>c</key><real>x</real><key>d</key><string/><key>last</key></dict>");
    EXPECT_EQ(record["a"].Integer(), 2);
    EXPECT_TRUE(record["b"].IsNull());
    EXPECT_TRUE(std::isnan(record["c"].Number()));
    EXPECT_TRUE(record["d"].IsText());
    EXPECT_FALSE(Utils::convertPlist("<plist/>"));
    EXPECT_THROW(Utils::convertPlist(Plist("{}")), PromoError);
}

TEST(PromoMapping, ListsAnOffersAssetsInOrder) {
    Host host({Offer("A",
                     "'badgeConfiguration':{'buttonTextLabels':[{'bitmapFontName':'big.fnt'},{}],"
                     "  'buttonBackgroundImage':{'type':'FramedSprite','frameName':'plate','spriteFilename':'p.png'}},"
                     "'popUpCustomData':{'popUpImage':'back.png','imageEntries':["
                     "  {'imageData':{'frameName':'ball','plistFilename':'things'}},"
                     "  {'type':'HorizontalStretchFrame','frameDescription':'bar','plistFilename':'bars'}]}")});
    AssetList assets;
    TextList listed;
    for (const AssetDefinition& a : host["A"].getResourceList(assets))
        listed.push_back(engine::Str(a.name, "|", a.spriteName, "|", a.atlasName, "|", int(a.isAtlas),
                                     int(a.isBitmapFont), int(a.isFramedSprite)));
    EXPECT_EQ(listed, (TextList{"ball|ball|things|100", "|bar|bars|101", "back.png|back.png||000",
                                "p.png|plate.plist||001", "big.fnt|big.png|big.fnt|010"}));
}

class PromoTargeting : public testing::Test {
protected:
    struct Player : IPromotionDataAccessProtocol {
        std::string text = "b";
        double number = 0;

        std::string getGroupForTest(const std::string& testId) override { return testId == "T" ? text : ""; }
        std::string getClientLanguage() override { return text; }
        std::string currentPlatformType() override { return text; }
        std::string getPropertyType(const std::string& type, const ValueMap* info) override {
            return type == "P" && info && info->contains("k") ? text : "";
        }
        double getNumberPropertyType(const std::string&) override { return number; }
    };

    PromoTargeting() { PromotionDataAccessManager::initWithDelegate(player); }

    static std::string Late(const std::string& kind, const std::string& keys) {
        return "{'dataAccess':{'type':'JUSKPromoDataAccess" + kind + "'," + keys + "}}";
    }
    static std::string ByLanguage(const std::string& inB, const std::string& otherwise) {
        return Late("Localization", "'valueForLanguage':[{'languages':['default'],'value':" + otherwise +
                                        "},{'languages':['b'],'value':" + inB + "}]");
    }
    static Value Solved(const std::string& late) {
        return DataAccessSolver::solve(DataAccessSolver::getDataAccess(Configured(late)["dataAccess"]));
    }

    engine::TestWorld world;
    std::shared_ptr<Player> player = std::make_shared<Player>();
};

TEST_F(PromoTargeting, ATextChoosesItsFirstEntryOrTheDefault) {
    const std::array<std::string, 3> kinds[] = {
        {"ABtest", "'testId':'T','valueForGroup'", "groups"},
        {"Localization", "'valueForLanguage'", "languages"},
        {"Platform", "'valueForPlatform'", "platforms"},
        {"UserProperty", "'propertyType':'P','propertyInfo':{'k':1},'valueForProperty'", "properties"}};
    for (const auto& [kind, keys, list] : kinds) {
        std::string late = Late(kind, engine::Str(keys, ":[{'", list, "':['a','default'],'value':1},{'", list,
                                                  "':['b'],'value':2},{'", list, "':['b'],'value':3}]"));
        player->text = "b";
        EXPECT_EQ(Solved(late).Integer(), 2) << kind;
        player->text = "B";
        EXPECT_EQ(Solved(late).Integer(), 1) << kind;
    }
    EXPECT_TRUE(Solved(Late("ABTest", "'testId':'T'")).IsNull());

    player->text = "b";
    PromotionDataAccessManager::initWithDelegate(nullptr);
    EXPECT_EQ(Solved(ByLanguage("1", "2")).Integer(), 2);
}

TEST_F(PromoTargeting, ANumberChoosesByRanges) {
    std::string late =
        Late("NumberProperty",
             "'valueForRange':[{'ranges':[{'inferior':0,'superior':10}],'value':1},"
             "{'ranges':[{'inferior':10,'superior':20,'excludeSuperior':true},{'superior':-5}],'value':2},"
             "{'ranges':['default'],'value':3},{'ranges':[{'inferior':20}],'value':4}]");
    const std::pair<double, int> cases[] = {{10, 1}, {10.5, 2}, {20, 3}, {-9, 2}, {-1, 3}, {NAN, 1}};
    for (auto [number, expected] : cases) {
        player->number = number;
        EXPECT_EQ(Solved(late).Integer(), expected) << number;
    }
}

TEST_F(PromoTargeting, TemplatesAreFilledAfreshAndCirclesEnd) {
    std::string circle = Late("Indirect", "'target':'circle'");
    DataAccessSolver::loadIndirectData(
        Configured("{'TemplateConfig':{'t':{'text':'TAG','other':'TAGS'}},"
                   "'IndirectConfig':{'chain':" +
                   ByLanguage("5", "6") + ",'circle':" + circle + "}}"));
    EXPECT_EQ(Solved(Late("Indirect", "'target':'chain'")).Integer(), 5);
    EXPECT_EQ(Solved(Late("Indirect", "'target':['TemplateConfig','t','text']")).Text(), "TAG");

    std::string filled =
        Late("IndirectTemplate",
             "'target':'t','replacements':[{'replaceTag':'TAG','replaceValue':" + ByLanguage("'yes'", "'no'") + "}]");
    EXPECT_EQ(Solved(filled), Configured("{'text':'yes','other':'TAGS'}"));
    player->text = "c";
    EXPECT_EQ(Solved(filled)["text"].Text(), "no");

    engine::LogCapture log;
    EXPECT_TRUE(Solved(circle).IsNull());
    EXPECT_EQ(Warnings(log), 1u);
}

TEST_F(PromoTargeting, ResolvingUpdatesNestedObjectsInPlace) {
    auto text = Built<TextEntryVO>("{'tag':" + ByLanguage("'one'", "'two'") +
                                   ",'colorData':" + ByLanguage("{'r':1,'g':2}", "{'r':3}") +
                                   ",'textEntries':[{'zOrder':" + ByLanguage("4", "5") + "}]}");
    EXPECT_EQ(text->tag, "");
    text->resolve();
    const ColorDataVO* color = text->colorData.get();
    EXPECT_EQ(std::tuple(text->tag, color->r, text->textEntries[0]->zOrder), std::tuple("one", 1, 0));

    player->text = "c";
    text->resolve(true);
    ASSERT_EQ(text->colorData.get(), color);
    EXPECT_EQ(std::tuple(text->tag, color->r, color->g, text->textEntries[0]->zOrder), std::tuple("two", 3, 2, 5));
}

TEST_F(PromoTargeting, ChosenTriggersWorkAndOutlastAResolve) {
    std::string stores = "'storeChanges':[{'activateProduct':" + ByLanguage("'x'", "'y'") + "}]";
    Host host({Offer("A", "'startTrigger':" + ByLanguage(On("GO"), On("OTHER")) +
                              ",'killTrigger':" + After("'hours':" + ByLanguage("2", "9")) + "," + stores)});
    host["A"].resolve(true);
    host.Post("GO");
    EXPECT_TRUE(host.system->isProductActivated("x"));

    player->text = "c";
    host["A"].resolve(true);
    host.Pass(2 * kHour);
    EXPECT_EQ(host.State("A"), "KILLED");
    EXPECT_TRUE(host.system->getActivatedProducts().empty());
}

}  // namespace
}  // namespace tessaron::promotionsystem
