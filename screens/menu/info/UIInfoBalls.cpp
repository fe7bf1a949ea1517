#include "screens/menu/info/UIInfoBalls.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/text/TextBestFitEqualizer.h"

DESCRIBE(UIInfoBalls, UIWindow) {
    FIELDS(tfAccuracy, tfCurve, tfPower, bestFitEqualizer);
}

void UIInfoBalls::OnShow() {
    tfAccuracy->SetText(Translate("ball_accuracy") + ":");
    tfCurve->SetText(Translate("ball_curve") + ":");
    tfPower->SetText(Translate("ball_power") + ":");
    bestFitEqualizer->RequestEqualize();
    Enter();
}
