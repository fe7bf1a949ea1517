#include "economy/shop/UIShopButton.h"

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIShopButton) {
    FIELDS(BadgeEnabled, tfLabel, tfBadgeLabel, button, badgeGo);
    METHODS(Setup);
}

void UIShopButton::Setup() {
    int bags = 0;
    if (BadgeEnabled && ConfigurationManager::Instance() && PlayerData::Instance())
        for (BagCategory kind : {BagCategory::common, BagCategory::premium, BagCategory::vip})
            bags += shop::OwnedBags(kind);
    Show(badgeGo, bags > 0);
    ShowNumber(tfBadgeLabel, bags);
}
