#pragma once
// Lets its particles run only while a camera sees them.
#include "engine/scene/Component.h"

class ParticleSystemDisabler : public engine::Component {
public:
    void OnCreate() override;
    void OnBecameVisible();
    void OnBecameInvisible();
};
