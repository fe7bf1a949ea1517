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
    const double turned = std::fmod(rotationSpeed * engine::Time::Now(), 360);
    object.SetAngles({angles.x, angles.y, static_cast<float>(-turned)});
}
