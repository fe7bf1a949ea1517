// One figure: the rules of wearing, its objects and materials, and what is painted onto it.
#include "customization/figure/FigureDresser.h"
#include "customization/figure/joints/AttachableMesh.h"
#include "customization/figure/joints/JointParentSetter.h"
#include "customization/figure/painting/TextToTexture.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/RenderTexture.h"
#include "tests/customization/SmallCatalogue.h"

namespace {

using Dressing = SmallCatalogue;
using Reason = CharacterCustomizationHandler::EquippableStateReason;
using engine::Color;

constexpr const char* kCloth =
    "<AppearancesList><a material='Shirt' tint='#f00' weatherAffected='true'/></AppearancesList>";

TEST_F(Dressing, ItemsReplaceNeedAndExcludeEachOther) {
    Type(1, Criteria::Exclusive, 10);
    Type(2, Criteria::Multiple);
    Type(3).neededItemsIds = {40};
    Type(4).neededItemsIds = {30};
    Type(5).excludedTypesIds = {1};
    for (int id : {10, 11, 20, 21, 30, 40, 50}) Item(id, id / 10);
    Item(22, 2, "unequipWhenManuallyEquipped='item20'");
    Item(12, 1).availableForCharacters = Kind::Female;
    CharacterCustomizationHandler& man = Figure();
    EXPECT_EQ(man.SetEquippedItems({10}), -1);
    Build();

    EXPECT_EQ(man.EquipList({11, 20, 21, 12, 99, 21}), 3);
    EXPECT_EQ(man.GetEquippedItems(), (Ids{11, 20, 21}));
    EXPECT_TRUE(man.Equip(22) && man.Equip(30) && man.Unequip(11));
    EXPECT_EQ(man.GetEquippedItems(), (Ids{21, 22, 40, 30, 10}));
    man.SaveTempState();
    EXPECT_EQ(man.SetEquippedItems({11, 50, 99}), 2);
    EXPECT_EQ(man.GetEquippedItems(), Ids{50});
    man.RestoreSavedTempState();
    EXPECT_TRUE(man.IsEquipped("item22") && man.IsTypeEquipped("type1"));
    man.UnequipAll(true, false);
    EXPECT_EQ(man.GetEquippedItems(), Ids{10});
    man.UnequipAll(true, true);
    EXPECT_EQ(man.GetEquippedItems(), Ids());
}

TEST_F(Dressing, AnItemOfAPackageIsWornWhenItComesAndUntilItGoes) {
    Type(1, Criteria::Exclusive, 10);
    Item(10, 1, "GOName='A'");
    Item(11, 1, "GOName='B'");
    ItemWithoutLook(12, 1).package = "hats";
    items.Get(12)->defaultItemIdConfiguration = "11";
    Item(13, 1).minClientVersion = 5;
    Build();
    CharacterCustomizationHandler& man =
        Figure(R"(<object name='Joints'><JointParentSetter><allGameObjectToParentJoints>
        <e GOName='Hook' JointName='Joints'><PositionDataCfg>
            <p positioningRuleId='Male'/><p positioningRuleId='Female' manualLocalPosition='0 2 0'/>
        </PositionDataCfg></e></allGameObjectToParentJoints></JointParentSetter></object><object name='Hook'/>)");
    man.jointParentSetter = figure->GetBelow<JointParentSetter>();

    EXPECT_EQ(man.IsEquippable(13), Reason::NotCompatibleWithClientVersion);
    EXPECT_EQ(man.IsEquippable(12), Reason::NotInCache);
    EXPECT_TRUE(man.Equip(12));
    EXPECT_EQ(Shown(), "B");
    EXPECT_TRUE(man.IsEquipped(12, true) && !man.IsEquipped(12, false) && !man.AreEquippedItemsLoaded());

    catalogue.AddCharacterCustomizationModel(Look(12, "GOName='Hat'"));
    catalogue.AddAttachableMeshes(*Made(R"(<object>
        <AttachableMeshesListSO><AttachableMeshesList><e gameObjectName='Hat' prefab='Hat'/></AttachableMeshesList></AttachableMeshesListSO>
        <object name='Hat'><AttachableMesh offsetPosition='1 0 0'/><MeshRenderer/></object></object>)")
                                       .Get<AttachableMeshesListSO>());
    catalogue.OnPackageLoadInRAMEnded("hats");
    EXPECT_EQ(Shown(), "Hat");
    EXPECT_TRUE(man.AreEquippedItemsLoaded());

    man.SetCharacter(Kind::WomanGoalkeeper);
    man.Equip(12);
    EXPECT_EQ(Piece("Hat").Owner().Position(), engine::Vector3(1, 2, 0));
    catalogue.OnPackageUnloadFromRAM("hats");
    EXPECT_EQ(Shown(), "A");
    EXPECT_EQ(man.IsEquippable(12), Reason::NotInRam);
}

TEST_F(Dressing, ObjectsFollowWhatIsWornTogether) {
    for (int type : {1, 2, 3}) Type(type);
    types.Get(1)->unequipFallback = 10;
    Item(10, 1, "GOName='A'", "<alternativeGOs><a conditionName='C' GOName='B'/></alternativeGOs>");
    Item(20, 2, "GOName='C'", "<excludedObjects><s GONames='A'/></excludedObjects>");
    Item(30, 3, "", R"(<neededObjects><s GONames='F' availableForCharacters='Female'/><s GONames='D'/>
                       <s GONames='E' equippedTypes='type2'/></neededObjects>)");
    catalogue.AllCharacterCustomizationExtra1.emplace_back(
        Made("<object name='Item20'><CharacterCustomizationModelExtra1SO temporaryObjects='F'/></object>")
            .Get<CharacterCustomizationModelExtra1SO>());
    Build();
    CharacterCustomizationHandler& man = Figure();
    man.Equip(20);
    EXPECT_EQ(Shown(), "BCF");  // the fallback too takes its alternative
    man.Unequip(20);
    EXPECT_EQ(Shown(), "A");
    man.Equip(30);
    EXPECT_EQ(Shown(), "AD");
    man.Equip(20);
    EXPECT_EQ(Shown(), "BCE");
    man.SetEquippedItems({10});
    Build();
    EXPECT_FALSE(Piece("A").IsLive());  // a new catalogue switches all old pieces off
}

TEST_F(Dressing, MaterialsAreTheFiguresOwnAndAreShared) {
    Type(1), Type(2);
    Item(10, 1, "GOName='A' runtimeMaterialSharingGOs='C'", kCloth);
    Item(20, 2, "GOName='C'");
    Build();
    CharacterCustomizationHandler& man =
        Figure("<object name='G'><MeshRenderer materials='Skin'/><MaterialSharer rendererToShareWith='D'/></object>");
    man.EquipList({10, 20});
    world.Run(0.05);
    const Color red{1, 0, 0};
    EXPECT_EQ(Piece("A").SharedMaterial()->GetColor("_Color"), red);
    EXPECT_EQ(Piece("C").SharedMaterial()->GetColor("_Color"), red);
    EXPECT_NE(engine::Material::Find("Shirt")->GetColor("_Color"), red);
    EXPECT_EQ(Piece("D").SharedMaterial()->Name(), "Skin");
    EXPECT_EQ(man.GetWeatherAffectedMaterials().size(), 1u);
    man.Unequip(10);
    EXPECT_TRUE(man.GetWeatherAffectedMaterials().empty());
}

TEST_F(Dressing, PaintingsKeepTheirOrderAndLeaveNothingBehind) {
    ASSERT_TRUE(engine::GraphicsDevice::OpenOffscreen());
    const std::string target = "goName='A' destMaterialTextureName='_Print'";
    const std::string decal = "blitMaterial='Decal' specular='#00000000' customRects='true' ";
    Type(1), Type(2), Type(3);
    Item(10, 1, "GOName='A'",
         engine::Str(kCloth, "<BlitRulesList><r ", decal, "tint='#f00' destRect='0 0 0.5 1'><blitInstances><i ", target,
                     "/></blitInstances></r></BlitRulesList><PositionAnchorRulesList><a ruleTag='chest' ",
                     "blitRectCenter='0.5 0.5' blitRectScaleFactor='0.5'><blitInstance ", target,
                     "/></a></PositionAnchorRulesList>"));
    Item(20, 2, "",
         engine::Str("<BlitRulesList><r ", decal, "tint='#00f' blitPriority='1' attachToPosition='true' ",
                     "positionAnchorRuleTag='chest' positionAnchorPivot='0.5 0.5'/></BlitRulesList>"));
    Item(30, 3);
    for (int look : {0, 1})
        catalogue.AllCharacterCustomizationModels[look]->BlitRulesList[0].blitTexture =
            std::make_shared<engine::Texture>(engine::Image(16, 16, 0xFFFFFFFF));
    Build();
    CharacterCustomizationHandler& man = Figure();
    auto across = [&] {  // left to right through the middle
        const engine::Image print = Piece("A").SharedMaterial()->GetTexture("_Print")->Read();
        std::string colors;
        for (int x : {2, 6, 10, 14}) colors += print.At(x, 8).a < 0.5f ? '-' : print.At(x, 8).r > 0.5f ? 'r' : 'b';
        return colors;
    };

    man.SetEquippedItems({20, 10});
    EXPECT_TRUE(man.Dresser().Painter().IsPainting());
    man.Equip(30);  // before a frame has done that painting
    EXPECT_EQ(across(), "rbb-");
    man.SetEquippedItems({10, 20});  // the same on a new material
    world.Run(0.05);
    EXPECT_EQ(across(), "rbb-");
    man.Unequip(20);
    EXPECT_EQ(across(), "rr--");
}

TEST_F(Dressing, WritingIsCutAndShrinksToItsBound) {
    ASSERT_TRUE(engine::GraphicsDevice::OpenOffscreen());
    auto& lettering = *engine::World::Clone("customization/Lettering")->Get<TextToTexture>();
    auto& tool = *lettering.Owner().AddComponent<TextToTextureTest>();
    tool.textToTextureScript = &lettering;
    tool.textPosition.cameraSize = 50;
    tool.textDefinition = {.characterSize = 5, .widthBound = 60, .fontSizes = {34, 48, 56}, .showOutline = true};
    auto inkedWidth = [&](const std::string& text) {
        tool.renderTexture = std::make_shared<engine::RenderTexture>(100, 100);
        tool.text = text;
        tool.Test();
        const engine::Image image = tool.renderTexture->Read();
        int left = 100, right = 0;
        for (int i = 0; i < 100 * 100; ++i)
            if (image.At(i % 100, i / 100).a > 0.3f) left = std::min(left, i % 100), right = std::max(right, i % 100);
        return right - left;
    };
    EXPECT_NEAR(inkedWidth("O"), 20, 5);
    EXPECT_NEAR(inkedWidth("FEATHERSTONEHAUGH"), 60, 4);
    EXPECT_NEAR(inkedWidth("شیرین پارسا"), 60, 4);
    tool.textDefinition.widthBound = 0;
    EXPECT_GT(inkedWidth("FEATHERSTONEHAUGH"), 90);

    EXPECT_EQ(lettering.RenderText({.text = std::string(25, 'a')}), std::string(18, 'a'));
    EXPECT_EQ(lettering.RenderText({.text = std::string(17, 'a') + "😀"}), std::string(17, 'a'));
}

TEST_F(Dressing, AComposedIconNeedsItsPartsAndItsSize) {
    CharacterCustomizationModelSO& look = *Look(1, "EquipIconTexture='figures/Blank' EquipIconMask='figures/Blank'");
    look.EquipIconBlitMaterial = std::make_shared<engine::Material>("Recolor");
    EXPECT_FALSE(look.GenerateRenderTextureForIcon() || look.HasIcon());
    look.blitIcon = true;
    engine::RenderTexture tooWide(5, 4);
    EXPECT_FALSE(look.BlitIconOnRenderTexture(&tooWide));
    EXPECT_TRUE(look.BlitIconOnRenderTexture(look.GenerateRenderTextureForIcon().get()));
}

}  // namespace
