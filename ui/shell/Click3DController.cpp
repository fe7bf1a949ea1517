#include "ui/shell/Click3DController.h"

#include "app/GameUtils.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Type.h"

using engine::Input;

DESCRIBE(Click3DController) {
    FIELDS(referenceCamera, mask, maxDistance, tapTolerance, cameraTolerance, Caller, Function, FunctionDown);
}

void Click3DController::OnFrame() {
    if (!referenceCamera || !referenceCamera->IsLive()) return;
    const engine::Vector2 pointer = Input::PointerPosition();
    const engine::Vector3 eye = referenceCamera->Owner().Position();
    if (isTapping_ && Input::PointerWentUp() && Distance(pointer, tappingPoint_) < tapTolerance &&
        Distance(eye, tappingCameraPosition_) < cameraTolerance) {
        isTapping_ = false;
        Caller->Send(Function, {}, true);
    }
    if (!Input::PointerWentDown()) return;
    isTapping_ = !GameUtils::IsPointerOverUIObject(pointer) && IsUnder(pointer);
    if (!isTapping_) return;
    tappingPoint_ = pointer;
    tappingCameraPosition_ = eye;
    if (!FunctionDown.empty()) Caller->Send(FunctionDown);
}

bool Click3DController::IsUnder(engine::Vector2 point) const {
    engine::RayHit hit;
    return engine::Physics::Raycast(referenceCamera->ScreenRay(point), maxDistance, hit, mask) &&
           &hit.collider->Owner() == &Owner();
}
