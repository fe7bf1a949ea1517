#include "stage/effects/Billboard.h"

#include "engine/scene/Type.h"

DESCRIBE(Billboard) {
    FIELDS(camera, nearer);
}

void Billboard::EachFrame() {
    if (!camera) return;
    Owner().SetRotation(camera->Rotation());
    if (nearer == 0 || !Owner().Parent()) return;
    if (!place_) place_ = Owner().LocalPosition();
    const engine::Vector3 view = Owner().Parent()->ToLocal(camera->Position()) - *place_;
    Owner().SetLocalPosition(*place_ + view.Normalized() * nearer);
}
