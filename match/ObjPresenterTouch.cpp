#include "match/ObjPresenterTouch.h"

#include "engine/scene/Type.h"
#include "match/ObjPresenterManager.h"
#include "stage/animation/AnimatorHandler.h"

DESCRIBE(ObjPresenterTouch) {}

void ObjPresenterTouch::OnPointerDown(engine::PointerEvent&) {
    ObjPresenterManager::Instance()->StartTouch();
}

void ObjPresenterTouch::OnPointerUp(engine::PointerEvent&) {
    ObjPresenterManager::Instance()->EndTouch();
}

void ObjPresenterTouch::OnPointerClick(engine::PointerEvent&) {
    const engine::SceneObject* figure = ObjPresenterManager::Instance()->Presented();
    if (auto* handler = figure ? figure->Get<AnimatorHandler>() : nullptr) handler->CrossFade("Greet", 0.01f);
}
