#pragma once
// A ball in the reward picker.
#include <memory>

#include "economy/rewards/UICardPickerItem.h"

class UIBallStats;
struct BallObj;

class UIBallPickerItem : public UICardPickerItem {
public:
    // Set by the scene
    engine::Ref<UIBallStats> stats;
    engine::Ref<engine::UIImage> iconBackground;

    std::string GetWantedNextPage() const override { return "balls"; }
    int GetWantedNextItem() const override { return itemId; }
    void RefreshBundleData() override;

private:
    void FindGoods() override;
    void SetupStatus(int extraCards) override;
    engine::Routine AnimateToXP(int endValue) override;

    std::shared_ptr<BallObj> ballObj_;
    bool iconReady_ = false;
};
