#include "economy/timedbags/UITimedBagsBar.h"

#include "economy/bags/UIOpenBagPage.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "economy/timedbags/UITimedBagItem.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "progression/tutorial/items/TutorialInvisibleItem.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/text/RtlTextEx.h"

using namespace engine;

DESCRIBE(UITimedBagsBar) {
    FIELDS(timedBagItems, btnAddBag, btnCheatTime, btnCheatTime2);
    METHODS(OnShow, OnHide, UnlockItem, UnlockItemServerResponse);
}

void UITimedBagsBar::SetupTimedBagItems(bool updatingForLanguage) {
    TimedBagManager& bags = *TimedBagManager::Get();
    openingSlot_ = nullptr;
    bags.currentOpeningBagItem = nullptr;
    for (size_t slot = 0; slot < std::min(bags.BagsSlots.size(), timedBagItems.size()); ++slot) {
        const TimedBagManager::Bag bag = bags.BagsSlots[slot];
        UITimedBagItem* item = timedBagItems[slot];
        if (bag && bag->state == TimedBagState::waiting) openingSlot_ = item;
        if (bag && bag->state != TimedBagState::collected) bags.currentOpeningBagItem = item;
        item->Setup(bag, updatingForLanguage);
    }
    // The manager updates this item when the timer ends, so it must be the slot of the bag that is being unlocked.
    if (bags.currentOpeningBag)
        bags.currentOpeningBagItem = timedBagItems.at(static_cast<size_t>(bags.currentOpeningBag->slotId));
    ApplySlotLayoutDirection();
    EnsureBagSlotsReceiveRaycasts();
}

void UITimedBagsBar::ApplySlotLayoutDirection() {
    for (size_t slot = 0; slot < timedBagItems.size(); ++slot) {
        RectTransform& rect = *RectTransform::Of(timedBagItems[slot]->Owner());
        if (slot == defaultSlotPositionsX_.size()) defaultSlotPositionsX_.push_back(rect.AnchoredPosition().x);
        const float width = rect.ParentRect() ? rect.ParentRect()->Width() : 640;
        const float x = defaultSlotPositionsX_[slot];
        rect.SetAnchoredX(RtlTextEx::IsCurrentLanguageRtl() ? width - x : x);
    }
}

void UITimedBagsBar::EnsureBagSlotsReceiveRaycasts() {
    if (timedBagItems.empty() || TimedBagManager::Get()->FullSlotsNumber() == 0) return;
    if (TutorialManager* tutorial = TutorialManager::Get(); tutorial && tutorial->IsInTutorial()) {
        const auto* marker = timedBagItems[0]->Get<TutorialInvisibleItem>();
        if (marker && !tutorial->IsUsable(marker)) return;
    }
    const auto open = [](CanvasGroup* group) {
        if (group) group->interactable = group->blocksRays = true;
    };
    open(Get<CanvasGroup>() ? Get<CanvasGroup>() : Owner().AddComponent<CanvasGroup>());
    for (const auto& item : timedBagItems) open(item->Get<CanvasGroup>());
}

void UITimedBagsBar::UpdateOpeningTimer() {
    if (openingSlot_) openingSlot_->UpdateTextOnOpening();
}

void UITimedBagsBar::GoToOpenBagPage(const TimedBag& bag) {
    if (std::exchange(*goingToOpenTimedBag, true)) return;
    *UIOpenBagPage::FromTimedBags = true;
    UIOpenBagPage::SetOpenSingleBagMode();
    *UIShopPopup::SelectedBagCategory = bag.data->Category;
}
