#pragma once
// Shows the one thing that the player has just got: money, a bag or an item. Open it with
// UIRoot::ShowAcquisitionFeedback.
#include <optional>
#include <string>

#include "economy/rewards/UIRewardPanel.h"
#include "economy/types.h"
#include "engine/scene/PerRun.h"

class HeldMoney;
namespace engine {
class Text;
}

class UIAcquisitionFeedbackPopup : public UIRewardPanel {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfPurchaseCompleted, tfAward, tfPurchase, tfContinue;  // title, text, amount, button
    engine::Ref<engine::SceneObject> continueBtn;
    engine::Ref<engine::UIImage> bgTop, bgInner, stroke, btContinue;
    engine::Color innerBgColor, strokeBgColor, amountTextColor;
    Picture btContinueSprite;

    // These prepare the next OnShow. For money, `productIdx` is the number of its picture. The overload with a
    // HeldMoney is for money that is already kept out of the shown balance.
    static void Setup(const std::string& title, const std::string& descr, int productIdx, bool isBag);
    static void Setup(const std::string& title, const std::string& descr, int amount, bool isGold, int productIdx,
                      bool updateWallet, bool forLuckyShot);
    static void Setup(const std::string& title, const std::string& descr, std::shared_ptr<HeldMoney> money,
                      int productIdx);
    static void SetCustomExtra(const std::string& amountDesc, Picture sprite);

    void OnShow() override;
    // The colours last until the next OnShow.
    void SetCustomColors(const Picture& btSprite, const engine::Color& bgColor, const engine::Color& innerColor,
                         const engine::Color& strokeColor, const engine::Color& amountColor);
    void Signal_OnContinueRelease();
    void OnBackButtonAction() override { Signal_OnContinueRelease(); }
    void OnForcedRemove() { Pay(); }
    void OnDisable() override { Pay(); }  // also when something else closes the panel

private:
    struct Prize {
        std::string title, descr;
        bool isSoftOrHardCurrency, isHardCurrency, isBag;
        int amount, productIdx;
        std::shared_ptr<HeldMoney> updateWallet;  // held back until the player collects it
        bool forLuckyShot;                        // its pictures are numbered from the largest down
        std::optional<BagCategory> currentBagCategory;
        Picture customSprite;
        std::string customAmount;
    };

    void OnLeft() override;
    void SendFlyers() const;
    static void Pay();
    static int Pile();
    static BagCategory CategoryOfBag();

    static inline engine::PerRun<Prize> prize_;
};
