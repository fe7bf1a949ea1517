#include "screens/match/ingame/UISwipeSpeed.h"

#include <algorithm>

#include "app/Translate.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"

DESCRIBE(UISwipeSpeed) {
    FIELDS(swipeSpeed, swipeForce, swipeForceArrow, swipeForceIcon);
    FIELDS(slowColor, mediumColor, fastColor, slowColorLight, mediumColorLight, fastColorLight);
}

void UISwipeSpeed::Show(int speed, float force) {
    auto ofClass = [&](auto slow, auto medium, auto fast) { return force < 48 ? slow : force < 80 ? medium : fast; };
    const engine::Color color = ofClass(slowColor, mediumColor, fastColor);
    Owner().SetActive(true);
    swipeSpeed->SetText(Translate("ingame_speed", speed));
    swipeSpeed->SetColor(ofClass(slowColorLight, mediumColorLight, fastColorLight));
    if (swipeForceIcon) swipeForceIcon->SetColor(color);
    if (swipeForceArrow) swipeForceArrow->SetSprite(UIData::Get()->GetSpeedArrows(ofClass("yellow", "green", "blue")));
    if (!swipeForce) return;
    const float length = force > 9 && force < 20 ? 19 : std::max(force, 15.0f);  // so that it is visible
    swipeForce->Owner().SetLocalScale({engine::Clamp01(length / 100), 1, 1});
    swipeForce->SetColor(color);
}

void UISwipeSpeed::Hide() {
    Owner().SetActive(false);
}
