// The driver's own camera, for pictures of the pitch from anywhere and without the interface.
#include "engine/draw/Camera.h"
#include "engine/program/Driver.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/SceneNames.h"

static const engine::DriverStep viewStep("view", [](engine::Driver&, engine::Words& words) {
    constexpr const char* kName = "DriverView";
    if (engine::SceneObject* earlier = engine::World::Find(kName)) earlier->DestroyNow();
    if (words.Take("off")) return;
    auto point = [&] {
        engine::Vector3 place;
        for (float* part : {&place.x, &place.y, &place.z}) *part = words.Number();
        return place;
    };
    auto* camera = engine::World::Create(kName)->AddComponent<engine::Camera>();
    camera->Owner().SetPosition(point());
    camera->Owner().LookAt(point());
    camera->fieldOfView = words.Number();
    camera->Owner().SetTag(tags::kMainCamera);  // so that the stadium's light applies
    camera->order = 1000;
    camera->smoothEdges = true;
    camera->mask.bits = ~engine::Layers::Mask("UI");
});
