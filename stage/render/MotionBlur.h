#pragma once
// Blurs its camera's picture along the camera's movement.
#include <memory>

#include "engine/base/Math.h"
#include "engine/draw/Camera.h"

class MotionBlur : public engine::Component, private engine::Camera::Observer {
public:
    enum class UpdateFunction { Frame, LateFrame, FixedStep };  // measures the movement since its last call
    enum class Quality { Low, Medium, High };

    float velocityMultiplier = 2;
    float blurStrength = 12;          // the longest blur, in pixels
    engine::LayerMask noBlurMask{0};  // what stays sharp
    UpdateFunction updateFunction = UpdateFunction::FixedStep;
    Quality quality = Quality::Low;

    bool CheckResources();  // whether it can blur; else the picture stays as it is

    void OnEnable() override;
    void OnDisable() override { engine::Camera::RemoveObserver(this); }
    void OnFixedStep() override { Measure(UpdateFunction::FixedStep); }
    void OnFrame() override { Measure(UpdateFunction::Frame); }
    void OnLateFrame() override { Measure(UpdateFunction::LateFrame); }

private:
    void Measure(UpdateFunction now);
    void AfterRender(engine::Camera& camera) override;
    void DrawVelocities(const std::shared_ptr<engine::RenderTexture>& buffer, engine::LayerMask mask, float multiplier);

    engine::Ref<engine::Camera> camera_, noBlurCamera_;
    engine::Matrix4 prevViewProj_;
    engine::Matrix4 reprojection_;  // from the camera's space to where a point was on the screen
    std::shared_ptr<engine::Material> blurMat_, velocityMat_, blendMat_;
    std::shared_ptr<engine::RenderTexture> source_, velocities_, noBlurVelBuffer_;
};
