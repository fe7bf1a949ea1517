#include "customization/balls/UIBallsBonusPanel.h"

#include "app/Translate.h"
#include "economy/balls/BallsBonuses.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(UIBallsBonusPanel, UIWindow) {
    FIELDS(tfTitle, standard, premium, vip);
    METHODS(Hide);
}

static void ExplainBallBonus(const engine::SceneObject& row, BallCategory category) {
    const BallsBonuses& bonuses = *BallsBonuses::Get();
    const BallBonusTexts texts = bonuses.GetBallCategoryBonusTexts(category).value_or(BallBonusTexts{});
    row.FindChild("Icon")->Get<engine::UIImage>()->SetSprite(bonuses.GetBallCategoryBonusSprite(category));
    ShowText(row.FindChild("Value")->Get<engine::Text>(), texts.perk);
    ShowText(row.FindChild("Title")->Get<engine::Text>(), texts.title);
    ShowText(row.FindChild("Description")->Get<engine::Text>(), texts.description);
}

void UIBallsBonusPanel::OnShow() {
    ShowText(tfTitle, Translate("balls_bonus_title"));
    ExplainBallBonus(*standard, BallCategory::common);
    ExplainBallBonus(*premium, BallCategory::premium);
    ExplainBallBonus(*vip, BallCategory::vip);
    Enter();
}

void UIBallsBonusPanel::Hide() {
    if (!Press(Gate::None)) return;
    UIRoot::Instance()->RemoveNetworkErrorPanel();
    Close();
}

void UIBallsBonusPanel::OnLeft() {
    UIRoot::Instance()->RemoveBallsBonusPanel();
}
