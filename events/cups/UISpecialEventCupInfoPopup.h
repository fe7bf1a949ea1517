#pragma once
// The prizes that are still to be won in the running event, stage by stage, and the offer of its VIP pass.
#include <memory>
#include <vector>

#include "ui/UIWindow.h"

class ActiveEventState;
class SpecialEventCupPrizeInfo;
class UISliderElement;
struct SpecialEventCupSO;
struct SpecialEventDataSO;
struct SpecialEventStageDescription;
namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UISpecialEventCupInfoPopup : public UIWindow {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Label = engine::Ref<engine::Text>;

    // Set by the scene
    engine::Ref<engine::UIImage> userIcon;
    engine::Ref<UISliderElement> userCup;
    Label coinsInfo, title, tfVipBonusLabel, tfVipPassLabel, tfPurchaseVipPass, tfGetVipPass;
    Object cupPrizeInfoContainer, cupPrizeInfoTemplate, cupPrizeInfoVipTemplate;
    Object goVipGo;

    void OnShow() override;
    virtual void SetupPrizes();
    void Signal_OnCloseRelease() override;
    void Signal_OnVipPassRelease();
    void ClosePopupInternal();

protected:
    bool TakeActiveEvent();  // fills activeEvent, so and soCup; false without an event
    void ShowVipOffer() const;
    void ClearPrizes();
    void AddPrizeRow(const SpecialEventStageDescription& stage);
    void OnLeft() override;

    std::shared_ptr<ActiveEventState> activeEvent;
    std::shared_ptr<SpecialEventDataSO> so;  // these two are nullptr until their packages are loaded
    std::shared_ptr<SpecialEventCupSO> soCup;
    std::vector<std::shared_ptr<SpecialEventStageDescription>> stagesWithPrize;
    std::vector<engine::Ref<SpecialEventCupPrizeInfo>> prizesPool;
};
