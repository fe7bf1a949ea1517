#include "ui/effects/UIDisableFxForPanelOrPopup.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "ui/UIRoot.h"

using engine::ParticleSystem;

DESCRIBE(UIDisableFxForPanelOrPopup) {
    FIELDS(siblingIdx);
}

void UIDisableFxForPanelOrPopup::OnCreate() {
    for (ParticleSystem* fx : Owner().GetAllBelow<ParticleSystem>(true)) fxList_.emplace_back(fx);
}

void UIDisableFxForPanelOrPopup::OnFrame() {
    const UIRoot* root = UIRoot::Instance();
    if (root) ForceUpdate(siblingIdx >= root->SiblingIndexPopup && siblingIdx >= root->SiblingIndexPanel);
}

// Assumes that all particle systems are in the state of the first one.
void UIDisableFxForPanelOrPopup::ForceUpdate(bool canPlay) {
    if (fxList_.empty() || !fxList_[0] || fxList_[0]->IsPlaying() == canPlay) return;
    for (ParticleSystem* fx : fxList_) {
        if (!fx) continue;
        if (canPlay) {
            fx->Play();
        } else {
            fx->Stop();
            fx->Clear();
        }
    }
}
