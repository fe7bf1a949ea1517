#include "ui/UIPanel.h"

#include "engine/scene/Type.h"
#include "ui/UIRoot.h"

static const auto type = engine::Describe<UIPanel>("UIPanel")
                             .Field("particlesOrderInLayerAllowed", &UIPanel::particlesOrderInLayerAllowed)
                             .Field("avoidParticlesCheck", &UIPanel::avoidParticlesCheck)
                             .Field("hasInputs", &UIPanel::hasInputs);

void UIPanel::OnEnable() {
    if (UIRoot* root = UIRoot::Instance()) root->OnPanelActivation(this);
}

void UIPanel::OnDisable() {
    if (UIRoot* root = UIRoot::Instance()) root->OnPanelDeactivation(this);
}
