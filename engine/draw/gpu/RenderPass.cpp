#include "engine/draw/gpu/RenderPass.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Camera.h"
#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/Frustum.h"
#include "engine/draw/gpu/Pipeline.h"
#include "engine/draw/HiddenPicture.h"
#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/draw/lighting/Sky.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

constexpr int kTransparent = 2500;  // queues from here on are drawn from far to near
constexpr int kShadowMapSize = 1024;

Batch2D& SharedBatch() {
    static Batch2D batch;
    return batch;
}

Vector4 Numbers(const Color& c, float w = 0) {
    return {c.r, c.g, c.b, w};
}
Vector4 Numbers(const Vector3& v, float w = 0) {
    return {v.x, v.y, v.z, w};
}

void SetAmbient(pipeline::View& view) {
    const RenderSettings& settings = RenderSettings::Current();
    Color up = settings.ambientLight, around = up, down = up;
    if (settings.ambientMode == AmbientMode::Trilight) {
        up = settings.ambientSky, around = settings.ambientEquator, down = settings.ambientGround;
    } else if (settings.ambientMode == AmbientMode::Skybox) {
        SkyColors sky = SkyColors::Current();
        up = sky.up * settings.ambientIntensity;
        around = sky.horizon * settings.ambientIntensity;
        down = sky.ground * settings.ambientIntensity;
    } else if (settings.ambientMode == AmbientMode::Custom) {
        const LightProbe& probe = settings.ambientProbe;
        up = probe.Toward({0, 1, 0}) * settings.ambientIntensity;
        down = probe.Toward({0, -1, 0}) * settings.ambientIntensity;
        around =
            (probe.Toward({1, 0, 0}) + probe.Toward({-1, 0, 0}) + probe.Toward({0, 0, 1}) + probe.Toward({0, 0, -1})) *
            (0.25f * settings.ambientIntensity);
    }
    view.sky = Numbers(up), view.equator = Numbers(around), view.ground = Numbers(down);
}

void SetPointLights(pipeline::View& view, const Vector3& eye, const Frustum& frustum) {
    std::vector<std::pair<float, const Light*>> near;
    for (const Light* light : Light::All()) {
        if (!light->IsLive() || light->type != LightType::Point || light->range <= 0) continue;
        Vector3 place = light->Owner().Position();
        if (frustum.Touches({place, Vector3::One() * light->range})) near.push_back({Distance(place, eye), light});
    }
    std::stable_sort(near.begin(), near.end(), [](auto& a, auto& b) { return a.first < b.first; });
    for (size_t i = 0; i < std::min<size_t>(near.size(), pipeline::kPointLights); ++i) {
        const Light& light = *near[i].second;
        view.pointPlace[i] = Numbers(light.Owner().Position(), 1 / (light.range * light.range));
        view.pointColor[i] = Numbers(light.color * light.intensity);
    }
}

// Whether shadows are visible on the renderer. If no visible renderer does, as when there are only figures, no shadow
// map is drawn.
bool ShowsShadows(const Renderer& renderer, int slot) {
    const Material* material = renderer.SlotMaterial(slot);
    return renderer.receivesShadows && material && (material->GetShader()->Features() & pipeline::kShadows);
}

}  // namespace

bool RenderPass::Item::operator<(const Item& other) const {
    if (layer != other.layer) return layer < other.layer;
    if (order != other.order) return order < other.order;
    if (queue != other.queue) return queue < other.queue;
    return queue < kTransparent ? distance < other.distance : distance > other.distance;
}

RenderPass::RenderPass(Camera& camera)
    : camera(camera),
      shapes_(SharedBatch()),
      viewProjection_(camera.ViewProjection()),
      replacement_(camera.replacement.get()) {}

void RenderPass::FindVisible() {
    Frustum frustum(viewProjection_);
    Vector3 eye = camera.Owner().Position(), gaze = camera.Owner().Forward();
    std::vector<Renderer*>& all = Renderer::All();
    for (size_t i = 0; i < all.size(); ++i) {
        Renderer* renderer = all[i];
        if (!renderer || !renderer->IsLive() || !camera.mask.Has(renderer->Owner().Layer())) continue;
        if (camera.subject && !renderer->Owner().IsChildOf(*camera.subject)) continue;
        Bounds bounds = renderer->WorldBounds();
        if (!frustum.Touches(bounds)) continue;
        renderer->seen_ = true;
        float distance = Dot(bounds.center - eye, gaze);
        for (int slot = 0; slot < renderer->SlotCount(); ++slot) {
            const Material* material = renderer->SlotMaterial(slot);
            int queue = material ? material->Queue() : kTransparent;
            (queue < kTransparent ? solid_ : clear_)
                .push_back({renderer, slot, renderer->sortingLayerNumber_, renderer->sortingOrder, queue, distance});
        }
    }
    std::stable_sort(solid_.begin(), solid_.end());
    std::stable_sort(clear_.begin(), clear_.end());
}

void RenderPass::Draw() {
    const RenderSettings& settings = RenderSettings::Current();
    const SceneObject& eye = camera.Owner();
    for (const std::vector<Item>* items : {&solid_, &clear_})
        for (const Item& item : *items)
            if (item.slot == 0) Guarded(*item.renderer, "Prepare", [&] { item.renderer->Prepare(camera); });

    pipeline::View view;
    view.viewProjection = viewProjection_;
    view.eye = camera.orthographic ? Numbers(eye.Forward(), 0) : Numbers(eye.Position(), 1);
    view.gaze = Numbers(eye.Forward(), -Dot(eye.Forward(), eye.Position()));
    auto withinHour = [](double time) { return static_cast<float>(std::fmod(time, 3600)); };
    view.time = {withinHour(Time::Now()), withinHour(Time::UnscaledNow()), 0, 0};
    if (settings.fog) {
        view.fogColor = Numbers(settings.fogColor);
        view.fog = {1 / std::max(settings.fogEnd - settings.fogStart, 1e-3f), settings.fogEnd, 0, 0};
    }
    SetAmbient(view);
    SetPointLights(view, eye.Position(), Frustum(viewProjection_));
    if (const Light* sun = Light::Sun()) {
        view.sun = Numbers(-sun->Owner().Forward(), sun->shadows == LightShadows::Soft ? 1.2f / kShadowMapSize : 0);
        view.sunColor = Numbers(sun->color * sun->intensity, sun->shadowStrength);
        auto showsShadows = [](const Item& item) { return ShowsShadows(*item.renderer, item.slot); };
        if (sun->shadows != LightShadows::Off && !replacement_ &&
            (std::ranges::any_of(solid_, showsShadows) || std::ranges::any_of(clear_, showsShadows)))
            DrawShadows(*sun);
        view.shadow = shadowMatrix_;
    }
    static const PropertyName reflection("_ReflectionMap"), reflectionIntensity("_ReflectionIntensity");
    Shader::Globals().Set(reflection, SkyColors::Reflection());
    Shader::Globals().Set(reflectionIntensity, settings.reflectionIntensity);

    Rect area{0, 0, 1, 1};
    RenderTexture& target = *RenderTexture::Current();
    area = {camera.viewport.x * target.Width(), camera.viewport.y * target.Height(),
            camera.viewport.width * target.Width(), camera.viewport.height * target.Height()};
    bool sky = camera.clear == CameraClear::Skybox && settings.skybox;
    bool color = camera.clear == CameraClear::Color || (camera.clear == CameraClear::Skybox && !sky);
    pipeline::SetArea(area, color ? &camera.background : nullptr, camera.clear != CameraClear::Nothing);
    shapes_.Begin(viewProjection_);
    pipeline::SetView(view);
    if (shadowMap_) pipeline::SetShadowMap(shadowMap_);
    DrawItems(solid_);
    if (sky) DrawSky();
    DrawItems(clear_);
}

void RenderPass::DrawItems(const std::vector<Item>& items) {
    for (const Item& item : items) {
        // A canvas has no material here. It is always drawn, because it may be the loading screen itself.
        if (!camera.target && item.renderer->SlotMaterial(item.slot) && !HiddenPicture::MayGoOn()) continue;
        itemFeatures_ = shadowMap_ && item.renderer->receivesShadows ? +pipeline::kShadows : 0;
        Guarded(*item.renderer, "Draw", [&] { item.renderer->Draw(*this, item.slot); });
    }
    shapes_.Flush();
}

// Draws a rectangle over the whole view. Its vertices hold the directions in which the corners of the view lie.
void RenderPass::DrawSky() {
    Vertex2D corners[4];
    const Vector2 places[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (int i = 0; i < 4; ++i) {
        corners[i].position = camera.ViewportToWorld({places[i], 1}) - camera.Owner().Position();
        corners[i].uv = places[i] * 2 - Vector2{1, 1};
    }
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    if (pipeline::Use(*RenderSettings::Current().skybox, nullptr, 0, {})) pipeline::DrawStream(corners, 4, indices, 6);
}

// Draws the shadow map: the depths of all casters as seen from the sun, in a square just large enough for them.
void RenderPass::DrawShadows(const Light& sun) {
    static const Material casterMaterial("ShadowCaster");
    static const std::shared_ptr<RenderTexture> map = RenderTexture::ForShadows(kShadowMapSize);
    const RenderSettings& settings = RenderSettings::Current();
    std::vector<Item> casters;
    Bounds around;
    Vector3 middle = camera.Owner().Position() + camera.Owner().Forward() * (settings.shadowDistance / 2);
    Bounds reach{middle, Vector3::One() * (settings.shadowDistance / 2)};
    for (const Item& item : solid_) {
        if (!item.renderer->castsShadows) continue;
        Bounds bounds = item.renderer->WorldBounds();
        if (!reach.Intersects(bounds)) continue;
        if (casters.empty())
            around = bounds;
        else
            around.Include(bounds);
        casters.push_back(item);
    }
    if (casters.empty()) return;

    Vector3 center = around.center;
    float radius = std::min(around.extents.Length(), settings.shadowDistance) + 0.01f;
    Matrix4 view = Matrix4::Placed(center, sun.Owner().Rotation(), Vector3::One()).Inverse();
    for (int column = 0; column < 4; ++column) view.At(2, column) = -view.At(2, column);
    Matrix4 projection = Matrix4::Orthographic(-radius, radius, -radius, radius, -radius, radius);
    Matrix4 toMap = Matrix4::Translate({0.5f, 0.5f, 0.5f}) * Matrix4::Scale({0.5f, 0.5f, 0.5f});
    shadowMatrix_ = toMap * projection * view;

    RenderTexture::Target here(*map);
    pipeline::SetArea({0, 0, kShadowMapSize, kShadowMapSize}, nullptr, true);
    pipeline::View sunView;
    sunView.viewProjection = projection * view;
    sunView.sun = Numbers(-sun.Owner().Forward());
    pipeline::SetView(sunView);
    replacement_ = &casterMaterial;
    DrawItems(casters);
    replacement_ = nullptr;
    shadowMap_ = map;
}

void RenderPass::Use(const Material& material, const PropertyTable* over, unsigned features, const Matrix4& world,
                     const Mesh& mesh, int subMesh) {
    if (!GraphicsDevice::IsOpen()) return;
    shapes_.Flush();
    const Material& look = replacement_ ? *replacement_ : material;
    if (pipeline::Use(look, over, features | itemFeatures_, world)) mesh.Draw(subMesh);
}

void RenderPass::DrawMesh(const Mesh& mesh, int subMesh, const Material& material, const Matrix4& world,
                          const PropertyTable* over) {
    Use(material, over, 0, world, mesh, subMesh);
}

void RenderPass::DrawSkinned(const Mesh& mesh, int subMesh, const Material& material, const std::vector<Matrix4>& bones,
                             const PropertyTable* over) {
    if (bones.empty()) return;
    if (GraphicsDevice::IsOpen()) pipeline::SetBones(bones.data(), static_cast<int>(bones.size()));
    Use(material, over, pipeline::kSkinned, bones[0], mesh, subMesh);
}

void RenderPass::TellWhoIsVisible() {
    std::vector<Renderer*>& all = Renderer::All();
    size_t kept = 0;
    for (Renderer* renderer : all)
        if (renderer) all[renderer->place_ = kept++] = renderer;
    all.resize(kept);
    std::vector<Ref<Renderer>> changed;
    for (Renderer* renderer : all) {
        if (renderer->visible_ != renderer->seen_) changed.emplace_back(renderer);
        renderer->visible_ = std::exchange(renderer->seen_, false);
    }
    for (const Ref<Renderer>& renderer : changed)
        if (renderer) renderer->Owner().Send(renderer->visible_ ? "OnBecameVisible" : "OnBecameInvisible");
}

}  // namespace engine
