#include "ui/effects/TransformContentRandomizer.h"

#include "engine/base/Random.h"
#include "engine/scene/Type.h"

DESCRIBE(TransformContentRandomizer) {}

void TransformContentRandomizer::OnCreate() {
    const int count = Owner().ChildCount();
    if (count == 0) return;
    const int chosen = engine::Random::Shared().Range(0, count);
    for (int i = 0; i < count; ++i) Owner().Child(i)->SetActive(i == chosen);
}
