#include "ui/motion/UIRotator.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(UIRotator) {
    FIELDS(transToRotate, rotationSpeed, absoluteTimeRotation);
}

void UIRotator::OnFrame() {
    if (!transToRotate) return;
    engine::SceneObject& object = transToRotate->Owner();
    if (!absoluteTimeRotation) return object.Rotate({0, 0, -rotationSpeed * engine::Time::Delta()});
    const engine::Vector3 angles = object.Angles();
    object.SetAngles({angles.x, angles.y, -rotationSpeed * engine::Time::Now()});
}
