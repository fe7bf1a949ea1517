#pragma once
// The bubbles of new deals and kits at the way to the shop.
#include "engine/scene/Component.h"

class FooterBarBalloonRewards;

class UIPromoSmallBadgeStateManager : public engine::Component {
public:
    engine::Ref<FooterBarBalloonRewards> BadgeRewards;

    static UIPromoSmallBadgeStateManager* Instance();  // none where there are no promotions

    bool IsBubbleNewDealVisible() const;
    bool IsBubbleNewKitVisible() const;
    bool NewDealOrNewKitBalloonIsActive() const;
    int NumActivePromotions() const;
    int NewOfficialKitId() const;  // -1: none
    void RefreshUI(bool isConnected);
    void OnNewKitReceived(int kitId);
    void OnChangeLanguage();
    void OnShopEnter();
};
