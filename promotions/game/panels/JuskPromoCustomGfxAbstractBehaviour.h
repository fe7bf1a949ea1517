#pragma once
#include "engine/scene/Component.h"

// A part of an offer's graphic that decorates it by code.
class JuskPromoCustomGfxAbstractBehaviour : public engine::Component {
public:
    virtual void SetupCustomGfx() = 0;
};
