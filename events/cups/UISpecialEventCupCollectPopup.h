#pragma once
// The prize of a stage that was just passed, and what a VIP pass adds or would have added. Collecting it leads to the
// cup's reward page.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "events/SpecialEventReward.h"
#include "ui/UIWindow.h"

class ActiveEventState;
class SpecialEventColletVipPrizes;
class SpecialEventCupPrizeInfo;
class SpecialEventProgressVipPrizeUI;
class UISliderElement;
struct SpecialEventStageDescription;
namespace engine {
class Button;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UISpecialEventCupCollectPopup : public UIWindow {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Label = engine::Ref<engine::Text>;
    using Images = std::vector<engine::Ref<engine::UIImage>>;

    // Set before it is pushed.
    static inline engine::PerRun<std::shared_ptr<SpecialEventStageDescription>> stageDescription;

    // ==== Set by the scene. It has two layouts, with the cup and without.
    Object rootWithCupGO, rootWithoutCupGO, collectBtContainerWithCup, collectBtContainerWithoutCup;
    engine::Ref<SpecialEventCupPrizeInfo> prize, prizeWithoutCup;
    engine::Ref<engine::Button> collectButton, collectButtonWithoutCup;
    Label title, tfAwarded, tfClaimYourRewards, titleWithoutCup, tfAwardedWithoutCup, tfClaimYourRewardsWithoutCup;
    engine::Ref<engine::UIImage> userIcon;
    engine::Ref<UISliderElement> userCup;
    Object collectFxTemplate;

    Object ContainerVip, ContainerNonVip;  // both or none
    engine::Ref<SpecialEventColletVipPrizes> vipPassPrizes;
    engine::Ref<SpecialEventProgressVipPrizeUI> goVipPrizes;
    Label tfGoVip, potentialPrizeAmount;

    // What differs for the holder of a pass
    Images commonBg, collectBtSprite, bg, stroke;
    std::vector<Label> outlines;
    std::vector<Object> vipGradientGO;
    std::shared_ptr<const engine::Sprite> collectNormalSprite, collectVipSprite;
    engine::Color prizeBgNormalColor = engine::Color::White(), prizeBgVipColor = prizeBgNormalColor;
    engine::Color bgNormalColor = engine::Color::White(), bgVipColor = bgNormalColor;
    engine::Color strokeNormalColor = engine::Color::White(), strokeVipColor = strokeNormalColor;
    engine::Color outlinesNormalColor = engine::Color::White(), outlinesVipColor = outlinesNormalColor;

    void OnShow() override;
    void SetGfxForVip() { SetGfx(true); }
    void SetGfxForNonVip() { SetGfx(false); }

    void Signal_OnCollectRelease();
    void Signal_OnCloseRelease() override;
    void OnBackButtonAction() override { Signal_OnCollectRelease(); }
    void ClosePopupInternal();
    void ClosePopupInternalDelayed(float delay);

    void OnFrame() override;

protected:
    void OnLeft() override;

    SpecialEventPrize rewards;  // of the stage

private:
    struct Layout;
    Layout ShownLayout() const;
    void ShowPrize(const SpecialEventStageDescription& stage) const;
    void ShowVipBlocks(int position);
    void SetGfx(bool isVip) const;
    engine::Routine EndPrizeEffects(float delay) const;

    std::shared_ptr<ActiveEventState> activeEvent_;
    Object collectFx_;
    bool redeemed_ = true, shouldReceiveCup_ = true;
};
