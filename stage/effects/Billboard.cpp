#include "stage/effects/Billboard.h"

#include "engine/scene/Type.h"

DESCRIBE(Billboard) {
    FIELDS(camera);
}

void Billboard::EachFrame() {
    if (camera) Owner().SetRotation(camera->Rotation());
}
