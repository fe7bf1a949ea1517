#include "stage/crowd/CrowdSeating.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Random.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "stage/crowd/CrowdUVTileAnimationController.h"
#include "stage/crowd/UVTileSequencerControllable.h"
#include "stage/personalization/BlittableTexturesHolder.h"

using engine::Mesh;
using engine::Random;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

DESCRIBE_RECORD(CrowdSeating::Row) {
    FIELDS(place, aisle, light);
}

DESCRIBE_RECORD(CrowdSeating::Gathering) {
    FIELDS(from, to, count);
}

DESCRIBE(CrowdSeating) {
    FIELDS(size, corner, tile, rows, gatherings, seat, occupied, person, people, seed, group, groupsInARow, pace);
}

void CrowdSeating::OnCreate() {
    Random chance(static_cast<uint64_t>(seed));
    waiting_.resize(static_cast<size_t>(engine::RoundToInt(people.x * people.y)));
    std::iota(waiting_.begin(), waiting_.end(), 0);

    // Inactive until the groups' fields are set: they read them in OnCreate().
    SceneObject& all = *engine::World::Create("Groups", &Owner());
    all.SetActive(false);
    const auto stretches = StadiumOutline::Stretches(size, corner);
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t side = 0; side < stretches.size(); side += 2) {
            Meshes groups(static_cast<size_t>(groupsInARow));
            for (auto& mesh : groups) (mesh = std::make_shared<Mesh>())->subMeshes.resize(1);
            Fill(rows[row], stretches[side], groups, chance);
            // Corners belong to the groups behind the goals: a camera that looks at a goal needn't draw the long sides.
            if (side % 4 == 0)
                for (size_t next : {side + 1, side + 7}) Fill(rows[row], stretches[next % 8], groups, chance);
            // The front rows tend to be quicker.
            for (auto& mesh : groups) {
                const float share = (static_cast<float>(row) / static_cast<float>(rows.size()) + chance.Value()) / 2;
                AddGroup(all, mesh, static_cast<int>(row), engine::Lerp(pace.x, pace.y, share));
            }
        }
    for (const Gathering& gathering : gatherings) {
        const float slowness = chance.Range(pace.x, pace.y);
        AddGroup(all, Gather(gathering, chance), 0, slowness);
    }
    all.SetActive(true);
}

std::shared_ptr<Mesh> CrowdSeating::Gather(const Gathering& gathering, Random& chance) {
    auto mesh = std::make_shared<Mesh>();
    mesh->subMeshes.resize(1);
    const Vector3 step = (gathering.to - gathering.from) / static_cast<float>(std::max(gathering.count - 1, 1));
    for (int i = 0; i < gathering.count; ++i) {
        const float along = static_cast<float>(i) + chance.Range(-0.15f, 0.15f);
        AddPerson(*mesh, gathering.from + step * along, engine::Color(), chance);
    }
    return mesh;
}

void CrowdSeating::Fill(const Row& row, const StadiumOutline::Stretch& stretch, const Meshes& groups, Random& chance) {
    const int blocks = stretch.Tiles(tile, 0);
    const float length = stretch.Length(row.place.x), block = length / static_cast<float>(blocks);
    // Every second row has a seat less, so that its people look through the gaps of the row in front.
    const int stagger = static_cast<int>(&row - rows.data()) % 2;
    int seats = engine::ToInt((block - row.aisle) / seat);
    seats -= (seats + stagger) % 2;
    for (int b = 0; b < blocks; ++b)
        for (int s = 0; s < seats; ++s) {
            if (chance.Value() > occupied) continue;
            const float fromMiddle = static_cast<float>(2 * s + 1 - seats) / 2 + chance.Range(-0.12f, 0.12f);
            const float along = (static_cast<float>(b) + 0.5f) * block + fromMiddle * seat;
            Mesh& mesh = *groups[static_cast<size_t>(chance.Range(0, groupsInARow))];
            AddPerson(mesh, stretch.At(along / length).At(row.place), row.light, chance);
        }
}

// Picks from the front half of the queue, so that the same picture isn't used twice close together.
int CrowdSeating::NextPerson(Random& chance) {
    const auto chosen = waiting_.begin() + chance.Range(0, static_cast<int>(waiting_.size() + 1) / 2);
    std::rotate(chosen, chosen + 1, waiting_.end());
    return waiting_.back();
}

// All four corners of the picture lie at the feet; the shader moves them apart by their normals.
void CrowdSeating::AddPerson(Mesh& mesh, Vector3 feet, engine::Color light, Random& chance) {
    const int who = NextPerson(chance), across = engine::RoundToInt(people.x);
    const Vector2 cell{static_cast<float>(who % across), static_cast<float>(who / across)};
    const float tall = chance.Range(0.95f, 1.05f), facing = chance.Value() < 0.5f ? -1.0f : 1.0f;
    const float temper = chance.Value();
    const auto first = static_cast<uint32_t>(mesh.positions.size());
    for (Vector2 edge : {Vector2{-0.5f, 0}, Vector2{-0.5f, 1}, Vector2{0.5f, 0}, Vector2{0.5f, 1}}) {
        mesh.positions.push_back(feet);
        mesh.normals.push_back({edge.x * person.x * tall * facing, edge.y * person.y * tall, edge.x});
        mesh.uvs.push_back(cell);
        mesh.colors.push_back(light.WithAlpha(temper));
    }
    for (uint32_t index : {0, 1, 2, 2, 1, 3}) mesh.subMeshes[0].push_back(first + index);
}

void CrowdSeating::AddGroup(SceneObject& parent, std::shared_ptr<Mesh> mesh, int row, float slowness) {
    mesh->Changed();
    const engine::Bounds feet = mesh->GetBounds();
    mesh->SetBounds({feet.center + Vector3{0, person.y / 2, 0}, feet.extents + Vector3{person.x, person.y, person.x}});

    SceneObject& object = *engine::World::Clone(*group, &parent);
    auto* renderer = object.Get<engine::MeshRenderer>();
    renderer->mesh = std::move(mesh);
    renderer->sortingOrder -= row;
    for (auto& animation : object.Get<UVTileSequencerControllable>()->AllUVAnimations)
        animation.frameDuration *= slowness;
    auto* controller = object.Get<CrowdUVTileAnimationController>();
    controller->crowdGroupId = static_cast<int>(parent.Children().size());
    controller->exultStandUpDuration *= slowness;
    if (auto* holder = Get<BlittableTexturesHolder>())
        for (auto& texture : holder->allBlittableTextures) texture.materialInstances.emplace_back(renderer);
}
