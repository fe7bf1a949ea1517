#pragma once
// The career's lives, which pages borrow.
#include "engine/scene/Component.h"

class CareerHealthBarHandler : public engine::Component {
public:
    void Attach(engine::SceneObject* parent, float x, float y, float z);
    void EnableHealthUpdate(bool enabled);
};
