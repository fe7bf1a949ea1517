#pragma once
// Announces a new level and its award, which the player has already: collecting only brings it into the currency bar.
// Open it with UIRoot::ShowLevelUpPopup.
#include "ui/UIWindow.h"

namespace engine {
class Button;
class ParticleSystem;
class Text;
class UIImage;
}  // namespace engine

class UILevelUpPopup : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> tfLevel, tfRewardAmount, tfCollect;
    engine::Ref<engine::SceneObject> reward;  // everything that shows the reward
    engine::Ref<engine::UIImage> iconSoftCurrency, iconHardCurrency;
    engine::Ref<engine::Button> collectBtn, shareOnTwitterBtn;
    engine::Ref<engine::ParticleSystem> collectFx;
    engine::Ref<engine::SceneObject> state2;  // the ways to share

    void Setup(int levelUpValue, int levelUpRewardAmount, bool isCoins);
    void OnEnter();
    void Signal_OnCollectRelease();
    void Signal_ShareOnFacebookRelease();
    void Signal_ShareOnTweetRelease();
    void OnBackButtonAction() override { Signal_OnCollectRelease(); }
    void OnForcedRemove();
    static void SynchronizeOfflineReward();

    void OnFrame() override;

private:
    void Collect();
    engine::Routine CollectAndShare();
    void OnShareLoginFailed();
    void NotifyResults();
    void OnLeft() override;

    int levelUpValue_ = 0, levelUpRewardAmount_ = 0;
    bool isHardCurrency_ = false;
    bool collected_ = false, notifiedReward_ = false;
};
