#include "match/ObjPresenterTouch.h"

#include "engine/scene/Type.h"
#include "match/ObjPresenterManager.h"

DESCRIBE(ObjPresenterTouch) {}

void ObjPresenterTouch::OnPointerDown(engine::PointerEvent&) {
    ObjPresenterManager::Instance()->StartTouch();
}

void ObjPresenterTouch::OnPointerUp(engine::PointerEvent&) {
    ObjPresenterManager::Instance()->EndTouch();
}
