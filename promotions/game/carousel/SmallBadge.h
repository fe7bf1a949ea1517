#pragma once
#include "engine/scene/SceneObject.h"
#include "promotions/game/panels/JuskPromoBtn.h"
#include "ui/Show.h"

// The small badge of an offer, and the controller that shows and hides it.
struct SmallBadge {
    engine::Ref<UIPromoBadgeController> controller;
    engine::Ref<engine::SceneObject> badgeGo;

    void Appear() const {
        if (!badgeGo) return;
        badgeGo->SetActive(true);
        controller->OnShow();
        if (auto* button = badgeGo->Get<JuskPromoBtn>()) {
            button->Setup();
            button->SetEnabled(true);
        }
    }
    void Hide() const {
        controller->Hide();
        Show(badgeGo, false);
    }
};
