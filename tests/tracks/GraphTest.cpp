#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "tests/tracks/SampleRoad.h"
#include "tracks/graph/TrackDataIBL.h"

namespace Sample {

using namespace Vosk::Tracks;

class Graph : public testing::Test {
protected:
    engine::TestWorld world;
    TokensManager* manager = World::Create("Tokens")->AddComponent<TokensManager>();
};

TEST_F(Graph, FromTheStripToTheWorldAndBack) {
    for (float angle : {0.f, 90.f, -90.f, 170.f, -20.f})
        for (const Vector3& turn : {Vector3{}, Vector3{0, 130, 0}, Vector3{15, -70, 10}}) {
            Token& token = AddToken(nullptr, 12, angle);
            token.Owner().SetPosition({40, 3, -25});
            token.Owner().SetAngles(turn);
            token.OnMove();
            for (float along : {0.f, 0.3f, 1.f})
                for (float across : {-1.f, 0.f, 0.6f}) {
                    Vector3 point, direction;
                    token.TokenToWorld(along, across, point, direction);
                    float alongAgain, acrossAgain;
                    token.WorldToToken(point + Vector3::Up(), alongAgain, acrossAgain);
                    EXPECT_NEAR(alongAgain, along, 0.001f) << angle;
                    EXPECT_NEAR(acrossAgain, across, 0.001f) << angle;
                }
        }
}

TEST_F(Graph, UnequalParallelBranchesEndAtTheSamePosition) {
    Token& start = AddToken(nullptr, 10);
    Token &shortWay = AddToken(nullptr, 10, 0, &start), &longWay = AddToken(nullptr, 20, 90, &start);
    SceneObject* object = World::Create("Track");
    object->SetActive(false);
    std::vector<BranchNode*> nodes;
    for (Token* token : {&start, &shortWay, &longWay}) {
        nodes.push_back(World::Create("Branch", object)->AddComponent<BranchNode>());
        nodes.back()->startToken = nodes.back()->endToken = token;
    }
    Track& track = *object->AddComponent<Track>();
    SceneObject* line = World::Create("Line");
    line->SetPosition({0, 0.5f, 2});
    track.startTransforms.emplace_back(line);
    object->SetActive(true);
    track.Build(false);

    EXPECT_FLOAT_EQ(track.GetStartOffset(), 2);
    EXPECT_FLOAT_EQ(nodes[1]->EndTrackPosition(), 10 + longWay.Length());
    EXPECT_FLOAT_EQ(nodes[2]->EndTrackPosition(), 10 + longWay.Length());

    auto* data = World::Create("Car")->AddComponent<TrackData>();
    data->track = &track;
    data->Owner().SetPosition({0, 0, 19});
    data->ForceUpdate();
    EXPECT_EQ(data->Token(), &shortWay);
    Vector3 point, direction;
    EXPECT_EQ(track.EvaluateAt(nodes[1]->Branch(), data->TrackPosition(), 0, -1, point, direction), &shortWay);
    EXPECT_LT(Distance(point, Vector3{0, 0, 19}), 0.001f);

    data->Owner().SetPosition({30, 0, 0});
    data->ForceUpdate();
    EXPECT_FALSE(data->IsOnToken());
    EXPECT_TRUE(data->IsOnTrack());
}

TEST_F(Graph, LightBlendsFromProbeToProbeAndFadesWhereThereIsNone) {
    TimeManager::Instance();
    Token &red = AddToken(nullptr, 10), &blue = AddToken(nullptr, 10, 0, &red);
    AddToken(nullptr, 10, 0, &blue);
    for (auto [token, colour] : {std::pair{&red, Vector3{1, 0, 0}}, {&blue, {0, 0, 1}}}) {
        auto* probe = token->Owner().AddComponent<TokenIBL>();
        probe->sh = {colour};
        probe->OnMove();
    }
    SceneObject* marker = World::Create("Marker");
    auto* renderer = marker->AddComponent<engine::MeshRenderer>();
    renderer->SetSharedMaterial(std::make_shared<engine::Material>("TrackLit"));
    marker->AddComponent<TrackData>();
    marker->AddComponent<TrackDataIBL>();
    auto after = [&](float z, double seconds) {
        marker->SetPosition({0, 0, z});
        world.Run(seconds);
        const engine::Material& material = *renderer->OwnMaterial();
        return Vector3{material.GetVector("_IBL_SHAr").w, material.GetFloat("_IBL_SHFactor"),
                       material.GetVector("_IBL_SHAb").w};
    };
    const float full = after(5, 1.5).x;
    EXPECT_GT(full, 0);
    EXPECT_LT(Distance(after(15, 0.5), Vector3{full / 2, 1, full / 2}), 0.05f);
    EXPECT_LT(Distance(after(15, 2), Vector3{0, 1, full}), 0.001f);
    EXPECT_EQ(after(25, 1.5).y, 0);
}

}  // namespace Sample
