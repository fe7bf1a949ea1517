#include "promotions/game/panels/JuskPromoPanelInterface.h"

#include "engine/scene/Type.h"
#include "ui/UISound.h"

DESCRIBE(JuskPromoPanelInterface, UIWindow) {
    METHODS(OnClose);
}

bool JuskPromoPanelInterface::IsActive() const {
    return Owner().IsActive();
}

void JuskPromoPanelInterface::OnUnloadBundle() {
    Owner().DestroyNow();
}

void JuskPromoPanelInterface::Appear(bool withoutEntry) {
    Owner().SetActive(true);
    if (withoutEntry) return EnterAtOnce();
    UISound::Panel();
    Enter();
}
