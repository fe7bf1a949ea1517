#pragma once
// The progress of an event that has a VIP pass: a second track with its prizes, locked and shaking without the pass,
// gold and with unlimited lives with it.
#include <map>
#include <vector>

#include "analytics/VazizoAnalyticsEvents.h"
#include "events/progress/UISpecialEventProgressPanel.h"

class SpecialEventProgressVipPrizeUI;
class UIPulseEffect;
namespace engine {
class Button;
}

class UISpecialEventProgressPanelVip : public UISpecialEventProgressPanel {
public:
    using Object = engine::Ref<engine::SceneObject>;
    static constexpr int smallRewardSize = 60, bigRewardSize = 70;  // the big one is the last stage's

    // ==== Set by the template
    engine::Ref<SpecialEventProgressVipPrizeUI> vipPrizeProgressItem;
    engine::Ref<engine::RectTransform> vipProgressBar;
    Object vipBtGo, lifesContainerGO, bgNormal;  // these show without the pass
    Object vipBonusGo, infiniteLifeGO, bgVip;    // and these with it
    engine::Ref<engine::Text> tfVipBonus;
    engine::Ref<engine::UIImage> vipBarBg;
    std::vector<engine::Ref<engine::Button>> goVipBt;
    engine::Ref<UIPulseEffect> pulseEffect;
    engine::Color vipBarBgColor = engine::Color::White(), vipBarVipBgColor = vipBarBgColor;
    engine::Color vipTextColor = engine::Color::White(), vipTextColorOutline = engine::Color::Black();
    engine::Color vipProgressActiveColor = engine::Color::White(), vipProgressPlaceholderColor = vipProgressActiveColor;

    // Animations that draw attention to the pass; seconds
    bool animateLifes = true, animateVipPrizes = true;
    float baseTimeBetweenLifeAnimation = 5, randomTimeBetweenLifeAnimation = 2, waitTimeBetweenSingleAnimation = 0.3f;
    float baseTimeBetweenPrizeAnimation = 3, randomTimeBetweenPrizeAnimation = 1.5f;

    bool hasVipPass = false;  // as the panel shows it

    void Setup(bool usePrevProgress, bool interactable) override;
    void ToggleProgress() override;
    void AnimateProgressToState(const ActiveEventProgress& nextProgressState, float delay) override;
    void SetForMatchmaking();
    void ClearUI();
    void TriggerVipAnimation();
    void AnimateVipBt();

    void Signal_OnVipRelease();
    void Signal_OnMoreLivesVipRelease();
    void Signal_OnInfoRelease();
    void HandleVipButtonRelease(VazizoAnalyticsEvents::VipPassPlacement placement) const;

    void OnFrame() override;

private:
    void OnStepActivated(int position) override;
    void SetupVipProgressBar();
    void SetGfxForVip();
    void GildSteps();
    static void MarkAsVip(const SpecialEventProgressUI& step);
    bool PlayerHoldsPass() const;
    engine::Routine Unlock();
    engine::Routine BounceLives();

    std::map<int, engine::Ref<SpecialEventProgressVipPrizeUI>> vipSteps_;  // by stage position
    float remainingLifeTime_ = 0, remainingPrizeTime_ = 0;
};
