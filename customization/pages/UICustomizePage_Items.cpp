#include <algorithm>
#include <cmath>

#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationUIManager.h"
#include "customization/pages/UICustomizationItemData.h"
#include "customization/pages/UICustomizePage.h"
#include "customization/pages/UIEquipmentCategory.h"
#include "customization/pages/UIEquipmentSlot.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/Show.h"

static std::string ScrollerPlaceKey(EquipmentUIGroups group) {
    return engine::Str(engine::EnumNames<EquipmentUIGroups>::names[static_cast<int>(group)].name,
                       "LastScrollerActiveIdx");
}

int UICustomizePage::GetLastScrollerActiveIdx(EquipmentUIGroups group) {
    return engine::Settings::Shared().GetInt(ScrollerPlaceKey(group));
}

void UICustomizePage::SaveLastScrollerActiveIdx(EquipmentUIGroups group, int value) {
    engine::Settings::Shared().SetInt(ScrollerPlaceKey(group), value);
}

void UICustomizePage::SaveScrollerPlace() const {
    if (canSaveLastScrollerActiveIdx_)
        SaveLastScrollerActiveIdx(selectedEquipmentSlot, itemsScrollerController->GetActualItemIdx());
}

// --- Tabs

void UICustomizePage::OnChangeCategory(const UIEquipmentCategory& equipmentCategory) {
    selectedEquipmentCategory = equipmentCategory.cat;
    CharacterCustomizationUIManager::Get()->SetLastSelectedUICategory(selectedEquipmentCategory);
    for (UIEquipmentCategory* tab : uiEquipmentCategories) tab->SetSelected(tab->cat == selectedEquipmentCategory);
    PlayerCustomizationDataManager::Get()->UnloadNonEquippedItemsAssetBundles(true);
    FillEquipmentSlotTabs();
}

void UICustomizePage::FillEquipmentSlotTabs() {
    constexpr float kTabStep = 90;
    SaveScrollerPlace();
    CharacterCustomizationUIManager& memory = *CharacterCustomizationUIManager::Get();
    const std::vector<EquipmentUIGroups> groups = memory.GetUIEquipGroups(selectedEquipmentCategory);
    auto isLocked = [&](EquipmentUIGroups group) {
        return CharacterCustomizationManager::Get()
            ->GetFilteredItems(selectedCharacter, group, false, false, true)
            .empty();
    };

    // If the selected group has no items, the one before it is selected, and so on, at most once around.
    selectedEquipmentSlot = memory.GetLastSelectedUIGroup(selectedEquipmentCategory);
    auto at = static_cast<size_t>(std::ranges::find(groups, selectedEquipmentSlot) - groups.begin());
    for (size_t tried = 0; tried < groups.size() && isLocked(selectedEquipmentSlot); ++tried) {
        at = (at + groups.size() - 1) % groups.size();
        selectedEquipmentSlot = groups[at];
        memory.SetLastSelectedUIGroup(selectedEquipmentCategory, selectedEquipmentSlot);
    }

    auto& tabs = instantiatedEquipmentSlots_;
    while (tabs.size() < groups.size()) {
        engine::SceneObject& tab = *engine::World::Clone(*slotTemplate, EquipmentSlots);
        engine::RectTransform::Of(tab)->SetAnchoredY(-kTabStep * static_cast<float>(tabs.size()));
        tabs.emplace_back(tab.Get<UIEquipmentSlot>());
    }
    for (size_t i = 0; i < tabs.size(); ++i) {
        Show(tabs[i], i < groups.size());
        if (i < groups.size()) tabs[i]->Setup(groups[i], groups[i] == selectedEquipmentSlot, isLocked(groups[i]), -1);
    }
    RefreshScroller();
}

void UICustomizePage::OnChangeSlot(const UIEquipmentSlot& equipmentSlot) {
    SaveScrollerPlace();
    selectedEquipmentSlot = equipmentSlot.group;
    CharacterCustomizationUIManager::Get()->SetLastSelectedUIGroup(selectedEquipmentCategory, selectedEquipmentSlot);
    for (UIEquipmentSlot* tab : instantiatedEquipmentSlots_) tab->SetSelected(tab->group == selectedEquipmentSlot);
    RefreshScroller();
}

// --- The list of cards

void UICustomizePage::EnsureScrollerInitialized() {
    ScrollerController& list = *itemsScrollerController;
    if (howManyItemsOnScreen_ == 0) {
        for (size_t i = 0; i < uiEquipmentCategories.size(); ++i)
            uiEquipmentCategories[i]->Init(static_cast<EquipmentUICategories>(i));
    }
    // As many cards as fit are spread over the view, and a part of the next one shows.
    const float height = fittedHeight_ = engine::RectTransform::Of(list.Owner())->Height();
    const float peep = 0.2f * list.itemSize;
    const float cards = std::max(std::floor((height - peep) / (list.itemSize + 4)), 1.0f);
    list.itemsSpace = (height - peep) / cards - list.itemSize;
    offset1_ = std::trunc((height - list.itemSize - list.itemsSpace) / 2);
    howManyItemsOnScreen_ = height / (list.itemSize + list.itemsSpace);
    offset2_ = offset1_ - std::trunc(peep);
}

// The player may change the size of the window. What he was looking at stays in view.
void UICustomizePage::FitScroller() {
    const ScrollerController& list = *itemsScrollerController;
    const float height = engine::RectTransform::Of(list.Owner())->Height();
    if (fittedHeight_ == 0 || height == fittedHeight_ || fillingItemsScroller_) return;
    const int place = list.GetActualItemIdx();
    const bool isAtEnd = place > 0 && place >= LastStart();
    EnsureScrollerInitialized();
    LayOutCards(isAtEnd ? LastStart() : std::min(place, LastStart()));
}

void UICustomizePage::StopFill() {
    fill_.Stop();
    fillingItemsScroller_ = allowResetLoadingState_ = false;
}

void UICustomizePage::RefreshScroller() {
    StopFill();
    fill_ = StartRoutine(Fill());
}

engine::Routine UICustomizePage::Fill() {
    EnsureScrollerInitialized();
    scrollerEntries_ = CharacterCustomizationManager::Get()->GetFilteredItems(selectedCharacter, selectedEquipmentSlot,
                                                                              !showAllItems, true, true);
    prevActualItemIdx_ = -1;
    allowResetLoadingState_ = true;
    LayOutCards(StartIndex());
    co_await engine::EndOfFrame();
    allowResetLoadingState_ = false;
}

void UICustomizePage::LayOutCards(int start) {
    ScrollerController& list = *itemsScrollerController;
    fillingItemsScroller_ = true;
    const int count = static_cast<int>(scrollerEntries_.size()), inView = static_cast<int>(howManyItemsOnScreen_);
    const bool showsPlaceholder = count == 0 && placeholderTemplate;
    const int cells = showsPlaceholder ? 1 : std::min(count, inView + 2 * kScrollerPlus);
    for (int i = 0; i < cells; ++i) EnsureScrollerPoolItem(i, showsPlaceholder);
    for (int i = 0; i < list.ItemsPoolSize(); ++i) Show(list.ItemsPool()[static_cast<size_t>(i)], i < cells);

    list.offset = start == 0 ? offset1_ : offset2_;
    Show(list.scrollerContent, true);
    list.Init(showsPlaceholder ? 1 : count, start);
    const float slack = count > 0 ? 0.45f : 0;
    list.SetupMinMaxDragIdx(-slack, static_cast<float>(LastStart()) + slack);
    fillingItemsScroller_ = false;
    Show(loadingItemScrollerGo, false);
    Signal_OnActualItemChanged(list.GetActualItemIdx());
}

// The top item when the list is scrolled to its end.
int UICustomizePage::LastStart() const {
    return std::max(static_cast<int>(scrollerEntries_.size()) - static_cast<int>(howManyItemsOnScreen_), 0);
}

// The top item when the list opens. The first new item is then in the middle of the view; without one, the worn item,
// else the last scroll position, is at the top.
int UICustomizePage::StartIndex() const {
    const int count = static_cast<int>(scrollerEntries_.size()), inView = static_cast<int>(howManyItemsOnScreen_);
    int base = GetLastScrollerActiveIdx(selectedEquipmentSlot);
    for (int i = 0; i < count; ++i) {
        const int id = scrollerEntries_[static_cast<size_t>(i)]->id;
        if (PlayerCustomizationDataManager::Get()->IsEquipped(selectedCharacter, id, false))
            base = i;
        else if (UserPlayerPrefsHandler::Get()->ItemIsInList(id))
            return std::max(i - inView / 2, 0);
    }
    return std::min(base, LastStart());
}

engine::SceneObject* UICustomizePage::EnsureScrollerPoolItem(int index, bool placeholder) {
    ScrollerController& list = *itemsScrollerController;
    if (engine::SceneObject* cell = list.GetItemFromPool(index, false)) {
        if (placeholder == !cell->Get<UICustomizationItemData>()) return cell;
        cell->SetActive(false);
        cell->SetParent(list.Owner().Parent(), false);
        list.ClearPoolItemAt(index, true);
    }
    engine::SceneObject* cell =
        engine::World::Clone(*(placeholder ? placeholderTemplate : cardTemplate), list.scrollerContent);
    cell->SetName(engine::Str(placeholder ? "emptyItem" : "item", index + 1));
    list.SetPoolItemAt(index, cell);
    return cell;
}

// Cards are reused while scrolling: there are only as many as fit in the view, and kScrollerPlus more at each end.
void UICustomizePage::Signal_OnActualItemChanged(int idx) {
    if (fillingItemsScroller_ || scrollerEntries_.empty()) return;
    ScrollerController& list = *itemsScrollerController;
    list.offset = idx == 0 ? offset1_ : offset2_;
    const int count = static_cast<int>(scrollerEntries_.size());
    const int cells = std::min(count, static_cast<int>(howManyItemsOnScreen_) + 2 * kScrollerPlus);
    const int first = engine::Clamp(idx - kScrollerPlus, 0, count - cells);
    for (int i = first; i < first + cells; ++i) {
        engine::SceneObject& cell = *list.ItemsPool()[static_cast<size_t>(i % cells)];
        UICustomizationItemData& card = *cell.Get<UICustomizationItemData>();
        const CustomizationItemData* item = scrollerEntries_[static_cast<size_t>(i)];
        cell.SetLocalPosition({0, list.IdxToLocalPosition(static_cast<float>(i)).y, 0});
        if (card.customizationItemData != item || prevActualItemIdx_ == -1) card.Setup(item, allowResetLoadingState_);
    }
    prevActualItemIdx_ = idx;
}

std::vector<UICustomizationItemData*> UICustomizePage::Cards() const {
    return itemsScrollerController->scrollerContent->GetAllBelow<UICustomizationItemData>(true);
}

std::vector<CharacterFilterFlag> UICustomizePage::EquipCharacterPriorityQueue() const {
    using enum CharacterFilterFlag;
    return {selectedCharacter, WomanGoalkeeper, ManGoalkeeper, WomanStriker, ManStriker};
}

void UICustomizePage::OnEquipmentItemClick(const UICustomizationItemData& uiCustomizationItem) {
    PlayerCustomizationDataManager::Get()->BestFitEquipUnequip(
        uiCustomizationItem, PlayerCustomizationDataManager::EquipAction::Toggle, EquipCharacterPriorityQueue());
    OnPackageLoadInRAMEnded({});
    UpdateNewIndicators();
}

void UICustomizePage::OnPackageLoadInRAMEnded(const std::string& packageName) {
    for (UICustomizationItemData* card : Cards())
        if (card->Owner().IsActiveSelf()) card->UpdateStatus(packageName, true);
}

// --- Marks of new items

CustomizationItems UICustomizePage::NewItems() const {
    CustomizationItems items;
    for (int id : UserPlayerPrefsHandler::Get()->GetNewItemsList()) {
        const CustomizationItemData* item = CharacterCustomizationManager::Get()->GetCustomizationItem(id);
        if (item && item->group && item->IsAvailableFor(selectedCharacter)) items.push_back(item);
    }
    return items;
}

void UICustomizePage::UpdateNewIndicators() {
    UpdateNewIndicatorsOnSlots();
    for (UIEquipmentCategory* tab : uiEquipmentCategories) tab->UpdateNewIndicator();
    for (UIEquipmentSlot* tab : instantiatedEquipmentSlots_)
        if (tab->Owner().IsActiveSelf()) tab->UpdateNewIndicator();
}

void UICustomizePage::UpdateNewIndicatorsOnSlots() {
    auto hasOwnNews = [&](CharacterFilterFlag role) {
        return std::ranges::any_of(UserPlayerPrefsHandler::Get()->GetNewItemsList(), [&](int id) {
            const CustomizationItemData* item = CharacterCustomizationManager::Get()->GetCustomizationItem(id);
            return item && (item->availableForCharacters & Gender()) == (role & Gender());
        });
    };
    Show(newItemStriker, !*slotStrikerSeen && hasOwnNews(CharacterFilterFlag::Striker));
    Show(newItemGoalkeeper, !*slotGoalkeeperSeen && hasOwnNews(CharacterFilterFlag::Goalkeeper));
}
