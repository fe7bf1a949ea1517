#include "stage/render/MotionBlur.h"

#include "engine/draw/gpu/Blit.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

using engine::Camera;
using engine::RenderTexture;

template <>
struct engine::EnumNames<MotionBlur::UpdateFunction> {
    using U = MotionBlur::UpdateFunction;
    static constexpr EnumName<U> names[] = {
        {"Frame", U::Frame}, {"LateFrame", U::LateFrame}, {"FixedStep", U::FixedStep}};
};
template <>
struct engine::EnumNames<MotionBlur::Quality> {
    using Q = MotionBlur::Quality;
    static constexpr EnumName<Q> names[] = {{"Low", Q::Low}, {"Medium", Q::Medium}, {"High", Q::High}};
};

DESCRIBE(MotionBlur) {
    type.Needs<Camera>();
    FIELDS(velocityMultiplier, blurStrength, noBlurMask, updateFunction, quality);
}

void MotionBlur::OnEnable() {
    camera_ = Get<Camera>();
    prevViewProj_ = camera_->ViewProjection();
    Measure(updateFunction);
    Camera::AddObserver(this);
}

bool MotionBlur::CheckResources() {
    if (!engine::GraphicsDevice::IsOpen()) return false;
    if (!blurMat_) {
        blurMat_ = std::make_shared<engine::Material>("MotionBlur");
        velocityMat_ = std::make_shared<engine::Material>("MotionBlurObject");
        blendMat_ = std::make_shared<engine::Material>("Decal");
        for (auto* buffer : {&source_, &velocities_, &noBlurVelBuffer_})
            *buffer = std::make_shared<RenderTexture>(1, 1, true);
    }
    if (!noBlurCamera_) {
        noBlurCamera_ = engine::World::Create("__noBlurCamera", &Owner())->AddComponent<Camera>();
        noBlurCamera_->SetEnabled(false);
    }
    return velocities_->IsUsable();
}

void MotionBlur::Measure(UpdateFunction now) {
    if (now != updateFunction) return;
    reprojection_ = prevViewProj_ * camera_->ViewMatrix().Inverse();
    prevViewProj_ = camera_->ViewProjection();
}

// Draws the scene again; instead of its colour, each pixel gets how far it has moved on the screen.
void MotionBlur::DrawVelocities(const std::shared_ptr<RenderTexture>& buffer, engine::LayerMask mask,
                                float multiplier) {
    const engine::Matrix4 before = reprojection_ * camera_->ViewMatrix();
    for (const auto& [name, row] : {std::pair("_PrevX", 0), std::pair("_PrevY", 1), std::pair("_PrevW", 3)})
        velocityMat_->Set(name,
                          engine::Vector4{before.At(row, 0), before.At(row, 1), before.At(row, 2), before.At(row, 3)});
    velocityMat_->Set("_VelocityMult", multiplier);

    Camera& twin = *noBlurCamera_;
    twin.fieldOfView = camera_->fieldOfView;
    twin.orthographic = camera_->orthographic;
    twin.orthographicSize = camera_->orthographicSize;
    twin.nearPlane = camera_->nearPlane;
    twin.farPlane = camera_->farPlane;
    twin.viewport = camera_->viewport;
    twin.subject = camera_->subject;
    twin.mask = mask;
    twin.clear = engine::CameraClear::Color;
    twin.background = engine::Color::Clear();
    twin.replacement = velocityMat_;
    twin.target = buffer;
    twin.Render();
}

void MotionBlur::AfterRender(Camera& camera) {
    if (&camera != camera_.Get() || !CheckResources()) return;
    const std::shared_ptr<RenderTexture> picture =
        camera.target ? camera.target : engine::GraphicsDevice::ScreenTarget();
    for (const auto& buffer : {source_, velocities_, noBlurVelBuffer_})
        buffer->Resize(picture->Width(), picture->Height());
    DrawVelocities(velocities_, camera.mask, velocityMultiplier);
    DrawVelocities(noBlurVelBuffer_, noBlurMask, 0);
    Blit(*velocities_, noBlurVelBuffer_, blendMat_.get());

    Blit(*source_, picture);
    blurMat_->Set("_VelocityBuffer", velocities_);
    blurMat_->Set("_BlurStrength", blurStrength);
    blurMat_->Set("_Samples", 4 << static_cast<int>(quality));
    Blit(*picture, source_, blurMat_.get());
}
