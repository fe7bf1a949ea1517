#pragma once
// Ways to free coins: the bonus that comes every few hours, the prize for a login, and the ladder of video prizes.
#include <vector>

#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

class MultiAspectTitle;
class ProgressiveRewardAdContent;
namespace engine {
class Text;
}

class UIFreeCashPopup : public UIWindow {
public:
    static inline engine::PerRun<bool> FromShop;  // opened from the shop: it shows only the ladder

    // Set by the scene
    engine::Ref<engine::SceneObject> freeCashTitleGO, freeCashContentGO, collectNowGo, timerGo, loginFbGo, watchVideoGo;
    engine::Ref<engine::Text> tfCollectTimer, tfCollectNowRewardAmount, tfLoginOnFb, tfLoginOnFbRewardAmount;
    engine::Ref<engine::Text> tfWatchVideoRewardAmount, freeRewardsTimerDescription, freeRewardsTimerTime;
    engine::Ref<MultiAspectTitle> freeCashTitle, freeRewardsTitle;
    engine::Ref<engine::SceneObject> freeCashContentBg, freeRewardsContent, freeRewardsTimer, progressiveRowTemplate;

    int WatchVideoRewardAmount = -1;

    static bool OffersLoginPrize();

    void OnShow() override;
    void OnFrame() override;
    void OnDisable() override { exiting = false; }

    void Signal_OnCollectNowRelease();
    void Signal_OnCloseRelease() override;
    void Signal_OnLoginWithFacebookRelease();
    void Signal_OnWatchVideoRelease();
    void Signal_OnSpinAndWinRelease();

    // The ladder. Its rungs and the server's answers call these.
    void CollectProgressiveReward();
    void OnProgressiveRewardCollectAnimationEnded();
    void ProgressiveRewardSuccess();
    void ProgressiveRewardFail() { isCollectingReward_ = false; }
    void RefreshProgressiveRewards();

private:
    void UpdateBonus();
    void UpdateVideoAdsBtn();
    void HandleProgressiveRewardModule();
    void ShowLadder(bool shown);
    bool InstantiateProgressiveRewards(bool refreshAnimation);
    void UpdateCooldown();
    void ClosePopupInternal();
    void OnLeft() override;

    std::vector<engine::Ref<ProgressiveRewardAdContent>> rungs_;
    bool isCollectingReward_ = false;  // a video was asked for, and there is no answer yet
    bool returns_ = false;             // it was opened again while it was closing
};
