#include "physics/ball/BallGraphics.h"

#include "economy/balls/BallCustomizationModelSO.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "physics/ball/BallPhysics.h"

DESCRIBE(BallGraphics) {
    FIELDS(ballMats, ControlUiRotation);
}

void BallGraphics::updateBallGraphics(const BallCustomizationModelSO& design) {
    if (!ballMats.empty()) design.ApplyTo(*ballMats[0]);
    if (ControlUiRotation) Owner().SetLocalAngles(design.UiCustomRotation);
}

void BallGraphics::Show(size_t material, const engine::Color& trail) {
    if (auto* shape = Owner().GetBelow<engine::MeshRenderer>(true); shape && material < ballMats.size())
        shape->SetSharedMaterial(ballMats[material]);
    if (auto* physics = Get<BallPhysics>()) physics->SetTrailColor(trail);
}

void BallGraphics::ResetMaterial() {
    Show(0, engine::Color::White());
}

void BallGraphics::SetRedAndBlueBall(bool red) {
    if (red)
        Show(2, {208 / 255.0f, 24 / 255.0f, 31 / 255.0f, 1});
    else
        Show(1, {0, 69 / 255.0f, 1, 1});
}

engine::Routine BallGraphics::SetRedAndBlueBallWithDelay(bool red, float delay) {
    if (delay > 0) co_await engine::Seconds(delay);
    SetRedAndBlueBall(red);
}
