// How single parts of the interface are drawn.
#include <gtest/gtest.h>

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/UIImage.h"
#include "ui/effects/LinearBlur.h"
#include "ui/effects/MultiGradient.h"
#include "ui/effects/SkewedImage.h"
#include "ui/effects/UIParticleSystem.h"

using namespace engine;

TEST(Effects, BlurKeepsPlainColoursAndSpreadsOthers) {
    Image plain(7, 5, 0xFF804020);
    Image blurred = LinearBlur::Blur(plain, 50, 2);
    for (int i = 0; i < 35; ++i) ASSERT_EQ(blurred.Pixels()[i], 0xFF804020);

    Image spot(9, 9, 0xFF000000);
    spot.Set(4, 4, Color::White());
    EXPECT_EQ(LinearBlur::OneDimensialBlur(spot, 0, true).At(4, 4), Color::White());
    blurred = LinearBlur::Blur(spot, 1, 1);
    EXPECT_EQ(blurred.At(3, 5), blurred.At(4, 4));
    EXPECT_NEAR(blurred.At(4, 4).r, 1 / 9.0f, 0.01f);
    EXPECT_EQ(blurred.At(2, 4).r, 0);
}

TEST(Effects, ColoursRunOverAPicture) {
    TestWorld world;
    auto* image = World::Create("image")->AddComponent<UIImage>();
    auto* gradient = image->Owner().AddComponent<MultiGradient>();
    gradient->gradient = {Color(1, 0, 0, 1), Color(0, 0, 1, 1)};
    gradient->textureSize = MultiGradient::TextureSize::_32;
    gradient->angle = 30;
    gradient->OnFieldsChanged();
    const std::shared_ptr<Material> material = image->ShownMaterial();
    EXPECT_EQ(material->GetFloat("_Angle"), 30);
    Image row = Image::Decode(gradient->EncodeTextureToPNG());
    ASSERT_EQ(row.Width(), 32);
    EXPECT_EQ(row.At(0, 0), Color(1, 0, 0, 1));
    EXPECT_EQ(row.At(31, 0), Color(0, 0, 1, 1));
}

TEST(Effects, SlantedPicture) {
    TestWorld world;
    auto* image = World::Create("image")->AddComponent<SkewedImage>();
    image->OwnRect().SetSizeDelta({100, 40});
    image->skewX = 10;
    std::string corners;
    for (const Vertex2D& v : image->Mesh().vertices) corners += Str(v.position.x, ",", v.position.y, " ");
    EXPECT_EQ(corners, "-60,-20 -40,20 60,20 40,-20 ");
}

TEST(Effects, ParticlesInTheInterfaceGoOnWhileTheGameIsPaused) {
    TestWorld world;
    SceneObject* object = World::Create("sparks");
    object->SetActive(false);
    auto* particles = object->AddComponent<ParticleSystem>();
    particles->maxParticles = 20000;
    particles->shape = ParticleShape::Box;
    particles->speed = 0;
    particles->size = 8;
    particles->tilesX = 4;
    particles->tilesY = 2;
    particles->frameOverTime = Curve(5.5f / 8);
    auto* shown = object->AddComponent<UIParticleSystem>();
    shown->OwnRect().SetSizeDelta({300, 10});
    object->SetActive(true);
    EXPECT_EQ(particles->maxParticles, 14000);
    EXPECT_EQ(particles->SlotCount(), 0);
    Time::SetScale(0);
    world.Run(0.95);
    const auto& corners = shown->Mesh().vertices;
    ASSERT_EQ(corners.size(), 4 * particles->Particles().size());
    ASSERT_GT(corners.size(), 30u);
    float left = 0, right = 0;
    for (const Vertex2D& corner : corners) {
        left = std::min(left, corner.position.x);
        right = std::max(right, corner.position.x);
    }
    EXPECT_GT(right - left, 120);
    EXPECT_EQ(corners[0].uv, Vector2(0.25f, 0.5f));
    EXPECT_EQ(corners[2].uv, Vector2(0.5f, 1));
}
