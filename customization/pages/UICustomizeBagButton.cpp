#include "customization/pages/UICustomizeBagButton.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "customization/pages/UICustomizePage.h"
#include "economy/bags/BagData.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "ui/Show.h"

DESCRIBE(UICustomizeBagButton) {
    FIELDS(icon, tfMore, tfBadgeLabel, badgeGo, raysRoot, button);
    METHODS(Signal_OnPressed);
}

void UICustomizeBagButton::Setup() {
    using enum BagCategory;
    ShowText(tfMore, Translate("items_bags"));
    int owned = 0;
    for (BagCategory category : {common, premium, vip, commonPromo, premiumPromo, vipPromo}) {
        const auto bag = ConfigurationManager::Instance()->GetBagInfo(category);
        if (const auto* info = bag ? PlayerData::Instance()->GetBagsInfo(bag->id) : nullptr) owned += info->quantity;
    }
    Show(badgeGo, owned > 0);
    ShowNumber(tfBadgeLabel, owned);
}

void UICustomizeBagButton::SetInteractable(bool value) {
    button->interactable = value;
    Show(raysRoot, value);
}

void UICustomizeBagButton::Signal_OnPressed() {
    if (!Press()) return;
    ServerConnection::Instance()->SendEquippedItems();
    if (UICustomizePage* page = UICustomizePage::Active()) page->OnCustomizeBagClick(this);
}
