// The shipped wardrobe on the shipped figures, with both sides' managers and the stored slots.
#include <gtest/gtest.h>

#include <chrono>
#include <map>
#include <set>

#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/catalogue/OfficialKitsDownloadsManager.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/figure/FigurePiece.h"
#include "customization/figure/painting/IconStudio.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "economy/balls/BallJsonData.h"
#include "engine/base/Workers.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Content.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "protocol/customization_info.h"
#include "protocol/player_customization.h"
#include "protocol/session_state.h"

namespace {

using namespace engine;
using enum CharacterFilterFlag;
using Action = PlayerCustomizationDataManager::EquipAction;

constexpr const char* kFirstStriker = "skin_1 hair_short shirt_red trousers_white socks_red shoes_white";
constexpr const char* kFallbacks = "skin_1 shirt_red trousers_white shoes_black socks_white";

class Wardrobe : public ::testing::Test {
protected:
    void SetUp() override {
        World::Clone(*Content::Template("test/Game", R"(<object>
            <LocalizationManager/><KVMapHolderManager/><RuntimeConfigurationHolderManager/><ConfigurationManager/>
            <TaskExecutorScript/><CustomizationDownloadsManager/>
            <include file='screens/customization/Managers'/>
            <object name='Match'><object name='Strikers'>
                <object name='Player'>
                    <object name='Striker' template='customization/Striker'/>
                    <object name='Goalkeeper'><object name='Keeper' template='customization/Keeper' active='false'/></object>
                </object>
                <object name='Opponent'>
                    <object name='Striker' template='customization/Striker' active='false'/>
                    <object name='Goalkeeper'><object name='Keeper' template='customization/Keeper' active='false'/></object>
                </object>
            </object></object>
        </object>)"));
        world.Run(0.02);
        for (int frame = 0; frame < 10 && !ConfigurationManager::Instance()->dataReady; ++frame) {
            Workers::WaitForAll();
            world.Run(0.02);
        }
        ConfigurationManager::Instance()->InitializeCharacterCustomizationManager();
        catalogue = CharacterCustomizationManager::Get();
        holder = PlayerCustomizationDataHolder::Get();
        player = PlayerCustomizationDataManager::Get();
        striker = player->GetCustomizationHandlerForSlot(2);
        keeper = player->GetCustomizationHandlerForSlot(3);
        PlayerData::SetPPUserDataId("7");
        holder->ReadPlayerDataFromPrefs(true);
    }

    void Restart() {
        Settings::RestartShared();
        catalogue->Initialize();
        holder->ReadPlayerDataFromPrefs(true);
    }
    static FigurePiece& PieceOf(const Component* figure, const char* name) {
        return *figure->Owner().FindBelow(name)->Get<FigurePiece>();
    }

    TemporaryData data;
    TestWorld world;
    CharacterCustomizationManager* catalogue;
    PlayerCustomizationDataHolder* holder;
    PlayerCustomizationDataManager* player;
    CharacterCustomizationHandler *striker, *keeper;
};

TEST_F(Wardrobe, EveryItemAndBallHasItsLookAndItsIcon) {
    ASSERT_TRUE(GraphicsDevice::OpenOffscreen());
    std::vector<std::pair<std::string, std::shared_ptr<const Sprite>>> icons;
    for (const CustomizationItemData* item : catalogue->GetFilteredItems(All, false, true)) {
        ASSERT_TRUE(item->model && item->model->HasIcon()) << item->tag;
        icons.emplace_back(item->tag, item->model->EquipIcon());
    }
    for (const auto& [id, ball] : ConfigurationManager::Instance()->ballsJsonsDictionary) {
        const std::string& tag = ball->Tag;
        const BallCustomizationModelSO* look = catalogue->getBallCustomizationModel(tag);
        ASSERT_TRUE(look && look->HasIcon()) << tag;
        icons.emplace_back(tag, look->EquipIcon());
    }
    while (IconStudio::Get()->IsBusy()) world.Run(0.02);

    std::map<std::string, std::string> seen;  // tags by pixels
    for (const auto& [tag, icon] : icons) {
        const Image image = icon->texture->Read();
        const std::string pixels(reinterpret_cast<const char*>(image.Pixels()), 4u * image.Width() * image.Height());
        EXPECT_NE(pixels.find('\xFF'), pixels.npos) << tag << " is empty";
        EXPECT_EQ(seen.try_emplace(pixels, tag).first->second, tag) << "they look the same";
    }
}

TEST_F(Wardrobe, FourOutfitsAndTheirWritingAreKept) {
    EXPECT_EQ(striker->Outfit(), kFirstStriker);
    EXPECT_TRUE(keeper->IsEquipped("cap_green"));  // he has never been shown
    EXPECT_TRUE(player->BestFitEquipUnequip(601, Action::Toggle, {Striker}));
    EXPECT_FALSE(player->BestFitEquipUnequip(601, Action::Toggle, {Striker}));  // nobody goes without a shirt
    EXPECT_TRUE(player->BestFitEquipUnequip(1401, Action::Toggle, {ManStriker, WomanGoalkeeper, ManGoalkeeper}));
    player->Write(2, 0, "Ali_7");
    player->Write(2, 1, "1\";,0");

    player->ChangeActiveGender(Male, Female);
    EXPECT_EQ(player->GetActiveGender(), Female);
    EXPECT_EQ(PieceOf(striker, "Shirt").mesh, Mesh::Find("woman/Shirt"));
    EXPECT_TRUE(striker->GetWritingInstances().empty());
    EXPECT_FALSE(player->Equip(2, 602));
    EXPECT_TRUE(player->Equip(4, 602));
    player->SynchServer();

    Restart();
    EXPECT_TRUE(striker->IsEquipped("shirt_white") && striker->IsEquipped("hair_ponytail"));
    player->ChangeActiveGender(Female, Male);
    EXPECT_TRUE(player->IsEquipped(Striker, 601, false) && player->IsEquipped(Goalkeeper, 1401, false));
    EXPECT_EQ(striker->GetWritingInstances(), (std::vector<std::string>{"Ali", "1;0"}));
}

TEST_F(Wardrobe, AKitIsWornWholeAndGivesTheEarlierClothesBack) {
    player->Equip(2, 601);
    player->Equip(2, 640);
    for (int id : OfficialKitsManager::Get()->GetOfficialKitsIds()) {
        const auto kit = OfficialKitsManager::Get()->GetOfficialKitDescription(id);
        player->BestFitEquipUnequip(kit->itemIds.back(), Action::Equip, {Striker});
        EXPECT_EQ(player->GetOfficialKitEquippedItems(Striker), kit->itemIds);
        EXPECT_TRUE(kit->GetBannerInstance(nullptr));
    }
    EXPECT_FALSE(striker->IsEquipped(640, true) || player->Equip(2, 640));
    EXPECT_TRUE(player->CantEquipBecauseOfOfficialKit(Striker, 640));

    Restart();
    player->SaveTmpState(2);
    player->Equip(2, 602);  // only tried on, out of a bag
    player->RestoreSavedTempState(2);
    player->BestFitEquipUnequip(striker->GetOfficialKitEquippedItems()[0], Action::Unequip, {Striker});
    EXPECT_EQ(striker->Outfit(), "skin_1 hair_short shoes_white shirt_blue trousers_white socks_red");
    EXPECT_EQ(OfficialKitsManager::Get()->GetOfficialKitsListByCountryCode("US", true).size(), 5u);
}

TEST_F(Wardrobe, DamagedOutfitsGiveWayToFallbacks) {
    const std::pair<const char*, std::string> cases[] = {
        {"2::\"601", kFirstStriker},
        {"\xff\x01 nonsense", kFirstStriker},
        {"2::\"\";", kFirstStriker},
        {"1::\"5000\";", kFirstStriker},
        {"2::\"9999,235,1400\";", kFallbacks},
        {"2::\"1\";x::\"?\";99999999999::\"2\";2::\" 601 ,x,,100\";",
         "shirt_blue hair_crew skin_1 trousers_white shoes_black socks_white"}};
    for (const auto& [stored, outfit] : cases) {
        Settings::Shared().SetText("7_pp_pcdh_slots", "1,2,3");
        Settings::Shared().SetText("7_pp_pcdh_equipment", stored);
        holder->ReadPlayerDataFromPrefs(true);
        EXPECT_EQ(striker->Outfit(), outfit) << stored;
    }
    player->SynchServer();
    EXPECT_EQ(holder->GetDataList(2)->size(), 2u);  // what was stored is not replaced by what is shown
}

TEST_F(Wardrobe, TheSessionDressesThePlayerAndTheMatchHisOpponent) {
    vazizo::session_state session;
    session.equipment_selected_slots = "1,4,5";
    session.equipped_items = {{1, ""}, {4, "3,236,607"}, {5, ""}};
    session.back_writing = {{4, "Shirin, 9"}};
    holder->ReadPlayerDataFromServer(session);
    EXPECT_EQ(holder->GetDataCSV(1), "5000");
    EXPECT_EQ(striker->Outfit(), "skin_3 hair_bob shirt_purple trousers_white shoes_black socks_white");
    EXPECT_TRUE(keeper->ThisCharacter == WomanGoalkeeper && keeper->IsTypeEquipped("gloves"));
    for (const CustomizationItemData* item : keeper->WornItems()) EXPECT_TRUE(item->ownedByDefault) << item->tag;

    vazizo::player_customization items, writing;
    ASSERT_TRUE(holder->FillInPlayerCustomization(items) && holder->FillInPlayerBackwriting(writing));
    writing.equipped_items[0].equipped_items = "Bot!,1";
    auto& opponent = *OpponentCustomizationDataManager::Get();
    const CharacterCustomizationHandler& rival = *opponent.GetCustomizationHandlerForSlot(4);
    opponent.PreloadCustomizationDefaults();
    holder->ReadOpponentDataFromServer("1,4,5", &items, &writing);
    world.Run(1.5);
    EXPECT_EQ(rival.Outfit(), striker->Outfit());
    EXPECT_EQ(rival.Owner().Position(), Vector3());  // the preloading, which ends later, doesn't move him
    EXPECT_EQ(rival.GetWritingInstances()[0], "Bot");
    EXPECT_NE(PieceOf(&rival, "Shirt").SharedMaterial()->GetTexture("_Writing"),
              PieceOf(striker, "Shirt").SharedMaterial()->GetTexture("_Writing"));

    // A player who has written nothing has his name on the shirt.
    World::Create("Opponents")->AddComponent<OtherUserDataStorage>()->SetRealOpponent("7", "", "Arash!", "", 3);
    writing.equipped_items[0].equipped_items = "Player,1";
    holder->ReadOpponentDataFromServer("1,4,5", &items, &writing);
    EXPECT_EQ(rival.GetWritingInstances()[0], "Arash");

    holder->ReadOpponentDataFromServer("2", nullptr, nullptr);
    EXPECT_EQ(rival.Outfit(), kFallbacks);
}

template <class Downloads>
struct Delivering : Downloads {
    void Deliver(const std::string& file, const std::string& xml) {
        AssetBundlePackState pack{.packageName = "parcel", .assets = {{{file, file + ".xml", nullptr, xml}}}};
        this->FinalizeLoading(pack);
    }
};

TEST_F(Wardrobe, PackagesBringLooksAndBanners) {
    Delivering<CustomizationDownloadsManager>().Deliver(
        "Ball_New",
        "<object><BallCustomizationModelSO/><MaterialHolder Materials='Ball'/>"
        "<ItemModelGenerator nameCharsToUse='a; b'/><ItemModelModifier destinationMaterial='Ball'/></object>");
    catalogue->InitLoadedItems();
    EXPECT_TRUE(catalogue->getBallCustomizationModel("ball_new"));

    const auto kit = OfficialKitsManager::Get()->GetOfficialKitDescription(12);
    kit->FreeBannerInstance(true);
    Delivering<OfficialKitsDownloadsManager>().Deliver("data_12", "<object><object name='Sent' size='9 9'/></object>");
    EXPECT_EQ(kit->GetBannerInstance(nullptr)->Name(), "Sent");
    EXPECT_EQ(Content::TakeProblems(), std::vector<std::string>());
}

TEST_F(Wardrobe, BotsBeginPlainAndGetRicher) {
    auto dearItemsOfTwenty = [&](int level) {
        int dear = 0;
        for (int bot = 0; bot < 20; ++bot)
            for (int id : catalogue->GenerateRandomEquipmentSet(ManStriker, level, false))
                dear += catalogue->GetCustomizationItem(id)->rarity != CustomizationItemRarity::common;
        return dear;
    };
    EXPECT_EQ(dearItemsOfTwenty(1), 0);
    EXPECT_GT(dearItemsOfTwenty(45), 60);
    EXPECT_EQ(catalogue->GenerateRandomActiveSlots(Male, 1), "2,3");
    EXPECT_EQ(catalogue->FilterActiveSlotsForCharacterFilter("3", WomanStriker), "4");
}

TEST_F(Wardrobe, FiveHundredChangesLeaveNothingBehind) {
    std::vector<std::weak_ptr<void>> used;  // materials, and the textures that were painted for them
    auto noteUsed = [&] {
        int hairs = 0;
        for (const FigurePiece* piece : striker->Owner().GetAllBelow<FigurePiece>()) {
            const std::shared_ptr<Material> material = piece->SharedMaterial();
            ASSERT_TRUE(material) << piece->Owner().Name();
            hairs += piece->Owner().Name().starts_with("Hair");
            used.push_back(material);
            for (const auto& entry : material->Values().Entries())
                if (entry.value.texture && entry.value.texture->Name() == "render texture")
                    used.push_back(entry.value.texture);
        }
        ASSERT_LE(hairs, 1);
        for (const char* piece : {"Head", "Shirt", "Shorts", "Socks", "Shoes"})
            ASSERT_TRUE(PieceOf(striker, piece).IsLive());
    };
    auto stillAlive = [&] {
        std::set<void*> alive;
        for (const auto& thing : used) alive.insert(thing.lock().get());
        alive.erase(nullptr);
        return alive.size();
    };
    noteUsed();
    const size_t before = stillAlive();

    const CustomizationItems all = catalogue->GetFilteredItems(Striker, false, false);
    std::chrono::duration<double, std::milli> spent{};
    for (size_t change = 0; change < 500; ++change) {
        const auto start = std::chrono::steady_clock::now();
        if (change % 25 == 0) player->ChangeActiveGender(player->GetActiveGender(), change % 50 ? Male : Female);
        player->Equip(player->GetBestFitActiveSlotForCharacter(Striker), all[change * 37 % all.size()]->id);
        spent += std::chrono::steady_clock::now() - start;
        ASSERT_NO_FATAL_FAILURE(noteUsed());
    }
    RecordProperty("millisecondsPerChange", Str(spent.count() / 500));
    Settings::Shared().DeleteAll();
    holder->ReadPlayerDataFromPrefs(true);
    noteUsed();
    EXPECT_EQ(stillAlive(), before);
}

}  // namespace
