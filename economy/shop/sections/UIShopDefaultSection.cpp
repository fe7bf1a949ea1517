#include "economy/shop/sections/UIShopDefaultSection.h"

#include <algorithm>

#include "app/Translate.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "economy/shop/sections/ShopSectionData.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(UIShopDefaultSection, UIShopSection) {
    FIELDS(childContainer, descriptionExtraHeight, spacing, maxCols);
}

void UIShopDefaultSection::OnCreate(const std::any& data, UIRoyaleScroller& /*scroller*/) {
    if (!TakeData(data)) return;
    SetupSectionDescription(true);
    itemPrefab_ = UIRoot::Instance()->ShopScrollerPage->GetItemPrefab(myData->itemPrefabName);
    elementSize_ = shop::RectOf(*itemPrefab_).SizeDelta();
    const int rows = (static_cast<int>(myData->purchases.size()) + maxCols - 1) / maxCols;
    SetContentHeight((elementSize_.y + spacing.y) * static_cast<float>(rows));
    if (auto* offers = VazizoStoreChanges::Instance()) offers->AddListener(this);
}

void UIShopDefaultSection::SetupSectionDescription(bool evaluateExtraHeight) {
    if (!myData || !tfSectionDescription) return;
    tfSectionDescription->SetText({});
    const std::string &usual = myData->sectionDescription, &tested = myData->sectionDescriptionIdAbTest;
    if (usual.empty() || tested.empty()) return;
    const std::string& key = tested != "none" && !RezideDoVeda::Instance()->userIsPurchaser ? tested : usual;
    if (key == "none") return;
    tfSectionDescription->SetText(Translate(key));
    if (evaluateExtraHeight)
        childContainer->SetAnchoredY(childContainer->AnchoredPosition().y - descriptionExtraHeight);
}

void UIShopDefaultSection::OnRefreshData(const std::any& data) {
    if (!TakeData(data, "Refreshed")) return;
    SetupSectionDescription(false);
    SetupItems();
}

void UIShopDefaultSection::SetupItems() const {
    for (size_t i = 0; i < std::min(items_.size(), myData->purchases.size()); ++i)
        items_[i]->Setup(myData->purchases[i]);
}

bool UIShopDefaultSection::OnInstantiate(int step) {
    const int count = myData ? static_cast<int>(myData->purchases.size()) : 0;
    if (step >= count) return true;
    const int row = step / 3, column = step % 3;
    const Vector2 pitch = elementSize_ + spacing;
    const int x = ToInt(pitch.x) * (column - 1), y = ToInt(elementSize_.y / 2) + row * ToInt(pitch.y);
    items_.push_back(shop::Spawn(*itemPrefab_, *childContainer, {static_cast<float>(x), static_cast<float>(-y)}));
    items_.back()->Setup(myData->purchases[static_cast<size_t>(step)]);
    return step == count - 1;
}

bool UIShopDefaultSection::OnShow(int step) {
    if (step < std::ssize(items_)) Show(items_[static_cast<size_t>(step)], true);
    return !myData || step + 1 >= std::ssize(myData->purchases);
}

void UIShopDefaultSection::OnHide() {
    for (UIShopPurchaseItem* item : items_) Show(item, false);
}

void UIShopDefaultSection::OnDestroy() {
    if (auto* offers = VazizoStoreChanges::Instance()) offers->RemoveListener(this);
    shop::DestroyAll(items_);
}
