#pragma once
// Fills rows of seats around the pitch with people, each an upright picture of the crowd's sheet
// (shaders/stadium/Crowd.glsl). The people of one row on one side of the stadium are divided into a few groups, which
// rise and sit down at their own pace; a small place has a few gatherings instead. The same seed gives the same crowd.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "stage/render/StadiumOutline.h"

namespace engine {
class Mesh;
class Random;
}  // namespace engine

class CrowdSeating : public engine::Component {
public:
    struct Row {
        engine::Vector2 place;  // of the feet: metres outwards and upwards
        float aisle = 0;        // metres that stay free between two blocks
        engine::Color light;
    };

    struct Gathering {
        engine::Vector3 from, to;  // where the first and the last person stand
        int count = 1;
    };

    engine::Vector2 size;  // as in StadiumRing
    float corner = 5;
    float tile = 10;        // metres, roughly the length of a block
    std::vector<Row> rows;  // from the front; each is drawn over those behind it
    std::vector<Gathering> gatherings;
    float seat = 0.7f;       // metres
    float occupied = 1;      // share of the seats
    engine::Vector2 person;  // width and height of a picture, in metres
    engine::Vector2 people;  // columns and rows of people in one tile of the sheet
    int seed = 0;
    engine::Ref<engine::SceneObject> group;  // the template of a group
    int groupsInARow = 1;
    engine::Vector2 pace{1, 1};  // smallest and largest factor for the times of a group's animations

    void OnCreate() override;

private:
    using Meshes = std::vector<std::shared_ptr<engine::Mesh>>;
    void Fill(const Row& row, const StadiumOutline::Stretch& stretch, const Meshes& groups, engine::Random& chance);
    std::shared_ptr<engine::Mesh> Gather(const Gathering& gathering, engine::Random& chance);
    int NextPerson(engine::Random& chance);
    void AddPerson(engine::Mesh& mesh, engine::Vector3 feet, engine::Color light, engine::Random& chance);
    void AddGroup(engine::SceneObject& parent, std::shared_ptr<engine::Mesh> mesh, int row, float slowness);

    std::vector<int> waiting_;  // numbers of the sheet's people; the one seated last is at the back
};
