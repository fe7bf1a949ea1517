#pragma once
// For developers: buys and opens bags without a hand. Its buttons on the bag page stay hidden until one shows them.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class AutomaticBagOpener : public engine::Component {
public:
    engine::Ref<engine::SceneObject> autoOpenBtn, opneCheatBtn;
    bool isstarted = false;

    void Signal_onAutoOpenClick();  // bag after bag, or stop
    void Signal_onOpenClick();      // one, without its cards

    void OnStart() override;
    void OnDisable() override;

private:
    static engine::Routine OpenForEver();
};
