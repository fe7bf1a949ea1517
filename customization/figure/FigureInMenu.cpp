#include "customization/figure/FigureInMenu.h"

#include "engine/scene/Type.h"
#include "physics/keeper/Footwork.h"
#include "physics/keeper/LookAtTarget.h"

DESCRIBE(FigureInMenu) {
    FIELDS(shade);
}

void FigureInMenu::SetShown(bool isInMenu) {
    if (shade) shade->SetActive(isInMenu);
    if (auto* feet = Get<Footwork>()) feet->SetEnabled(!isInMenu);
    if (auto* head = Get<LookAtTarget>()) head->SetEnabled(!isInMenu);
}
