#pragma once
// For developers: buys and opens bags automatically. Its buttons on the bag page are hidden until code shows them.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class AutomaticBagOpener : public engine::Component {
public:
    engine::Ref<engine::SceneObject> autoOpenBtn, opneCheatBtn;
    bool isstarted = false;

    void Signal_onAutoOpenClick();  // starts opening bag after bag, or stops
    void Signal_onOpenClick();      // opens one bag without showing its cards

    void OnStart() override;
    void OnDisable() override;

private:
    static engine::Routine OpenForEver();
};
