#include "ui/widgets/OnTapEvent.h"

#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/StateData.h"
#include "stage/camera/CameraManager.h"
#include "ui/UIRoot.h"

DESCRIBE(OnTapEvent) {
    FIELDS(Distance, Mask, Caller, Function);
}

void OnTapEvent::OnStart() {
    if (Caller && !Function.empty()) return;
    Caller = &Owner();
    Function = "OnTap";
}

// The match's camera, or that of the scenes behind the menus.
static engine::Camera* SceneCamera() {
    GameplayManager* match = GameplayManager::Get();
    CameraManager* manager = match ? match->GetStateData().cameraManager.Get() : nullptr;
    if (engine::Camera* camera = manager ? manager->cam() : nullptr; camera && camera->IsLive()) return camera;
    UIRoot* root = UIRoot::Instance();
    return root ? root->UI3DCamera.Get() : nullptr;
}

void OnTapEvent::OnFrame() {
    if (engine::Time::Scale() == 0 || !engine::Input::PointerWentDown()) return;
    engine::Camera* camera = SceneCamera();
    if (!camera) return;
    engine::RayHit hit;
    engine::Ray ray = camera->ScreenRay(engine::Input::PointerPosition());
    if (!engine::Physics::Raycast(ray, Distance, hit, Mask) || &hit.collider->Owner() != &Owner()) return;
    if (Caller && Caller->IsActive()) Caller->Send(Function, {}, true);  // the page may have closed before its 3D scene
}
