// Checks our own lists of offers for settings that the engine accepts without a message, but never carries out.
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/Xml.h"
#include "engine/scene/Content.h"
#include "engine/storage/Files.h"
#include "promotions/engine/config/PropertyList.h"
#include "tests/promotions/engine/Configurations.h"

namespace {

using namespace configurations;
using engine::Json;
using tessaron::promotionsystem::PropertyList;
using Faults = std::vector<std::string>;
namespace fs = std::filesystem;

fs::path StoriesFolder() {
    return fs::path(engine::Content::Folder()) / "../tests/server/stories";
}

void CheckTriggers(const Json& value, bool isNested, Faults& faults) {
    if (value.Text() == "TUTORIAL_FINISHED") faults.push_back("an event that is never raised");
    if (value["count"].Integer() > 1) faults.push_back("a count that each restart forgets");
    if (isNested && value["triggerType"].Text().ends_with("TimeTrigger"))
        faults.push_back("a time trigger inside a nested one");
    for (const Json& item : value.List()) CheckTriggers(item, isNested, faults);
    for (const auto& [key, item] : value.Object()) CheckTriggers(item, isNested || key == "activationTriggers", faults);
}

void CheckActions(const Json& offer, Faults& faults) {
    const std::string first = offer["uniqueId"].Text() + "_action";
    for (int index = 0; const auto& [key, action] : offer["popUpActions"].Object()) {
        if (key != (index == 0 ? first : engine::Str(first, "_", index)))
            faults.push_back("an action without a button");
        ++index;
        if (action["actionType"].Text() != "transaction") continue;
        if (action["parameters"]["transactionId"].IsNull()) faults.push_back("a purchase without a transactionId");
        if (action["successTrigger"].IsNull()) faults.push_back("a purchase that the offer never hears of");
        if (action["popUpActionKillsOffer"].Bool() || action["popUpActionDeactivatesOffer"].Bool())
            faults.push_back("a flag on a purchase in place of its offer");
    }
}

void CheckPackage(const Json& popup, const fs::path& folder, Faults& faults) {
    const std::string package = popup["popUpImage"].Text();
    const bool hasWindow = popup["shouldHaveFrame"].Bool();
    if (package.empty() && !hasWindow) return;
    std::string text;
    engine::XmlElement data;
    if (!engine::Files::Read(folder / package / "data.xml", text) || !engine::ParseXml(text, data))
        return faults.push_back("a package without a template");
    if (hasWindow && text.find("\"JuskPromoPanel\"") == text.npos) faults.push_back("a window without a panel");
}

Faults FaultsOf(const Json& offer, const fs::path& folder) {
    Faults faults;
    if (offer["uniqueId"] != offer["offerName"]) faults.push_back("two names");
    CheckTriggers(offer, false, faults);
    CheckActions(offer, faults);
    CheckPackage(offer["popUpCustomData"], folder, faults);
    return faults;
}

TEST(AuthoredOffers, CanAllWork) {
    int checked = 0;
    for (const fs::path& path : fs::recursive_directory_iterator(StoriesFolder())) {
        if (path.filename() != "PromotionConfiguration.xml" && path.filename() != "PomConfiguration.xml") continue;
        std::string text;
        ASSERT_TRUE(engine::Files::Read(path, text));
        const Json offers = PropertyList::Read(text);
        for (const Json& offer : offers.List()) {
            const std::string id = offer["uniqueId"].Text();
            const Faults meant = id == "LOST" ? Faults{"a package without a template"} : Faults{};
            EXPECT_EQ(FaultsOf(offer, path.parent_path()), meant) << id << " in " << path;
            ++checked;
        }
    }
    EXPECT_GT(checked, 0);
}

TEST(AuthoredOffers, EachSlipIsFound) {
    const std::string slips[] = {
        "'offerName':'B'",
        "'startTrigger':" + Trigger("Event", "'activationEvent':{'events':[['TUTORIAL_FINISHED']]}"),
        "'startTrigger':" + On("MATCH_WON", "'count':3"),
        "'killTrigger':" + Trigger("NestedTriggers", "'activationTriggers':[" + After("'days':1") + "]"),
        Sells("B", "'transactionId':'pack'"),
        Sells("A", "'productId':7"),
        engine::Replace(Sells("A", "'transactionId':'pack'"), "'successTrigger'", "'other'"),
        engine::Replace(Sells("A", "'transactionId':'pack'"), "'actionType'",
                        "'popUpActionKillsOffer':true,'actionType'"),
        "'popUpCustomData':{'shouldHaveFrame':true}",
        "'popUpCustomData':{'shouldHaveFrame':true,'popUpImage':'bags'}",
    };
    for (const std::string& slip : slips)
        EXPECT_EQ(FaultsOf(PropertyList::Read(Plist(Offer("A", slip))), StoriesFolder() / "offers").size(), 1u) << slip;
}

}  // namespace
