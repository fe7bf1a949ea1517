#pragma once
// The special prize of a career stage. Call Setup, then UIRoot::ShowPrizeAcquiredPanel. However it closes,
// prize money is added to the shown balance.
#include <string>

#include "economy/rewards/UIRewardPanel.h"
#include "engine/scene/PerRun.h"

class HeldMoney;
enum class BagCategory;
namespace engine {
class Text;
}

class UIPrizeAcquiredPanel : public UIRewardPanel {
public:
    enum class PrizeEnum { Coins, Bucks, Bag_Common, Bag_Premium, Bag_Vip };

    // Set by the scene
    engine::Ref<engine::Text> tfPurchaseCompleted, tfAward, tfPurchase;  // title, text, amount
    engine::Ref<engine::Text> tfContinue, tfOpenNowLabel, tfSmallContinueButtonLabel;
    engine::Ref<engine::SceneObject> btContinue;                  // for money
    engine::Ref<engine::SceneObject> btOpenNow, btContinueSmall;  // for bags

    // In the career's table "cash" are coins and "gold" is cash. Unknown ids show as coins, and grant nothing.
    static void Setup(const std::string& title, const std::string& descr, const std::string& prizeId, int amount,
                      bool isCareerReward);
    static PrizeEnum PrizeEnumFromString(std::string_view prizeId);

    void OnShow() override;
    void OnHide() override;
    void Signal_OnContinueRelease();
    void Signal_OnOpenNowRelease();
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }
    void OnForcedRemove();
    void OnDisable() override { AddToWallet(prize_->updateWallet); }  // also when something else closes the panel

private:
    struct Prize {
        std::string title, descr;
        PrizeEnum prizeEnum;
        int amount;
        std::shared_ptr<HeldMoney> updateWallet;  // held back until the player collects it
    };

    void OnLeft() override;
    void HideButtons() const;
    static bool IsMoney() { return prize_->prizeEnum <= PrizeEnum::Bucks; }
    static bool IsCash() { return prize_->prizeEnum == PrizeEnum::Bucks; }
    static BagCategory CategoryOfBag();

    static inline engine::PerRun<Prize> prize_;
};
