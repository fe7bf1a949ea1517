#include "screens/match/ingame/UIEnergyBar.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(UIEnergyBar) {
    FIELDS(shotBarRectTransform, bestShotIndicator, minBarH, maxBarH);
    METHODS(UpdatePowerBar, SetBestShotIndicator);
}

void UIEnergyBar::UpdatePowerBar(float value) {
    shotBarRectTransform->SetHeight(engine::Lerp(minBarH, maxBarH, engine::Clamp01(value)));
}

void UIEnergyBar::SetBestShotIndicator(float height) {
    engine::Vector3 place = bestShotIndicator->LocalPosition();
    place.y = (height - 0.5f) * (maxBarH - minBarH);
    bestShotIndicator->SetLocalPosition(place);
}
