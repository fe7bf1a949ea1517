#include "economy/rewards/UIItemPickerItem.h"

#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "app/UserPlayerPrefsHandler.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "engine/scene/Type.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE(UIItemPickerItem, UIGenericItem) {
    FIELDS(iconTexture, iconSprite, iconTint, onlyGoalkeeper, onlyStriker, rarity, ownedGO, ownedTf, selectedFeedback);
    METHODS(Signal_OnItemClicked);
}

void UIItemPickerItem::SetupById(int id, bool selected, int /*rewardAmount*/) {
    itemId = id;
    productType = ProductType::item;
    itemData = CharacterCustomizationManager::Get()->GetCustomizationItem(id);
    SetSelectFeedback(selected);
    SetupStatus();
    Show(ownedGO, PlayerData::Instance()->OwnProduct(id));
    ownedTf->SetText(engine::Upper(Translate("shop_owned")));
}

void UIItemPickerItem::SetupStatus() {
    if (itemData) {
        Show(onlyGoalkeeper, itemData->availableForCharacters == CharacterFilterFlag::Goalkeeper);
        Show(onlyStriker, itemData->availableForCharacters == CharacterFilterFlag::Striker);
        GameUtils::ActivateChild(*rarity, engine::NameOf(itemData->rarity));
        if (!itemData->model) CharacterCustomizationManager::Get()->RequestLoadPackage(itemId);
    }
    SetIcon();
}

void UIItemPickerItem::SetIcon() {
    icon_.Show(itemData ? itemData->model.Get() : nullptr, {iconSprite, iconTexture, iconTint});
}

void UIItemPickerItem::SetSelectFeedback(bool selected) {
    isSelected = selected;
    Show(selectedFeedback, selected);
}

void UIItemPickerItem::OnWillDestroy() {
    icon_.Release(iconTexture);
    UserPlayerPrefsHandler* prefs = UserPlayerPrefsHandler::Get();
    const PlayerData::ProductInfo* owned =
        PlayerData::Instance() ? PlayerData::Instance()->GetProductInfo(itemId) : nullptr;
    if (!prefs || !owned || !owned->isNew) return;
    prefs->AddNewItem(itemId);
    prefs->UpdateItemsList();
}
