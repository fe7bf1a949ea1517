#include "engine/draw/DrawAhead.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

std::vector<std::shared_ptr<Material>> waiting;

void Collect(const SceneObject& object) {
    for (const auto* renderer : object.GetAll<Renderer>())
        for (const std::shared_ptr<Material>& material : renderer->SharedMaterials())
            if (material && !std::ranges::count(waiting, material)) waiting.push_back(material);
    for (const SceneObject* child : object.Children())
        if (child->IsActiveSelf()) Collect(*child);
}

const AtPhase drawOne(Phase::End, 0, [] {
    if (waiting.empty()) return;
    static const auto nowhere = std::make_shared<RenderTexture>(1, 1, true);
    static const std::shared_ptr<Mesh> surface = Mesh::Quad();
    const std::shared_ptr<Material> material = std::move(waiting.back());
    waiting.pop_back();
    const RenderTexture::Target here(*nowhere);
    pipeline::SetView({});
    if (pipeline::Use(*material, nullptr, 0, {})) surface->Draw(0);
});

}  // namespace

void DrawAhead(const SceneObject& root) {
    if (GraphicsDevice::IsOpen() && GraphicsDevice::IsScreenWatched()) Collect(root);
}

}  // namespace engine
