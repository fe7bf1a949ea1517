// A stadium gets the look that belongs to the match, and keeps the last one if something is missing.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "app/GameManager.h"
#include "app/packages/DynamicImageCacher.h"
#include "app/settings/GameSettings.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/storage/TemporaryData.h"
#include "stage/animation/FlagOffset.h"
#include "stage/animation/FlagsEmissionSet.h"
#include "stage/crowd/CrowdManager.h"
#include "stage/crowd/CrowdUVTileAnimationController.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/lighting/TimeOfDay.h"
#include "stage/personalization/BlittableTexturesHolder.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/personalization/StadiumPersonalizationItem.h"
#include "stage/personalization/StadiumSurroundings.h"
#include "stage/personalization/StadiumTexturesLocalLoader.h"
#include "stage/render/RenderTextureGenerator.h"
#include "tests/support/GameTest.h"

namespace {

using namespace engine;
using Item = StadiumPersonalizationItem;
using Kind = StadiumPersonalizationItemType;
using Configuration = StadiumPersonalization::Configuration;

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

Configuration Look(int id, const std::string& place) {
    auto look = std::make_shared<StadiumConfiguration>();
    look->id = id;
    look->flagTextureId = "Flag_" + place;
    look->bannerTextureId = "Banners_" + place;
    look->fieldTextureId = "Field_sand";
    return look;
}

std::shared_ptr<Texture> Plain(std::string_view name, uint32_t color = 0xFFFFFFFF) {
    return std::make_shared<Texture>(name, Image(8, 4, color), Texture::Options{.wrap = Texture::Wrap::Mirror});
}

class StadiumLooks : public testing::Test {
protected:
    // With a material of its own; `prepare` comes before it is shown.
    MeshRenderer* AddItem(Kind kind, const std::function<void(Item&)>& prepare = {}) {
        SceneObject* object = World::Create("Item");
        object->SetActive(false);
        auto* renderer = object->AddComponent<MeshRenderer>();
        renderer->mesh = Mesh::Find("Quad");
        renderer->SetSharedMaterial(std::make_shared<Material>("Unlit"));
        Item* item = object->AddComponent<Item>();
        item->stadiumPersonalizationItemType = kind;
        item->changingTextureName = kind == Kind::Smoke ? "_Color" : "_MainTex";
        if (prepare) prepare(*item);
        object->SetActive(true);
        return renderer;
    }
    static std::shared_ptr<Texture> Shown(const Renderer* renderer) {
        return renderer->SharedMaterial()->GetTexture("_MainTex");
    }

    TemporaryData data;
    TestWorld world;
    StadiumPersonalization* looks = World::Create("Looks")->AddComponent<StadiumPersonalization>();
};

TEST_F(StadiumLooks, ItemsFollowTheLookAndKeepWhatItLacks) {
    MeshRenderer *flag = AddItem(Kind::BigFlag), *banner = AddItem(Kind::Banner), *smoke = AddItem(Kind::Smoke);
    MeshRenderer* optional = AddItem(Kind::None, [](Item& item) { item.isOptional = true; });
    Configuration beach = Look(12, "beach"), humble = Look(1, "nowhere");
    beach->particleTint = kRed;
    beach->isNight = true;
    humble->flagTextureId = "Flag_street";
    humble->enableOptionalElements = false;

    looks->UpdateStadiumPerosnalization(12);  // before anything was read
    EXPECT_FALSE(Shown(flag) || looks->GetAnyConfiguration() || looks->GetAllAvailableStadiumConfigurations());
    auto* time = World::Create("Sky")->AddComponent<TimeOfDay>();
    looks->OnConfigDataParsed(std::vector{humble, beach});
    EXPECT_EQ(Shown(flag), Texture::Find("Flag_beach"));
    EXPECT_EQ(Shown(AddItem(Kind::Field)), Texture::Find("Field_sand")) << "who comes late is served at once";
    EXPECT_EQ(smoke->SharedMaterial()->GetColor("_Color"), kRed);
    EXPECT_TRUE(time->IsNight());
    EXPECT_EQ(looks->GetAllAvailableStadiumConfigurations(), std::vector{beach});
    EXPECT_EQ(looks->GetAnyConfiguration(), humble);

    looks->UpdateStadiumPerosnalization(1);
    EXPECT_EQ(Shown(flag), Texture::Find("Flag_street"));
    EXPECT_EQ(Shown(banner), Texture::Find("Banners_beach"));
    EXPECT_FALSE(optional->IsEnabled() || time->IsNight());

    looks->UpdateStadiumPerosnalization(99);
    EXPECT_FALSE(looks->ThisConfiguratuion());
    EXPECT_EQ(Shown(flag), Texture::Find("Flag_street"));

    flag->Owner().SetActive(false);
    looks->UpdateStadiumPerosnalization(12);
    EXPECT_EQ(Shown(flag), Texture::Find("Flag_street"));
    EXPECT_TRUE(optional->IsEnabled());

    looks->OnConfigDataParsed(std::vector<Configuration>());
    EXPECT_FALSE(looks->ThisConfiguratuion() || looks->GetAnyConfiguration());
}

TEST_F(StadiumLooks, TheMatchChoosesTheLook) {
    auto* game = World::Create("Game")->AddComponent<GameManager>();
    auto chapter = std::make_shared<CareerChapterUiData>();
    chapter->configurationId = 12;
    CareerManager::ChapterUis chapters;
    chapters.Add(0, chapter);
    World::Create("Career")->AddComponent<CareerManager>()->Initialize({}, {}, chapters, {});
    game->CurrentCareerStageData = std::make_shared<CareerStageData>();

    const struct {
        int ofTier;
        bool forced, inCareer, knows17;
        int shown;
    } cases[] = {{2, false, false, true, 2},
                 {-1, false, false, true, 1},
                 {2, true, false, true, 17},
                 {2, true, false, false, 2},
                 {2, true, true, true, 12}};
    for (const auto& c : cases) {
        GameSettings::Current().forceWorldCupStadium = *GameManager::isInCareerMode = false;
        looks->OnConfigDataParsed(
            std::vector{Look(1, "street"), Look(2, "city"), Look(12, "beach"), Look(c.knows17 ? 17 : 3, "nations")});
        looks->UpdateStadiumPerosnalization(1);
        auto tier = std::make_shared<TierData>();
        tier->stadiumId = c.ofTier;
        game->CurrentTierData = tier;
        GameSettings::Current().forceWorldCupStadium = c.forced;
        *GameManager::isInCareerMode = c.inCareer;
        looks->DressForCurrentMatch();
        EXPECT_EQ(looks->ThisConfiguratuion()->id, c.shown) << &c - cases;
    }
}

TEST_F(StadiumLooks, PicturesThatComeLaterAreShown) {
    auto* cacher = World::Create("Images")->AddComponent<DynamicImageCacher>();
    cacher->allTextures.push_back({"Flag_city", Plain("stale")});
    MeshRenderer *flag = AddItem(Kind::SmallFlag), *banner = AddItem(Kind::Banner);
    looks->OnConfigDataParsed(std::vector{Look(17, "Uk")});
    EXPECT_FALSE(Shown(flag) || Shown(banner));
    EXPECT_EQ(cacher->GetLoadedTexture("Flag_city"), Texture::Find("Flag_city"));

    const auto builtIn = Plain("Flag_England"), downloaded = Plain("");
    StadiumTexturesLocalLoader::RegisterTexture(builtIn);
    cacher->allTextures.push_back({"Banners_Uk", downloaded});
    looks->OnCurrentRequestsCompleted(true);
    EXPECT_EQ(Shown(flag), builtIn);
    EXPECT_EQ(Shown(banner), downloaded);
}

TEST_F(StadiumLooks, ItemsColourTheirOwnMeshAndGiveWayOnWeakDevices) {
    looks->OnConfigDataParsed(std::vector{Look(17, "nations")});
    const MeshRenderer* flag = AddItem(Kind::BackFlag, [](Item& item) {
        item.useCustomVertexColor = true;
        item.vertexColorChannel = {1, -1, 0.5f};
    });
    EXPECT_EQ(flag->mesh->colors, std::vector(flag->mesh->positions.size(), Color{1, 0, 0.5f, 0}));
    EXPECT_TRUE(Mesh::Find("Quad")->colors.empty());
    for (float mark : {0.99f, 1.0f})
        EXPECT_EQ(AddItem(Kind::None, [&](Item& item) { item.toggleMark = mark; })->IsEnabled(), mark < 1);
}

TEST_F(StadiumLooks, CrowdsTakeTheTintsOfTheirGroup) {
    if (!GraphicsDevice::OpenOffscreen()) GTEST_SKIP() << "no graphics driver here";
    auto* holder = World::Create("Crowd")->AddComponent<BlittableTexturesHolder>();
    for (const char* tag : {"", "away", "Away"})
        holder->allBlittableTextures.push_back({tag,
                                                Plain("people"),
                                                Plain("mask", 0xFF00FF00),
                                                std::make_shared<Material>("Unlit"),
                                                "_MainTex",
                                                Material::Find("Recolor"),
                                                {}});
    const auto& crowds = holder->allBlittableTextures;
    MeshRenderer* own = AddItem(Kind::None);
    holder->allBlittableTextures[1].materialInstances = {own};
    auto painted = [&](int i) { return crowds[i].destinationMaterial->GetTexture("_MainTex"); };
    auto colorOf = [&](int i) { return painted(i)->Read().Row(1)[1]; };

    Configuration look = Look(17, "nations");
    look->tintGroups = {{"home", kGreen, kRed, kGreen}, {"away", kGreen, kBlue, kGreen}};
    looks->OnConfigDataParsed(std::vector{look});
    EXPECT_EQ(colorOf(0), 0xFF0000FF);
    EXPECT_EQ(colorOf(1), 0xFFFF0000);
    EXPECT_FALSE(painted(2));
    EXPECT_EQ(Shown(own), painted(1));
    EXPECT_EQ(painted(0)->WrapMode(), Texture::Wrap::Mirror);

    // The career's map paints only into materials that exist.
    const Career3DStadiumInstance::BlittableGroup group{"away", crowds[0].blitMaterial, crowds[0].source,
                                                        crowds[0].mask, "_MainTex"};
    StadiumPersonalization::ApplyCrowdTints(look->tintGroups, {group, group, group, group},
                                            {crowds[0].destinationMaterial, nullptr, crowds[2].destinationMaterial});
    EXPECT_EQ(colorOf(0), 0xFFFF0000);
    EXPECT_FALSE(painted(2));

    const auto before = painted(0);
    holder->BlitWithColors(kRed, kGreen, kRed);
    EXPECT_EQ(painted(0), before);
    EXPECT_EQ(colorOf(2), 0xFF00FF00);
    EXPECT_EQ(painted(2)->Height(), 4);
}

TEST_F(StadiumLooks, RenderTexturesAreAsLargeAsTheDeviceAffords) {
    using Size = RenderTextureGenerator::SizeModifier;
    auto* generator = looks->Owner().AddComponent<RenderTextureGenerator>();
    generator->RTPerfGroups = {{"crowd", {}},
                               {"crowd", {{Size::FullSizeOrMax, 512}, {Size::HalfHalfSizeOrMin, 0, 300}}}};
    auto side = [&](const char* group, int min) {
        return generator->GenerateRenderTexture(1024, group, min, -1)->Height();
    };
    EXPECT_EQ(side("crowd", -1), 512);
    EXPECT_EQ(side("other", -1), 1024);
    DeviceProfile::Current().memoryMegabytes = 999;
    EXPECT_EQ(side("crowd", -1), 300);
    EXPECT_EQ(side("crowd", 0), 256);
}

TEST_F(StadiumLooks, FlagsSwingOutOfStep) {
    std::vector<SceneObject*> flags;
    for (int i = 0; i < 3; ++i) flags.push_back(World::Clone("stage/BigFlag"));
    world.Run(0.1);
    std::set<float> leanings;
    for (const SceneObject* flag : flags) leanings.insert(flag->Child(0)->LocalAngles().z);
    EXPECT_EQ(leanings.size(), flags.size());

    LogCapture log;
    World::Create("Bare")->AddComponent<FlagOffset>();
    SceneObject* still = World::Create("Still");
    still->AddComponent<ClipPlayer>();
    still->AddComponent<FlagOffset>();
    EXPECT_EQ(log.Lines(LogLevel::Error).size(), 2u);
}

TEST_F(StadiumLooks, OneFlagIsLitAndChangedAlone) {
    auto* flag = World::Clone("stage/BigFlag")->GetBelow<MeshRenderer>();
    auto* set = flag->Owner().AddComponent<FlagsEmissionSet>();
    set->emission = 2;
    set->textureArray = {Texture::White(), Texture::Black()};
    set->setEmission();
    for (int number : {1, 2, -1}) set->setTexture(number);
    EXPECT_EQ(flag->SharedMaterial()->GetFloat("_Emission"), 2);
    EXPECT_EQ(flag->SharedMaterial()->GetTexture("_Texture"), Texture::Black());
    EXPECT_LT(Material::Find("BigFlag")->GetFloat("_Emission"), 1);
}

class StadiumsOfTheGame : public GameTest {};

TEST_F(StadiumsOfTheGame, FindTheirPicturesAndAreDressedWhenShown) {
    Screen("MainPage").Call("PlayPracticeClick");
    ASSERT_TRUE(RunUntil([] { return World::Find("Crowd/Groups") != nullptr; }));
    const StadiumPersonalization* looks = StadiumPersonalization::Get();
    ASSERT_TRUE(looks && looks->ThisConfiguratuion());
    EXPECT_EQ(looks->ThisConfiguratuion()->id, StadiumPersonalization::DefaultStadiumConfigId);

    auto isCrowdPainted = [] {
        const auto* group = World::Find("Crowd/Groups")->GetBelow<MeshRenderer>();
        return std::dynamic_pointer_cast<RenderTexture>(group->SharedMaterial()->GetTexture("_MainTex")) != nullptr;
    };
    EXPECT_TRUE(isCrowdPainted()) << "in the stadium's first frame";
    for (const auto& [id, tier] : ConfigurationManager::Instance()->tiersData)
        EXPECT_TRUE(looks->GetStadiumConfiguration(tier->stadiumId)) << "tier " << id;
    const CareerManager* career = CareerManager::Instance();
    for (int id = 1; id <= career->GetCareerMaxChapterID(); ++id)
        EXPECT_TRUE(looks->GetStadiumConfiguration(career->GetChapterUIData(id)->configurationId)) << "chapter " << id;

    StageGraphicManager* stage = StageGraphicManager::Instance();
    for (const Configuration& look : *looks->GetAllStadiumConfigurations()) {
        SCOPED_TRACE(look->configName);
        ASSERT_TRUE(look->bigFlagTexture && look->bannerTexture && look->FieldTexture);
        EXPECT_EQ(std::ranges::count(look->tintGroups, "crowd", &BlittableTexturesHolder::TintGroup::groupTag), 1);
        auto tier = std::make_shared<TierData>();
        tier->stadiumId = look->id;
        stage->SetStageActive(false);
        GameManager::Instance()->CurrentTierData = tier;
        stage->SetStageActive(true);
        const bool isArena = World::Find("Stands/Arena");
        EXPECT_EQ(Material::Find(isArena ? "BigFlag" : "PlaceFlag")->GetTexture("_Texture"), look->bigFlagTexture);
        EXPECT_TRUE(!isArena || Material::Find("WallBanners")->GetTexture("_MainTex") == look->bannerTexture);
        EXPECT_TRUE(isCrowdPainted());
        EXPECT_EQ(Material::Find("Pitch")->GetTexture("_MainTex"), look->FieldTexture);
        EXPECT_EQ(TimeOfDay::Get()->IsNight(), look->isNight);
    }

    // A stadium that is loaded again gets the last look that was applied.
    ASSERT_TRUE(looks->ThisConfiguratuion()->isNight);
    LogCapture log;
    stage->LoadStage("Stage_99", true, false, false);  // it doesn't exist, so the usual one is loaded again
    world.Run(0.2);
    EXPECT_TRUE(TimeOfDay::Get()->IsNight() && isCrowdPainted());
}

TEST_F(StadiumsOfTheGame, ASmallPlaceStandsInForTheArenaAndItsOnlookersCheer) {
    Screen("MainPage").Call("PlayPracticeClick");
    ASSERT_TRUE(RunUntil([] { return World::Find("Stands/Arena") != nullptr; }));
    StadiumPersonalization* looks = StadiumPersonalization::Get();
    StadiumSurroundings* around = StadiumSurroundings::Get();
    const auto& all = *looks->GetAllStadiumConfigurations();

    for (const StadiumSurroundings::Place& place : around->places) {
        SCOPED_TRACE(place.look);
        const auto look = std::ranges::find(all, place.look, &StadiumConfiguration::configName);
        ASSERT_NE(look, all.end());
        looks->UpdateStadiumPerosnalization((*look)->id);
        CrowdManager::Get()->Exult();
        world.Run(0.05);
        EXPECT_FALSE(around->arena->IsActive());
        EXPECT_EQ(around->Owner().Children().size(), 2u) << "the place before is gone";
        const auto groups = World::FindAll<CrowdUVTileAnimationController>();
        EXPECT_FALSE(groups.empty());
        for (const auto* group : groups) EXPECT_TRUE(group->IsExulting());
    }

    // Practice has no look of its own: it keeps the last place, even if the menus were open in between.
    looks->UpdateStadiumPerosnalization(0);
    StageGraphicManager::Instance()->SetStageActive(false);
    StageGraphicManager::Instance()->SetStageActive(true);
    EXPECT_FALSE(around->arena->IsActive());

    // A look that is set while the menus are open appears with the next match.
    StageGraphicManager::Instance()->SetStageActive(false);
    looks->UpdateStadiumPerosnalization(StadiumPersonalization::DefaultStadiumConfigId);
    StageGraphicManager::Instance()->SetStageActive(true);
    world.Run(0.05);
    EXPECT_TRUE(around->arena->IsActive());
    EXPECT_EQ(around->Owner().Children().size(), 1u);
}

}  // namespace
