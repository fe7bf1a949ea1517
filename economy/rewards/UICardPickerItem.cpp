#include "economy/rewards/UICardPickerItem.h"

#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"
#include "ui/widgets/UICardBar.h"

DESCRIBE(UICardPickerItem, UIGenericItem) {
    FIELDS(bar, tfName, tfLevel, tfRewardAmount, icoImage, selectedFeedback);
    METHODS(Signal_OnItemClicked);
}

void UICardPickerItem::SetupById(int id, bool selected, int rewardAmount) {
    itemId = id;
    isSelected = selected;
    rewardAmount_ = rewardAmount;
    FindGoods();
    ShowText(tfRewardAmount, engine::Str("x", rewardAmount));
    ShowStatus(selected ? rewardAmount : 0);
}

void UICardPickerItem::ShowStatus(int extraCards) {
    StopAllRoutines();
    Show(selectedFeedback, isSelected);
    SetupStatus(extraCards);
}

void UICardPickerItem::SetSelectFeedback(bool selected) {
    isSelected = selected;
    ShowStatus(0);
    if (selected && Owner().IsActive()) StartRoutine(AnimateToXP(bar->Shown() + rewardAmount_));
}
