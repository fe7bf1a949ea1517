#include "ui/scrollers/PickerScrollItems.h"

#include "engine/scene/Type.h"

DESCRIBE(UIGenericItem) {}

DESCRIBE(PickerScrollItems) {
    FIELDS(placeHolders);
}

void PickerScrollItems::AddItem(UIGenericItem& item, int place) {
    auto slot = static_cast<size_t>(place);
    item.Owner().SetParent(&placeHolders[slot]->Owner());
    engine::RectTransform::Of(item.Owner())->SetAnchoredPosition({});
    containedItems_[slot] = &item;
}

void PickerScrollItems::DisableItem(int place) {
    if (UIGenericItem* item = GetGenericItemAt(place)) item->Owner().SetActive(false);
}

void PickerScrollItems::SetRowActive(bool active) {
    for (const auto& item : containedItems_)
        if (item) item->Owner().SetActive(active);
}

void PickerScrollItems::OnWillDestroy() {
    for (const auto& item : containedItems_)
        if (item) item->OnWillDestroy();
}
