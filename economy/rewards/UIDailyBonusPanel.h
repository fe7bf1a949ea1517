#pragma once
// The gift for the day's first session. The server pays it once, on request.
#include <string>

#include "economy/rewards/UIRewardPanel.h"
#include "engine/scene/PerRun.h"

namespace engine {
class Text;
}

class UIDailyBonusPanel : public UIRewardPanel {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfRewardDescr, tfCollect;
    engine::Ref<engine::SceneObject> collectBtn;

    // `productIdx` is the number of the money's picture.
    static void Setup(const std::string& title, const std::string& descr, int amount, bool isGold, int productIdx);
    void OnShow() override;
    void Signal_OnCollectRelease();
    void OnBackButtonAction() override { Signal_OnCollectRelease(); }
    void OnForcedRemove();

private:
    struct Gift {
        std::string title, descr;
        int amount;
        bool isHardCurrency;
        int productIdx;
    };

    void OnLeft() override;

    static inline engine::PerRun<Gift> gift_;
    bool collected_ = false;
};
