#include <gtest/gtest.h>

#include <algorithm>
#include <ctime>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawAhead.h"
#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/Blit.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/gpu/SmoothEdges.h"
#include "engine/draw/HiddenPicture.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/pictures/CutPicture.h"
#include "engine/draw/pictures/PictureFile.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

// Compares colours as an eye would: a step or two of rounding doesn't matter.
bool Near(const Color& a, const Color& b) {
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) + std::abs(a.a - b.a) < 0.03f;
}

class DrawDevice : public testing::Test {
protected:
    void SetUp() override {
        if (!GraphicsDevice::OpenOffscreen()) GTEST_SKIP() << "no graphics driver here";
    }
};

// Takes long to draw the first time, like everything that needs a new shader.
class SlowAtFirst : public Renderer {
public:
    SlowAtFirst() { SetSharedMaterial(std::make_shared<Material>("Unlit")); }
    Bounds WorldBounds() const override { return {Owner().Position(), Vector3::One()}; }
    void Draw(RenderPass&, int) override {
        const auto end = std::clock() + (timesDrawn++ == 0 ? CLOCKS_PER_SEC / 25 : 0);
        while (std::clock() < end);
    }
    int timesDrawn = 0;
};
DESCRIBE(SlowAtFirst, Renderer) {}

TEST_F(DrawDevice, ALoadingScreenMovesOnWhileWhatItHidesIsDrawnForTheFirstTime) {
    TestWorld world;
    World::Create("Eye")->AddComponent<Camera>()->Owner().SetPosition({0, 0, -10});
    std::vector<SlowAtFirst*> things;
    for (const char* name : {"a", "b", "c"}) things.push_back(World::Create(name)->AddComponent<SlowAtFirst>());
    HiddenPicture picture;
    EXPECT_TRUE(picture.IsWhole());  // the screen isn't watched

    GraphicsDevice::SetScreenWatched(true);
    int frames = 0;
    for (; !picture.IsWhole() && frames < 20; ++frames) {
        picture.Hide();
        world.Run(0);
        EXPECT_EQ(std::ranges::count(things, 0, &SlowAtFirst::timesDrawn), std::max(2 - frames, 0));
    }
    EXPECT_EQ(frames, 3);
    GraphicsDevice::SetScreenWatched(false);
}

TEST_F(DrawDevice, BlitsKeepWhatTheyDontCover) {
    Image picture(2, 2, 0xFF0000FF);  // red, with a green lower right pixel
    picture.Set(1, 1, {0, 1, 0, 1});
    auto texture = std::make_shared<Texture>("", picture, Texture::Options{.filter = Texture::Filter::Point});
    RenderTexture target(8, 8);
    target.Clear({0, 0, 1, 1});
    Blit(target, texture, {0, 0, 0.5f, 0.5f}, {0, 0, 1, 1});  // the upper left quarter
    Image seen = target.Read();
    EXPECT_TRUE(Near(seen.At(0, 0), {1, 0, 0, 1}));
    EXPECT_TRUE(Near(seen.At(3, 3), {0, 1, 0, 1}));
    EXPECT_TRUE(Near(seen.At(4, 3), {0, 0, 1, 1}));
    EXPECT_TRUE(Near(seen.At(0, 7), {0, 0, 1, 1}));
}

TEST_F(DrawDevice, BatchesClipMaskAndKeepTheOrder) {
    RenderTexture target(40, 20);
    RenderTexture::Target here(target);
    target.Clear(Color::Black());
    Geometry2D square;
    square.AddRect({0, 0, 10, 10}, Color::White());
    auto at = [](float x, float y) { return Matrix4::Translate({x, y, 0}); };
    auto round = std::make_shared<Texture>(Image(8, 8, 0x80FFFFFF));  // half opaque

    Batch2D batch;
    batch.Begin(Matrix4::Orthographic(0, 40, 0, 20, -1, 1));
    batch.Draw(square, nullptr, at(0, 0), {1, 0, 0, 1});
    batch.Draw(square, round, at(0, 0), {0, 1, 0, 1});
    batch.Draw(square, nullptr, at(10, 0), {1, 0, 0, 1});  // joins the first one
    batch.PushClip({0, 0, 25, 20});
    batch.Draw(square, nullptr, at(20, 0), {0, 0, 1, 1});
    batch.PopClip();
    batch.PushMask(Sprite::Whole(round), {30, 0, 5, 10});
    batch.Draw(square, nullptr, at(30, 0));
    batch.PopMask();
    GraphicsDevice::Present();
    batch.End();
    GraphicsDevice::Present();
    EXPECT_EQ(GraphicsDevice::FrameCounts().drawCalls, 3);

    Image seen = target.Read();
    EXPECT_TRUE(Near(seen.At(5, 15), {0.5f, 0.5f, 0, 1}));
    EXPECT_TRUE(Near(seen.At(15, 15), {1, 0, 0, 1}));
    EXPECT_TRUE(Near(seen.At(23, 15), {0, 0, 1, 1}));
    EXPECT_TRUE(Near(seen.At(26, 15), Color::Black()));
    EXPECT_TRUE(Near(seen.At(32, 15), {0.5f, 0.5f, 0.5f, 1}));
    EXPECT_TRUE(Near(seen.At(37, 15), Color::Black()));
}

TEST_F(DrawDevice, SmoothedLayersAndResolvedSamplesKeepWhatIsAround) {
    auto green = std::make_shared<Texture>("", Image(1, 1, 0xFF00FF00), Texture::Options{});
    const auto drawIn = [&](const Rect& place) { Blit(*RenderTexture::Current(), green, place, {0, 0, 1, 1}); };
    RenderTexture picture(16, 16);
    DrawWithSmoothEdges(picture, false, [&] { drawIn({0, 0, 1, 1}); });  // must not be seen in the next picture
    picture.Clear({1, 0, 0, 1});
    DrawWithSmoothEdges(picture, false, [&] { drawIn({0, 0, 0.5f, 0.5f}); });
    EXPECT_TRUE(Near(picture.Read().At(2, 2), {0, 1, 0, 1}));
    EXPECT_TRUE(Near(picture.Read().At(2, 13), {1, 0, 0, 1}));

    // As on a graphics card: an edge through the middle of a pixel covers half of it.
    const auto samples = RenderTexture::ForSamples();
    samples->Resize(16, 16);
    ASSERT_TRUE(samples->IsUsable());
    RenderTexture::Target here(*samples);
    drawIn({0, 0, 8.5f / 16, 1});
    samples->ResolveInto(picture);
    EXPECT_TRUE(Near(picture.Read().At(8, 8), {0, 1, 0, 0.5f}));
}

// The texture's pixels on the graphics device.
Image Drawn(const std::shared_ptr<Texture>& texture) {
    RenderTexture target(texture->Width(), texture->Height());
    Blit(target, texture);
    return target.Read();
}

bool ShowsItsPixels(const std::shared_ptr<Texture>& texture) {
    const Image drawn = Drawn(texture), wanted = texture->Read();
    for (int y = 0; y < wanted.Height(); y += 3)
        for (int x = 0; x < wanted.Width(); x += 3)
            if (wanted.At(x, y).a == 1 ? !Near(drawn.At(x, y), wanted.At(x, y)) : drawn.At(x, y).a == 1) return false;
    return true;
}

float MeanDifference(const Image& a, const Image& b) {
    float sum = 0;
    for (int y = 0; y < a.Height(); ++y)
        for (int x = 0; x < a.Width(); ++x) sum += std::abs(a.At(x, y).g - b.At(x, y).g);
    return sum / static_cast<float>(a.Width() * a.Height());
}

TEST_F(DrawDevice, APictureIsCopiedOutOfItsAtlas) {
    Screen::SetSize(540, 960);  // here the atlas has half its size
    const auto picture = Texture::Find("avatars/Player02");
    EXPECT_LT(MeanDifference(Drawn(picture), picture->Read()), 0.03f);
    Screen::SetSize(1080, 1920);
    EXPECT_TRUE(ShowsItsPixels(picture));
    Screen::SetSize(540, 960);
}

TEST_F(DrawDevice, UnusedPicturesGiveWayAndComeBack) {
    const auto first = std::dynamic_pointer_cast<PictureFile>(Texture::Find("balls/Aurora"));
    const auto shown = std::dynamic_pointer_cast<PictureFile>(Texture::Find("balls/Beach"));
    for (const std::string& name : Sprite::NamesIn("balls")) {
        shown->Use();
        Texture::Find(name)->Use();
        PictureFile::KeepToBudget();
        ASSERT_TRUE(shown->IsOnDevice());
    }
    EXPECT_FALSE(first->IsOnDevice());
    EXPECT_TRUE(ShowsItsPixels(first));
}

TEST_F(DrawDevice, ARenderTextureShowsNothingOfAnEarlierOne) {
    RenderTexture(12, 12).Clear(Color::White());
    EXPECT_TRUE(Near(RenderTexture(12, 12).Read().At(5, 5), Color::Clear()));
}

TEST_F(DrawDevice, ARenderTextureIsBlendedWhenItIsDrawnSmall) {
    const auto stripes =
        std::make_shared<RenderTexture>(24, 24, false, Texture::Options{.mipmaps = Texture::kAllSizes});
    const auto white = Texture::White();
    for (float x : {0.0f, 0.5f}) Blit(*stripes, white, {x, 0, 0.25f, 1}, {0, 0, 1, 1});
    RenderTexture small(2, 2);
    Blit(small, stripes);
    EXPECT_NEAR(small.Read().At(0, 0).a, 0.5f, 0.05f);
    EXPECT_NEAR(small.Read().At(1, 1).a, 0.5f, 0.05f);
}

TEST_F(DrawDevice, APictureCutOutOfAnAtlasIsBlendedWhenItIsDrawnSmall) {
    Image stripes(64, 64);
    for (int y = 0; y < 64; ++y)
        for (int x = 0; x < 64; x += 2) stripes.Row(y)[x] = 0xFFFFFFFF;
    const auto atlas = std::make_shared<Texture>(std::move(stripes));
    RenderTexture small(8, 8);
    Blit(small, std::make_shared<CutPicture>("stripes", atlas, Rect{0, 0, 0.5f, 0.5f}));
    EXPECT_NEAR(small.Read().At(3, 3).a, 0.5f, 0.05f);
}

TEST_F(DrawDevice, WhatIsStillHiddenIsMadeReady) {
    TestWorld world;
    SceneObject* hidden = World::Create("hidden");
    hidden->SetActive(false);
    std::vector<std::shared_ptr<PictureFile>> pictures;
    for (const char* name : {"balls/Aurora", "balls/Beach"}) {
        pictures.push_back(std::dynamic_pointer_cast<PictureFile>(Texture::Find(name)));
        auto* renderer = World::Create(name, hidden)->AddComponent<MeshRenderer>();
        renderer->SetSharedMaterial(std::make_shared<Material>("Unlit"));
        renderer->SharedMaterial()->Set("_MainTex", Texture::Find(name));
    }
    const auto count = [&] { return std::ranges::count_if(pictures, &PictureFile::IsOnDevice); };
    const auto before = count();
    GraphicsDevice::SetScreenWatched(true);
    DrawAhead(*hidden);
    world.Run(0);
    EXPECT_LE(count(), before + 1) << "one a frame";
    world.Run(0);
    EXPECT_EQ(count(), 2);
    GraphicsDevice::SetScreenWatched(false);
}

TEST_F(DrawDevice, AllShadersCompile) {
    LogCapture log;
    const std::filesystem::path folder = Content::Folder() + "/shaders";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        std::string name = file.path().lexically_relative(folder).replace_extension().string();
        if (file.is_directory() || name == "common" || name.starts_with("parts/")) continue;
        std::shared_ptr<Shader> shader = Shader::Find(name);
        for (unsigned features : {0u, pipeline::kFog | pipeline::kShadows, +pipeline::kSkinned, +pipeline::kMasked})
            EXPECT_TRUE(shader->Variant(features & shader->Features())) << file.path();
    }
    for (const std::string& line : log.Lines(LogLevel::Warning)) ADD_FAILURE() << line;
}

}  // namespace
