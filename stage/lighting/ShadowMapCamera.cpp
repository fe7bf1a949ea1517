#include "stage/lighting/ShadowMapCamera.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using engine::Vector3;

DESCRIBE_RECORD(ShadowMapCamera::Contact) {
    FIELDS(part, radius);
}

DESCRIBE(ShadowMapCamera) {
    type.Needs<engine::Camera>();
    FIELDS(root, middle, dirLight, texture, offset, orthographicSize, isUpright, contacts);
}

static constexpr float kAboveGround = 0.01f;

void ShadowMapCamera::OnCreate() {
    turn_ = Owner().SiblingIndex() % 2;
    camera_ = Get<engine::Camera>();
    camera_->orthographic = true;
    camera_->orthographicSize = orthographicSize;
    camera_->nearPlane = 0;
    camera_->farPlane = 100;
    camera_->order = -10;  // before the camera that shows the shadow
    camera_->clear = engine::CameraClear::Color;
    camera_->background = engine::Color::White();
    camera_->target = texture;
    camera_->subject = root;
    camera_->replacement = engine::Material::Find("ShadowDrawer");

    engine::SceneObject* ground = engine::World::Create("Ground", Owner().Parent());
    ground_ = ground->AddComponent<engine::MeshRenderer>();
    ground_->mesh = engine::Mesh::Find("Quad");
    ground_->SetSharedMaterial(engine::Material::Find("GroundShadow"));
    ground_->properties.Set("_MainTex", texture);
    if (!isUpright) ground_->properties.Set("_Night", 0.0f);
    for (const Contact& each : contacts)
        parts_.emplace_back(each.part.empty() ? root.Get() : root->FindBelow(each.part));
}

void ShadowMapCamera::OnEnable() {
    ground_->Owner().SetActive(true);
}

void ShadowMapCamera::OnDisable() {
    if (ground_) ground_->Owner().SetActive(false);
}

// After everything has moved.
void ShadowMapCamera::OnLateFrame() {
    const bool isSeen = root && root->IsActive() && root->GetBelow<engine::Renderer>();
    ground_->SetEnabled(isSeen);
    if (isSeen) Place();
    camera_->SetEnabled(isSeen && IsDue());
    if (camera_->IsLive()) drawnIn_ = engine::Time::FrameCount();
}

// The shadow moves in every frame, but is rendered only in every second one, and only while it is in view.
bool ShadowMapCamera::IsDue() const {
    const engine::Camera* eye = engine::Camera::Main();
    if (!engine::GraphicsDevice::IsScreenWatched() || !eye || !eye->Sees(ground_->WorldBounds())) return false;
    const int frame = engine::Time::FrameCount();
    return frame - drawnIn_ > 1 || frame % 2 == turn_;
}

void ShadowMapCamera::Place() {
    const Vector3 sun = dirLight->Owner().Angles();
    Owner().SetAngles({sun.x, sun.y, 0});
    const Vector3 gaze = Owner().Forward();
    const Vector3 caster = (middle ? middle : root)->Position();
    Owner().SetPosition(caster - gaze * offset);

    // The square picture becomes a rectangle on the ground, which is longer the lower the sun stands.
    const float down = std::max(-gaze.y, 0.1f);
    const Vector3 eye = Owner().Position();
    Vector3 place = eye + gaze * ((eye.y - kAboveGround) / down);
    place.y = kAboveGround;
    ground_->Owner().SetPosition(place);
    ground_->Owner().SetAngles({90, sun.y, 0});
    ground_->Owner().SetLocalScale({2 * orthographicSize, 2 * orthographicSize / down, 1});

    // Where on the picture the ground right below the caster lies.
    const float below = 0.5f - caster.y * Owner().Up().y / (2 * orthographicSize);
    static const engine::PropertyName foot("_Foot");
    ground_->properties.Set(foot, Vector3{0.5f, below, 1 / down});
    PlaceContacts();
}

void ShadowMapCamera::PlaceContacts() {
    static const engine::PropertyName names[] = {"_Contact1", "_Contact2", "_Contact3", "_Contact4"};
    for (size_t i = 0; i < std::min(parts_.size(), std::size(names)); ++i) {
        const Vector3 place = parts_[i]->Position();
        ground_->properties.Set(names[i], engine::Vector4{place.x, place.y, place.z, contacts[i].radius});
    }
}
