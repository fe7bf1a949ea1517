#include "ui/UIPanel.h"

#include "engine/scene/Type.h"
#include "ui/UIRoot.h"

DESCRIBE(UIPanel) {
    FIELDS(particlesOrderInLayerAllowed, avoidParticlesCheck, hasInputs);
}

void UIPanel::OnEnable() {
    if (UIRoot* root = UIRoot::Instance()) root->OnPanelActivation(this);
}

void UIPanel::OnDisable() {
    if (UIRoot* root = UIRoot::Instance()) root->OnPanelDeactivation(this);
}
