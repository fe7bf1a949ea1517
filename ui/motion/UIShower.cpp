#include "ui/motion/UIShower.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(UIShower) {
    FIELDS(showingAnimationSpeed, hidingAnimationSpeed, canvasGroup);
    METHODS(Show, Hide);
}

engine::CanvasGroup* UIShower::FindGroup() {
    if (!canvasGroup) canvasGroup = Get<engine::CanvasGroup>();
    return canvasGroup;
}

void UIShower::Show() {
    engine::CanvasGroup* group = FindGroup();
    if (!Owner().IsActive()) {
        if (group) group->SetAlpha(0);
        Owner().SetActive(true);
    }
    showBeVisible_ = true;
}

void UIShower::Hide() {
    FindGroup();
    showBeVisible_ = false;
}

void UIShower::OnFrame() {
    if (!canvasGroup) return;
    const float alpha = canvasGroup->Alpha();
    if (showBeVisible_ && alpha < 1) {
        canvasGroup->SetAlpha(alpha + engine::Time::Delta() * showingAnimationSpeed);
    } else if (!showBeVisible_ && alpha > 0) {
        canvasGroup->SetAlpha(alpha - engine::Time::Delta() * hidingAnimationSpeed);
        if (canvasGroup->Alpha() <= 0) Owner().SetActive(false);
    }
}
