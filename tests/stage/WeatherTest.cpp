// Weather is chosen at random by its chances, is seen where the match is, and leaves nothing behind.
#include <gtest/gtest.h>

#include <map>

#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/figure/WeatherAffectedMaterialData.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"
#include "engine/scene/World.h"
#include "stage/lighting/TimeOfDay.h"
#include "stage/weather/WeatherManager.h"

namespace {

using namespace engine;
using Kind = MaterialParam::ParamType;
using Operation = MaterialParam::OperationType;

class WeatherTest : public testing::Test {
protected:
    static MaterialParam Tint(Operation operation, const Color& color) {
        return {.paramType = Kind::Color, .operationType = operation, .paramId = "_Color", .color = color};
    }
    static MeshRenderer* Painted(const std::shared_ptr<Material>& material) {
        auto* renderer = World::Create("Thing")->AddComponent<MeshRenderer>();
        renderer->SetSharedMaterial(material);
        return renderer;
    }

    TestWorld world;
    WeatherManager* weather = World::Create("Weather")->AddComponent<WeatherManager>();
    std::shared_ptr<Material> material = std::make_shared<Material>("Lit");
};

TEST_F(WeatherTest, ChancesAreSharedOutFromTheSmallest) {
    std::vector<StadiumWP> list = {{" rain ", 50}, {"Fog", 0}, {"snow", 30}};
    std::map<int, WeatherType> byNumber;
    for (int seed = 0; seed < 1000; ++seed) {
        Random::Shared().Seed(seed);
        byNumber[Random(seed).Range(0, 100)] = WeatherManager::GetWeatherTypeFromRandomList(list);
    }
    for (auto [number, drawn] : byNumber)
        EXPECT_EQ(drawn, number <= 30   ? WeatherType::Snow
                         : number <= 80 ? WeatherType::Rain
                                        : WeatherType::Sunny)
            << number;

    WeatherManager::weatherNameFallbacks->Set("Hail", "Sleet");
    WeatherManager::weatherNameFallbacks->Set("Sleet", "Hail");
    EXPECT_EQ(WeatherManager::WeatherFromString("hail"), WeatherType::Sunny);
}

TEST_F(WeatherTest, EachChangeOfAMaterialCanBeUndone) {
    auto state = [&] {
        const Vector4 color = material->GetVector("_Color");
        const Vector2 scale = material->TextureScale("_MainTex"), offset = material->TextureOffset("_MainTex");
        return Str(material->GetShader()->Name(), " ", material->GetTexture("_MainTex")->Name(), " ", color.x, " ",
                   scale.x, " ", offset.x);
    };
    material->Set("_Color", Vector4{1, 1, 1, 0});
    material->Set("_MainTex", Texture::Black());
    material->SetTiling("_MainTex", {2, 2}, {3, 3});
    const std::pair<MaterialParam, const char*> cases[] = {
        {Tint(Operation::Divide, {4, 0, 1, 1}), "Lit black 0.25 2 3"},
        {{.paramType = Kind::Vector3, .operationType = Operation::Subtract, .paramId = "_Color", .vector3 = {3, 0, 0}},
         "Lit black -2 2 3"},
        {{.paramType = Kind::Float, .operationType = Operation::Add, .paramId = "_Color", .floating = 4},
         "Lit black 5 2 3"},
        {{.paramType = Kind::Boolean, .paramId = "_Color"}, "Lit black 0 2 3"},
        {{.paramType = Kind::Texture, .paramId = "_MainTex", .texture = Texture::White()}, "Lit white 1 2 3"},
        {{.paramType = Kind::Tiling, .paramId = "_MainTex", .tiling = {5, 5}}, "Lit black 1 5 3"},
        {{.paramType = Kind::RandomOffset, .paramId = "_MainTex", .randomOffset = {7, 7}}, "Lit black 1 2 7"},
        {{.paramType = Kind::Shader, .shader = Shader::Find("Unlit")}, "Unlit black 1 2 3"},
        {{.paramType = Kind::ShaderWithTexture,
          .paramId = "_MainTex",
          .paramId2 = "_BumpMap",
          .shader = Shader::Find("Ball")},
         "Ball black 1 2 3"}};
    for (const auto& [param, changed] : cases) {
        const MaterialParam undo = param.GetCurrentParam(*material).value();
        param.ApplyTo(*material);
        EXPECT_EQ(state(), changed);
        if (!param.paramId2.empty()) {
            EXPECT_EQ(material->GetTexture(param.paramId2), Texture::Black());
        }
        undo.ApplyTo(*material);
        EXPECT_EQ(state(), "Lit black 1 2 3") << changed;
    }
}

TEST_F(WeatherTest, KitsGoFromOneWeatherToTheNextThroughTheSun) {
    weather->weatherMaterials = {{"generic",
                                  {{WeatherType::Rain, {Tint(Operation::Multiply, {0.5f, 1, 1, 1})}},
                                   {WeatherType::Snow, {Tint(Operation::Set, Color::Clear())}}}}};
    SceneObject* striker = World::Create("Striker");
    weather->autoConfigurableCharacters = {striker};
    auto& kit = striker->AddComponent<CharacterCustomizationHandler>()->GetWeatherAffectedMaterials();
    kit.emplace_back();  // whose renderer is gone
    kit.emplace_back(nullptr, Painted(material), 0).defaultWeatherVariationsCategory = "generic";
    kit.back().customWeatherVariations = {{WeatherType::Snow, {Tint(Operation::Add, {1, 0, 0, 0})}}};

    const struct {
        WeatherType weather;
        bool onlyOverride;
        float red;
    } steps[] = {{WeatherType::Rain, true, 1},  {WeatherType::Rain, false, 0.5f}, {WeatherType::Rain, false, 0.5f},
                 {WeatherType::Snow, false, 2}, {WeatherType::Fog, false, 1},     {WeatherType::Snow, false, 2},
                 {WeatherType::Sunny, true, 2}, {WeatherType::Sunny, false, 1}};
    for (const auto& step : steps) {
        weather->SetWeatherType(step.weather);
        weather->SetupAutoConfigurableCharacters(step.onlyOverride);
        EXPECT_EQ(material->GetColor("_Color").r, step.red) << "step " << &step - steps;
    }
}

TEST_F(WeatherTest, ABallThatHasChangedItsMaterialKeepsNoWeatherInTheOldOne) {
    weather->weatherMaterials = {{"ball",
                                  {{WeatherType::Sunny, {Tint(Operation::Set, Color::White())}},
                                   {WeatherType::Snow, {Tint(Operation::Multiply, {0.5f, 1, 1, 1})}}}}};
    MeshRenderer* ball = Painted(material);
    weather->autoConfigurableBalls = {&ball->Owner(), &Painted(material)->Owner()};
    weather->ChangeWeather("Snow");
    EXPECT_EQ(material->GetColor("_Color").r, 0.5f);
    weather->autoConfigurableBalls.pop_back();
    ball->SetSharedMaterial(material->Copy());
    weather->ResetWeather();
    EXPECT_EQ(material->GetColor("_Color").r, 1);
}

TEST_F(WeatherTest, RainFallsBeforeWhomThePlayerPlays) {
    SceneObject *rain = World::Create("Rain"), *striker = World::Create("Striker");
    auto* drops = rain->AddComponent<ParticleSystem>();
    weather->weatherEffectGroups = {{WeatherType::Rain,
                                     {{.obj = rain,
                                       .disableOnMatchEnd = true,
                                       .rateOverTimeHighPerf = 90,
                                       .rateOverTimeLowPerf = 40,
                                       .changeTransform = true,
                                       .yPos = 6,
                                       .distFromStriker = 5,
                                       .distFromGoalkeeper = 10}}}};
    weather->SetWeatherType(WeatherType::Snow);
    EXPECT_FALSE(rain->IsActive());
    weather->SetWeatherType(WeatherType::Rain);
    striker->SetPosition({12, 0, -4});
    const struct {
        bool isPlayer, displace;
        Vector3 place;
    } cases[] = {{true, true, {9, 6, -8}}, {false, true, {6, 6, -12}}, {false, false, {12, 6, -4}}};
    for (const auto& [isPlayer, displace, place] : cases) {
        weather->OnPlayerPositionChanged(*striker, isPlayer, displace);
        EXPECT_LT(Distance(rain->Position(), place), 1e-4f) << isPlayer << displace;
        EXPECT_NEAR(rain->Up().z, isPlayer ? 1 : -1, 1e-4f);
    }
    EXPECT_EQ(drops->rate, 90);
    EXPECT_TRUE(rain->IsActive());
    weather->OnMatchEnd();
    EXPECT_FALSE(rain->IsActive());
}

TEST_F(WeatherTest, OnlyTheMatchCameraMeetsTheStadiumsMood) {
    struct : Camera::Observer {
        void BeforeRender(Camera&) override {
            seen = RenderSettings::Current();
            const PropertyValue* global = Shader::Globals().Find("_Night");
            night = global && global->numbers.x == 1;
        }
        RenderSettings seen;
        bool night = false;
    } eye;
    auto* sun = World::Create("Sun")->AddComponent<Light>();
    auto *match = World::Create("Match")->AddComponent<Camera>(), *menu = World::Create("Menu")->AddComponent<Camera>();
    match->Owner().SetTag("MainCamera");
    auto* time = World::Create("Stage")->AddComponent<TimeOfDay>();
    for (bool night : {false, true})
        time->moods.push_back({.weather = WeatherType::Fog,
                               .night = night,
                               .sun = Color::Black(),
                               .hazeRange = {0, night ? 40.f : 60.f}});
    weather->SetWeatherType(WeatherType::Fog);

    time->Owner().SetActive(false);
    time->SetNight(true);
    time->Owner().SetActive(true);

    Camera::AddObserver(&eye);
    match->Render();
    EXPECT_TRUE(eye.seen.fog && eye.seen.fogEnd == 40 && eye.night);
    menu->Render();
    EXPECT_FALSE(eye.seen.fog || eye.night);
    EXPECT_EQ(sun->color, Color::White());
    Camera::RemoveObserver(&eye);
}

TEST(WeatherOfTheGame, IsTheSameAfterAnyOtherAndEndsWithItsScene) {
    TestWorld world;
    ASSERT_TRUE(World::LoadSceneNow("gallery/Stadium"));
    WeatherManager* weather = WeatherManager::Instance();
    auto state = [] {
        std::string all;
        for (const char* name : {"Pitch", "Horizon", "Ball"}) {
            all += Material::Find(name)->GetShader()->Name();
            for (const auto& [property, value] : Material::Find(name)->Values().Entries())
                all += Str(" ", value.texture ? value.texture->Name() : "", value.numbers.x, value.numbers.z);
        }
        for (const AudioSource* source : World::FindAll<AudioSource>())
            if (source->IsPlaying() && source->Clip()->Name() == "rain") all += " rain";
        return all;
    };
    std::map<std::string, std::string> first;
    for (const auto& before : EnumNames<WeatherType>::names)
        for (const auto& now : EnumNames<WeatherType>::names) {
            weather->ChangeWeather(before.name);
            weather->ChangeWeather(now.name);
            EXPECT_EQ(first.try_emplace(std::string(now.name), state()).first->second, state()) << before.name;
        }
    weather->ChangeWeather("Rain");
    EXPECT_TRUE(state().ends_with(" rain"));
    World::UnloadScene("gallery/Stadium");
    EXPECT_EQ(state(), first["Sunny"]);
}

}  // namespace
