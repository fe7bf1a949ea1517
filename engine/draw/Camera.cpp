#include "engine/draw/Camera.h"

#include <algorithm>

#include "engine/draw/gpu/Frustum.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/gpu/SmoothEdges.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Camera) {
    FIELDS(fieldOfView, orthographic, orthographicSize, nearPlane, farPlane, order, mask, subject, clear, background,
           viewport, target, replacement, smoothEdges);
}

namespace {

std::vector<Camera*>& Cameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

std::vector<Camera::Observer*>& Observers() {
    static std::vector<Camera::Observer*> observers;
    return observers;
}

void Tell(void (Camera::Observer::*what)(Camera&), Camera& camera) {
    for (Camera::Observer* observer : std::vector(Observers()))
        if (std::find(Observers().begin(), Observers().end(), observer) != Observers().end())
            Guarded(camera, "observer", [&] { (observer->*what)(camera); });
}

}  // namespace

Camera::Camera() {
    Cameras().push_back(this);
}
Camera::~Camera() {
    std::erase(Cameras(), this);
}

void Camera::AddObserver(Observer* observer) {
    RemoveObserver(observer);
    Observers().push_back(observer);
}

void Camera::RemoveObserver(Observer* observer) {
    std::erase(Observers(), observer);
}

std::vector<Camera*> Camera::Live() {
    std::vector<Camera*> live;
    for (Camera* camera : Cameras())
        if (camera->IsLive()) live.push_back(camera);
    std::stable_sort(live.begin(), live.end(), [](Camera* a, Camera* b) { return a->order < b->order; });
    return live;
}

Camera* Camera::Main() {
    for (Camera* camera : Cameras())
        if (camera->IsLive() && camera->Owner().Tag() == "MainCamera") return camera;
    return nullptr;
}

// --- Screen and world

Rect Camera::PixelRect() const {
    Vector2 side = target ? Vector2(target->Width(), target->Height()) : Screen::Size();
    return {viewport.x * side.x, viewport.y * side.y, viewport.width * side.x, viewport.height * side.y};
}

int Camera::PixelWidth() const {
    return RoundToInt(PixelRect().width);
}
int Camera::PixelHeight() const {
    return RoundToInt(PixelRect().height);
}

float Camera::Aspect() const {
    Rect rect = PixelRect();
    return rect.height > 0 ? rect.width / rect.height : 1;
}

Matrix4 Camera::ViewMatrix() const {
    Matrix4 view = Matrix4::Placed(Owner().Position(), Owner().Rotation(), Vector3::One()).Inverse();
    for (int column = 0; column < 4; ++column) view.At(2, column) = -view.At(2, column);
    return view;
}

Matrix4 Camera::ProjectionMatrix() const {
    if (!orthographic) return Matrix4::Perspective(fieldOfView, Aspect(), nearPlane, farPlane);
    float height = orthographicSize, width = height * Aspect();
    return Matrix4::Orthographic(-width, width, -height, height, nearPlane, farPlane);
}

Vector3 Camera::WorldToViewport(const Vector3& point) const {
    Vector3 seen = ViewMatrix().Point(point);
    Vector4 place = ProjectionMatrix() * Vector4{seen.x, seen.y, seen.z, 1};
    if (place.w == 0) return {0.5f, 0.5f, 0};
    return {place.x / place.w * 0.5f + 0.5f, place.y / place.w * 0.5f + 0.5f, -seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const {
    float halfHeight = orthographic ? orthographicSize : std::tan(fieldOfView * 0.5f * kDegToRad) * point.z;
    Vector3 seen{(point.x * 2 - 1) * halfHeight * Aspect(), (point.y * 2 - 1) * halfHeight, point.z};
    return Owner().Position() + Owner().Rotation() * seen;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    Vector3 place = WorldToViewport(point);
    Rect rect = PixelRect();
    return {rect.x + place.x * rect.width, rect.y + place.y * rect.height, place.z};
}

Vector3 Camera::ScreenToViewport(const Vector3& point) const {
    Rect rect = PixelRect();
    return {(point.x - rect.x) / std::max(rect.width, 1e-6f), (point.y - rect.y) / std::max(rect.height, 1e-6f),
            point.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
    return ViewportToWorld(ScreenToViewport(point));
}

Ray Camera::ScreenRay(Vector2 point) const {
    Vector3 start = ScreenToWorld({point, nearPlane});
    return {start, (ScreenToWorld({point, nearPlane + 1}) - start).Normalized()};
}

bool Camera::Sees(const Bounds& bounds) const {
    return Frustum(ViewProjection()).Touches(bounds);
}

// --- Drawing

void Camera::Render() {
    Render(true);
}

void Camera::Render(bool seen) {
    Tell(&Observer::BeforeCulling, *this);
    RenderPass pass(*this);
    pass.FindVisible();
    Tell(&Observer::BeforeRender, *this);
    if (seen && GraphicsDevice::IsOpen()) {
        RenderTexture& picture = target ? *target : *GraphicsDevice::ScreenTarget();
        RenderTexture::Target here(picture);
        const bool clears = clear == CameraClear::Color || clear == CameraClear::Skybox;
        const bool isWhole = viewport.width >= 1 && viewport.height >= 1;
        if (smoothEdges && !pass.IsEmpty())
            DrawWithSmoothEdges(picture, clears && isWhole, [&] { pass.Draw(); });
        else
            pass.Draw();
    }
    Tell(&Observer::AfterRender, *this);
}

void Camera::RenderAll() {
    std::vector<Camera*> live = Live();
    for (const Ref<Camera>& camera : std::vector<Ref<Camera>>(live.begin(), live.end()))
        if (camera && camera->IsLive()) camera->Render(GraphicsDevice::IsScreenWatched());
    RenderPass::TellWhoIsVisible();
}

static const AtPhase draw(Phase::Draw, 0, &Camera::RenderAll);
static const AtPhase present(Phase::Draw, 1000, &GraphicsDevice::Present);

}  // namespace engine
