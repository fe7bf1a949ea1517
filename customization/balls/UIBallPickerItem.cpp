#include "customization/balls/UIBallPickerItem.h"

#include "customization/balls/UIBallItem.h"
#include "customization/balls/UIBallStats.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIBallPickerItem, UICardPickerItem) {
    FIELDS(stats, iconBackground);
}

void UIBallPickerItem::FindGoods() {
    productType = ProductType::ball;
    ballObj_ = BallsManager::Get()->GetBall(itemId);
    iconReady_ = false;
    RefreshBundleData();
}

void UIBallPickerItem::RefreshBundleData() {
    if (iconReady_ || !ballObj_) return;
    iconReady_ = ballObj_->IsBallIconAvailable();
    icoImage->SetSprite(ballObj_->GetBallIconForUi());
}

void UIBallPickerItem::SetupStatus(int extraCards) {
    const UIBallCategoryData& look = UIData::Get()->GetBallCategoryData(ballObj_->BallData->category);
    UICardBar::Count count = UIBallItem::CountOf(*ballObj_, false, true);
    count.have += extraCards;
    bar->Show(count, look.barsColor);
    bar->tfExp->SetOutlineColor(look.expOutlineColor);
    stats->Show(*ballObj_, true, !count.isMax && count.have >= count.need);
    iconBackground->SetSprite(look.backgroundIcon);
    ShowText(tfName, ballObj_->BallData->BallName());
    tfName->SetColor(look.nameColor);
    ShowNumber(tfLevel, std::max(ballObj_->Level, 1));
}

engine::Routine UIBallPickerItem::AnimateToXP(int endValue) {
    const UICardBar::Count count = UIBallItem::CountOf(*ballObj_, false, true);
    if (count.isMax) co_return;
    co_await bar->CountUp(std::min(endValue, count.need), false);
    stats->Show(*ballObj_, true, endValue >= count.need);
    co_await bar->CountUp(endValue, false);
}
