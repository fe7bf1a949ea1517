#include "stage/effects/Billboard.h"

#include "engine/scene/Type.h"

DESCRIBE(Billboard) {
    FIELDS(camera, nearer);
}

void Billboard::EachFrame() {
    if (!camera) return;
    Owner().SetRotation(camera->Rotation());
    const engine::SceneObject* spot = Owner().Parent();
    if (nearer > 0 && spot) Owner().SetLocalPosition(spot->ToLocal(camera->Position()).Normalized() * nearer);
}
