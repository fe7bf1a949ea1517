// The footballers' models: they have no faults, and can be dressed one by one.
#include <gtest/gtest.h>

#include <algorithm>

#include "customization/figure/FigurePiece.h"
#include "customization/figure/ShirtBack.h"
#include "engine/base/Random.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

FigurePiece& PieceOf(const SceneObject& figure, const char* name) {
    return *figure.FindBelow(name)->Get<FigurePiece>();
}

// The positions of the piece's points in the current pose.
std::vector<Vector3> Bent(FigurePiece& piece, const Mesh& surface) {
    piece.FindBones();
    std::vector<Vector3> points(surface.positions.size());
    for (size_t i = 0; i < points.size(); ++i)
        for (int n = 0; n < 4; ++n) {
            int bone = surface.skin[i].bones[n];
            Vector3 own = piece.mesh->bindPoses.at(bone).Point(surface.positions[i]);
            points[i] += piece.bones.at(bone)->WorldMatrix().Point(own) * surface.skin[i].weights[n];
        }
    return points;
}

void ExpectSound(const Mesh& surface) {
    ASSERT_GT(surface.TriangleCount(), 50);
    for (size_t i = 0; i < surface.positions.size(); ++i) {
        const float* weights = surface.skin[i].weights;
        ASSERT_NEAR(weights[0] + weights[1] + weights[2] + weights[3], 1, 1e-4f);
        ASSERT_GE(std::min({weights[0], weights[1], weights[2], weights[3]}), 0);
        ASSERT_NEAR(surface.normals[i].Length(), 1, 1e-3f);
        ASSERT_TRUE(Rect({0, 0, 1.001f, 1.001f}).Contains(surface.uvs[i]));
    }
}

TEST(FootballersTest, AllKindsHaveSoundPiecesInTheirPlaces) {
    const struct {
        const char* name;
        float low, high;
    } pieces[] = {{"Body", 0.35f, 0.85f},   {"Arms", 0.55f, 1.3f},   {"Head", 1.3f, 1.8f},     {"Hair", 1.4f, 1.88f},
                  {"Beard", 1.4f, 1.7f},    {"Shirt", 0.8f, 1.5f},   {"Shorts", 0.62f, 1.05f}, {"Socks", 0.03f, 0.46f},
                  {"Shoes", -0.01f, 0.14f}, {"Gloves", 0.55f, 0.93f}};
    TestWorld world;
    for (std::string kind : {"Footballer", "Woman", "Keeper", "WomanKeeper", "Defender"}) {
        SceneObject& figure = *World::Clone("match/" + kind);
        for (const auto& [name, low, high] : pieces) {
            SCOPED_TRACE(kind + " " + name);
            ASSERT_TRUE(figure.FindBelow(name));
            FigurePiece& piece = PieceOf(figure, name);
            for (const char* property : {"_Texture", "_Color", "_SpecularColor"})
                EXPECT_TRUE(piece.SharedMaterial()->Has(PropertyName(property)));
            EXPECT_LT(piece.mesh->coarse->TriangleCount() * 3, piece.mesh->TriangleCount());
            for (const Mesh* surface : {piece.mesh.get(), piece.mesh->coarse.get()}) {
                ExpectSound(*surface);
                for (const Vector3& point : Bent(piece, *surface)) ASSERT_EQ(Clamp(point.y, low, high), point.y);
            }
        }
    }
}

TEST(FootballersTest, JointsLeaveAloneWhatIsNotTheirs) {
    const std::pair<const char*, const char*> cases[] = {{"RightArm", "Shorts"},
                                                         {"LeftShoulder", "Body"},
                                                         {"LeftLeg", "Gloves"},
                                                         {"RightLeg", "Arms"},
                                                         {"LeftShin", "Shorts"}};
    TestWorld world;
    for (const char* kind : {"match/Footballer", "match/WomanKeeper"})
        for (auto [joint, name] : cases) {
            SceneObject& figure = *World::Clone(kind);
            FigurePiece& piece = PieceOf(figure, name);
            std::vector<Vector3> before = Bent(piece, *piece.mesh);
            figure.FindBelow(joint)->SetLocalRotation(Quaternion::Euler(-90, 0, 0));
            std::vector<Vector3> after = Bent(piece, *piece.mesh);
            for (size_t i = 0; i < before.size(); ++i)
                ASSERT_LT(Distance(before[i], after[i]), 0.002f) << kind << " " << joint << " " << name;
        }
}

TEST(FootballersTest, ATwistedArmDoesNotWringItsSleeve) {
    TestWorld world;
    SceneObject& figure = *World::Clone("match/Footballer");
    FigurePiece& shirt = PieceOf(figure, "Shirt");
    for (auto [name, side] : {std::pair("LeftArm", -1.0f), std::pair("RightArm", 1.0f)}) {
        SceneObject& arm = *figure.FindBelow(name);
        arm.SetLocalRotation(Quaternion::Euler(0, 0, 90 * side) * Quaternion::Euler(0, 170, 0));
        world.Run(0.05f);
        for (const Vector3& point : Bent(shirt, *shirt.mesh)) {
            Vector3 off = point - arm.Position();
            if (off.x * side < 0 || off.x * side > 0.14f) continue;
            ASSERT_GT(Vector2(off.y, off.z).Length(), 0.04f) << name;
        }
    }
}

TEST(FootballersTest, DressingOneLeavesTheOthersAlone) {
    TestWorld world;
    SceneObject &one = *World::Clone("match/Footballer"), &other = *World::Clone("match/Footballer");
    Color red = PieceOf(other, "Shirt").GetColor(), green{0, 1, 0};
    auto hair = PieceOf(other, "Hair").mesh;
    EXPECT_EQ(PieceOf(one, "Hair").mesh, hair);  // loaded once

    PieceOf(one, "Shirt").SetColor(green);
    PieceOf(one, "Shirt").SetTexture(Texture::Find("figures/ShirtSash"));
    PieceOf(one, "Hair").mesh = Mesh::Find("hair/Bob");

    EXPECT_EQ(PieceOf(one, "Shirt").GetColor(), green);
    for (SceneObject* figure : {&other, World::Clone("match/Footballer")}) {
        EXPECT_EQ(PieceOf(*figure, "Shirt").GetColor(), red);
        EXPECT_EQ(PieceOf(*figure, "Shirt").GetTexture(), Texture::Find("figures/ShirtCloth"));
        EXPECT_EQ(PieceOf(*figure, "Hair").mesh, hair);
    }
}

TEST(FootballersTest, APieceAnywhereInAFigureGoesWithItsJointsBeforeItWasEverSeen) {
    TestWorld world;
    World::Clone("match/Footballer");
    SceneObject& figure = *World::Clone("match/Footballer");
    SceneObject* styles = World::Create("Styles", &figure);
    auto* piece = World::Create("Bob", styles)->AddComponent<FigurePiece>();
    piece->mesh = Mesh::Find("hair/Bob");
    figure.FindBelow("Hips")->SetLocalPosition({4, 1, 0});
    world.Run(0.05f);
    EXPECT_NEAR(piece->WorldBounds().center.x, 4, 0.1f);
}

TEST(FootballersTest, FacesBlinkAndTailsSwingWithoutTheSharedChance) {
    TestWorld world;
    SceneObject& figure = *World::Clone("match/Woman");
    Random untouched = Random::Shared();
    float shut = 0;  // seconds
    for (int frame = 0; frame < 600; ++frame) {
        world.Run(1 / 60.0f);
        if (PieceOf(figure, "Head").properties.Find("_Shut")->numbers.x > 0.9f) shut += 1 / 60.0f;
    }
    EXPECT_GT(shut, 0.05f);
    EXPECT_LT(shut, 0.6f);
    EXPECT_EQ(Random::Shared().Next(), untouched.Next());

    auto swing = [&](float step, float seconds) {
        figure.SetPosition(figure.Position() + Vector3::Right() * step);
        world.Run(seconds);
        return Angle(figure.FindBelow("Tail")->LocalRotation(), Quaternion());
    };
    EXPECT_GT(swing(0.1f, 0.02f), 10);
    EXPECT_LT(swing(0, 3), 1);
    EXPECT_LT(swing(20, 0.02f), 1) << "she was put elsewhere";
}

TEST(FootballersTest, TheBackTakesItsWriting) {
    TestWorld world;
    FigurePiece& shirt = PieceOf(*World::Clone("match/Footballer"), "Shirt");
    ShirtBack& back = *shirt.Get<ShirtBack>();
    back.SetName("Before there is a device");
    world.Run(0.1f);
    ASSERT_TRUE(GraphicsDevice::OpenOffscreen());
    GraphicsDevice::SetScreenWatched(true);

    const std::pair<std::string, std::string> cases[] = {
        {"Ada", "7"}, {"", "10"}, {"شیرین", ""}, {"Wolfeschlegelsteinhausen", "۸۸"}, {"", ""}};
    for (const auto& [name, number] : cases) {
        back.SetName(name);
        back.SetNumber(number);
        shirt.SetSharedMaterial(Material::Find("Shirt"));  // as a new shirt would
        world.Run(0.1f);
        Image writing = shirt.SharedMaterial()->GetTexture("_Writing")->Read();
        auto inked = [&](const Rect& area) {  // in fractions, from the upper left
            for (int y = 0; y < writing.Height(); ++y)
                for (int x = 0; x < writing.Width(); ++x)
                    if (area.Contains({1.0f * x / writing.Width(), 1.0f * y / writing.Height()}) &&
                        writing.At(x, y).a > 0.5f)
                        return true;
            return false;
        };
        EXPECT_EQ(inked({0, 0, 1, 0.18f}), !name.empty()) << name;
        EXPECT_EQ(inked({0, 0.4f, 1, 0.6f}), !number.empty()) << number;
        EXPECT_FALSE(inked({0, 0, 0.1f, 1}) || inked({0.9f, 0, 0.1f, 1})) << name;
    }
    GraphicsDevice::SetScreenWatched(false);
}

}  // namespace
