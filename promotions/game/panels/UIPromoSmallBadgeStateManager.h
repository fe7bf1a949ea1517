#pragma once
// The marks for offers at the footer's shop button. A new offer gets a bubble until the player has opened the shop, and
// then a red mark at the next few starts of the game. A new kit gets a bubble of its own.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class FooterBar;
class FooterBarBalloonRewards;
class UIPromoBadgeController;
namespace engine {
class Text;
}

class UIPromoSmallBadgeStateManager : public engine::Component {
public:
    enum class State { Inactive, NewDeal, RedNotification, OfficialKit };

    // Set by the scene
    engine::Ref<FooterBar> footer;
    engine::Ref<FooterBarBalloonRewards> BadgeRewards;
    engine::Ref<UIPromoBadgeController> bubbleNewDeal, bubbleNewKit;
    engine::Ref<engine::SceneObject> redNotification, goldenCart;
    engine::Ref<engine::Text> tfCount;

    static UIPromoSmallBadgeStateManager* Instance();  // nullptr without the menus

    bool IsBubbleNewDealVisible() const;
    bool IsBubbleNewKitVisible() const;
    bool NewDealOrNewKitBalloonIsActive() const;                // also while the footer is hidden
    int NumActivePromotions() const;                            // including offers that wait for a visit to the shop
    int NewOfficialKitId() const { return newOfficialKitId_; }  // -1: none
    bool IsNoNewDealPromo(const std::string& promoId) const;

    void OnPromoActivation(const std::string& promoId);
    void OnPromoDeactivation(const std::string& promoId);
    void OnPromoSystemReset();
    void OnNewKitReceived(int kitId);
    void OnShopEnter();
    void OnChangeLanguage();
    void RefreshUI(bool isConnected);

    void Signal_OnNewDealRelease();
    void Signal_OnNewKitRelease();

    void OnCreate() override;

private:
    void SetState(State state);
    void ShowState();

    State state_ = State::Inactive;
    std::vector<std::string> knownPromos_;
    int redActivations_ = 0, maxRedActivations_ = 0;  // starts of the game with the red mark
    int newOfficialKitId_ = -1;
    bool isConnected_ = true;
    bool hasSeenOffers_ = false, hasSeenKit_ = false;  // in this run
};
