#include "customization/balls/UIBallStats.h"

#include "app/LocalizationManager.h"
#include "app/Translate.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIBallStats) {
    FIELDS(Stat1, Stat2, Stat3);
}

static void LightBallTicks(const engine::SceneObject& ticks, int from, int to, const engine::Color& color) {
    for (int i = 0; i < ticks.ChildCount(); ++i)
        ticks.Child(i)->Get<engine::Graphic>()->SetColor(from <= i && i < to ? color : color.WithAlpha(0));
}

void UIBallStats::Show(const BallObj& ball, bool asUnlocked, bool withUpgrade) const {
    const UIBallCategoryData& look = UIData::Get()->GetBallCategoryData(ball.BallData->category);
    const bool isPreview = asUnlocked && !ball.IsOwned();
    const bool isGerman = LocalizationManager::Instance()->CurrentLangId().starts_with("de");
    auto show = [&](const engine::SceneObject& row, const char* key, int now, int (BallObj::*next)(int) const) {
        const int value = isPreview ? (ball.*next)(0) : now;
        engine::Text& label = *row.FindChild("tfStatLabel")->Get<engine::Text>();
        label.SetText(Translate(key));
        label.Set<&engine::TextStyle::size>(isGerman ? 22 : 24);
        LightBallTicks(*row.FindChild("stat_tick_backgorund"), 0, 5, look.skillBarItemColor);
        LightBallTicks(*row.FindChild("stat_tick_active"), 0, value, look.skillBarItemActiveColor);
        engine::SceneObject* gain = row.FindChild("stat_tick_upgrade");
        LightBallTicks(*gain, value, (ball.*next)(isPreview ? 1 : 0), look.skillBarItemUpgradeColor);
        ::Show(gain, withUpgrade);
    };
    show(*Stat1, "ball_power", ball.SkillPower, &BallObj::NextUpgradePower);
    show(*Stat2, "ball_accuracy", ball.SkillAccuracy, &BallObj::NextUpgradeAccuracy);
    show(*Stat3, "ball_curve", ball.SkillCurve, &BallObj::NextUpgradeCurve);
}
