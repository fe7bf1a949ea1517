#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "tracks/graph/Track.h"
#include "tracks/graph/TrackData.h"

static std::string ReadmeExample() {
    std::ifstream file(engine::Content::Folder() + "/../tracks/README.md");
    const std::string text(std::istreambuf_iterator<char>(file), {});
    const size_t begin = text.find('\n', text.find("```xml"));
    return text.substr(begin, text.find("```", begin) - begin);
}

TEST(Readme, ItsSmallTrackLoadsAndRuns) {
    engine::TestWorld world;
    const engine::SceneObject* example =
        engine::Content::Template("Example", "<object name='Example'>" + ReadmeExample() + "</object>");
    ASSERT_TRUE(example);
    EXPECT_EQ(engine::Content::TakeProblems(), std::vector<std::string>());
    const engine::SceneObject* scene = engine::World::Clone(*example);
    auto* track = scene->FindChild("Road")->Get<Vosk::Tracks::Track>();
    engine::SceneObject* car = scene->FindChild("Car");

    track->Build(false);
    const float bend = 90 * engine::kDegToRad * 10;
    EXPECT_NEAR(track->Length(), 40 + bend, 0.001f);

    car->SetPosition({-12, 0.5f, 30});
    world.Run(0.1);
    const float metres = car->Get<Vosk::Tracks::TrackData>()->TrackPosition();
    EXPECT_NEAR(metres, 19 + bend + 2, 0.001f);
    engine::Vector3 ahead, direction;
    track->EvaluateAt(*track->GetRootBranch(), metres + 5, 0, -1, ahead, direction);
    EXPECT_LT(Distance(ahead, engine::Vector3{-17, 0, 30}), 0.001f);
    EXPECT_LT(Distance(direction, engine::Vector3{-1, 0, 0}), 0.001f);
}
