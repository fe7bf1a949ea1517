#pragma once
// Sells the cards of a ball, one for each press: of the rotating row, or of the daily deal.
#include <memory>
#include <string>

#include "economy/deals/DealsManager.h"
#include "ui/UIWindow.h"

class UIBallItem;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIShopBallsDescriptionPanel : public UIWindow, public IDealsListener, public DealsManager::IListener {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfLeft, tfLeftLabel, tfBuyLabel, tfCost, tfMoreDesc;
    engine::Ref<engine::UIImage> currencyIcon;
    engine::Ref<UIBallItem> ballItem;

    using UIWindow::OnShow;
    void OnShow(int idxCard);
    void OnShowForNewDeal(const std::string& dealId);
    void OnHide() override;
    void Signal_OnBuyRelease();

    void OnDealsChanged() override { Close(); }
    void OnDealsAreEnding() override { Close(); }
    void OnDealCardUpdated(int index, const DealsManager::Card& card) override;
    void OnDealCardUpdated(const std::string& offerID, const std::shared_ptr<DailyOffer>& offer) override;

    void OnFrame() override;
    void OnDisable() override { OnHide(); }

private:
    template <class Deal>
    void ShowDeal(const Deal& deal, int ballId);
    template <class Deal>
    void ShowBought(const Deal& deal, int ballId);

    int idxCard_ = -1;
    double restsUntil_ = 0;        // ignores presses until then: a double tap could hit the "OK" that replaces "Buy"
    DealsManager::Card shopCard_;  // one of these two is shown
    std::shared_ptr<DailyOffer> offer_;
    std::shared_ptr<BallObj> ball_;
};
