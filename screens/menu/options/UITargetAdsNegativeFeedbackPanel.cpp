#include "screens/menu/options/UITargetAdsNegativeFeedbackPanel.h"

#include "economy/shop/sections/UIShopDailyOffersSection.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/scene/Type.h"
#include "events/entry/SpecialEventExtraLifePopup.h"
#include "ui/scrollers/UIRoyaleScroller.h"
#include "ui/scrollers/UIScrollableArea.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UITargetAdsNegativeFeedbackPanel, UIWindow) {
    METHODS(OnEndRemoveCallback);
}

void UITargetAdsNegativeFeedbackPanel::OnShow() {
    UISound::Panel();
    Enter();
}

void UITargetAdsNegativeFeedbackPanel::OnHide() {
    const UIRoot& root = *UIRoot::Instance();
    SpecialEventExtraLifePopup* extraLife = root.GetExtraLifePopup();
    if (extraLife && extraLife->Owner().IsActive()) extraLife->ExtraLifeFail();
    const UIScreenOf<UIShopScrollerPage>& shop = root.ShopScrollerPage;
    if (!shop.IsActive()) return;
    for (UIScrollableArea* area : shop->shopScroller->GetScrollableAreas())
        if (auto* offers = dynamic_cast<UIShopDailyOffersSection*>(area)) return offers->OnFreeRewardResponse(false);
}

void UITargetAdsNegativeFeedbackPanel::OnEndRemoveCallback() {
    UIRoot::Instance()->RemoveTargetAdsNegativeFeedbackPanel();
}
