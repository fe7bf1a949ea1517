#pragma once
#include "promotions/game/panels/JuskPromoCustomGfxAbstractBehaviour.h"

// Shows something on an offer only while a special event runs.
class VazizoPromotionsActivableByEvent : public JuskPromoCustomGfxAbstractBehaviour {
public:
    engine::Ref<engine::SceneObject> activable;

    void SetupCustomGfx() override;
};
